#pragma once

#include <functional>
#include <memory>

#include "engine/base/Ref.h"

class Button;
class ClickCallback;
class Object;

// What may be clicked while a tutorial waits, and what follows that click. Its end sets everything free again.
class ClickRule : public Tracked {
public:
    using Done = std::function<void()>;

    // Only the object answers, as it does to a player who was not told; without one, any click will do.
    static std::unique_ptr<ClickRule> For(Object* target, Done done);
    static std::unique_ptr<ClickRule> AnyClick(Done done, Button* offered = nullptr);  // that one can be pressed, too
    static std::unique_ptr<ClickRule> Only(Button& button, Done done);
    static std::unique_ptr<ClickRule> Only(ClickCallback& callback, Done done);  // at the release

    virtual ~ClickRule() = default;
    virtual void Uphold() {}  // every frame, as others use the blocker too
};
