#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class FadeGroup;
class Text;
namespace Root {
class Text;
}

// Points that rise from where they were earned and fade, on game time. Its parent is the `ScoreLabelCanvas`.
class ScoreLabel : public Component {
public:
    void SetScore(const std::string& score);  // empty: none
    void Show(Vec2 start);
    void Move(Vec2 offset);  // makes way, and then drifts on

    Rect Area() const;  // on the canvas, once it has made way
    bool HasFaded() const { return _elapsedTime >= lifeTime; }

    float lifeTime = 1;
    float moveOffsetY = 60;
    Ref<Text> scoreText;
    Ref<FadeGroup> group;

    static void Describe(Class<ScoreLabel>& table);

protected:
    void OnFrame() override;

private:
    Vec2 DriftedPosition() const;

    Vec2 _start, _drift;
    Vec2 _push, _pushed;  // how far it is to make way, and how far it has
    float _pushSpeed = 0;
    float _elapsedTime = 0;
};

// A label with a title: a bonus with its points, or a warning.
class BonusLabel : public ScoreLabel {
public:
    enum class Type { Bonus, Warning };

    Type type = Type::Bonus;  // tells the pool to which it returns
    Ref<Root::Text> title;

    static void Describe(Class<BonusLabel>& table);
};
