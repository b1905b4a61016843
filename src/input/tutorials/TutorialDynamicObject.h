#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Root {
class Text;
}

// A notice that lies inactive over a screen until it is called for, and then flies off to what it was about.
class TutorialDynamicObject : public Component {
public:
    void Show(const std::string& textKey);
    void Hide();

    Event<> OnNextHide;  // calls each subscriber once, when it is gone
    bool isHiding = false;

    Ref<Root::Text> messageText;
    Ref<Object> exitTarget;  // none: it goes where it stands
    Vec2 startPosition;      // anchored
    Vec2 targetExitScale;
    float animationsTime = .4f;                      // seconds to come, and to go
    std::vector<std::string> showAnimationTriggers;  // for the animator beside it, once it has come

    static void Describe(Class<TutorialDynamicObject>& table);

protected:
    void OnDeactivated() override;

private:
    void OnShowEnd();
    void OnHideEnd();
};
