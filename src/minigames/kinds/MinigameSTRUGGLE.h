#pragma once

#include "level/Minigame.h"

class CircleCollider;

// A heavy thing that only short strokes move: each pushes the slider a little, one that goes too far loses the grip,
// and between them the slider sinks back. It cannot be lost.
class MinigameSTRUGGLE : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnSliderDown(MinigameElementSlider* slider) override;
    void OnSliderHold(MinigameElementSlider* slider) override;
    void OnSliderUp(MinigameElementSlider* slider) override;

    float dropPerSecond = .005f;                 // the step in which it sinks; below this value it stays
    float dropTimeInterval = .25f;               // the share of that step which goes in a sixtieth of a second
    float targetDistance = 35;                   // units of strokes that fill the slider
    float dragRange = 2;                         // units of the longest stroke
    float tapDistance = 0;                       // units that a tap counts for
    std::vector<Ref<SoundSource>> strokeSounds;  // in turn
    SceneEvent<> onMoved;                        // once a start, when it has clearly given way

    static void Describe(Class<MinigameSTRUGGLE>& table);

private:
    static CircleCollider* HandleOf(const MinigameElementSlider& slider);
    void LetGo();
    void PullTo(float value);

    Ref<MinigameElementSlider> _activeSlider;  // the one that was gripped last
    bool _gripped = false, _drop = false, _complete = false, _moved = false, _isTap = false;
    float _valueAtDragStart = 0;
    Vec2 _dragStart;
    float _originalColliderRadius = 0;
    size_t _strokes = 0;
};
