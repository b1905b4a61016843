#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Animator;
class Collider;

// A hand that shows where to press, and the light around that. It follows its target, and beckons at every press that
// has missed it.
class TutorialArrow : public Component {
public:
    // Until it is destroyed. The offset is in units of the world. Without degrees the hand turns by itself, so that it
    // stays on the screen.
    static Ref<Object> Show(Object& target, float degrees, Vec2 offset = {});

    static void Describe(Class<TutorialArrow>& table);

    Ref<Object> light;
    Ref<Object> hand;       // its origin is the fingertip
    float margin = 36;      // of the light around the target
    float leastSize = 190;  // of the light, across and upwards

protected:
    void OnFrame() override;
    void OnAfterFrame() override;

private:
    void PointAt(Object& newTarget, float degrees, Vec2 offset);
    void Place();
    float TurnAt(Vec2 fingertip) const;  // in degrees
    const Collider* AreaToPress() const;
    Rect TargetArea() const;

    Ref<Object> _target;
    Vec2 _offset;
    float _degrees = 0;
    Ref<Animator> _animator;
};
