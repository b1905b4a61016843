#pragma once

#include <functional>
#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/tweens/Ease.h"

// Brings its object in from beyond the edge of the screen, on real time, to where its file has put it.
class Slide : public Component {
public:
    void In(std::function<void()> onArrived = {});
    void Out();
    void SetOffset(Vec2 offset);  // from the place in the file; a running slide follows

    Vec2 away;  // from its place to where it is out of sight
    float seconds = .7f;

    static void Describe(Class<Slide>& table);

protected:
    void OnDeactivated() override;

private:
    void Run(float from, float to, Ease ease, std::function<void()> onEnd);
    void Place(float gone);

    std::optional<Vec2> _home;
    Vec2 _offset;
    float _gone = 0;  // 0 in its place, 1 out of sight
};
