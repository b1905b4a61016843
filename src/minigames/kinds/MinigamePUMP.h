#pragma once

#include <optional>

#include "level/Minigame.h"

// Every press lets something grow, and it shrinks all the time. Once it has its full size, the game is won.
class MinigamePUMP : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnButtonDown(MinigameElementButton* button) override;

    Ref<Object> fillObject;  // drawn at its full size
    float fillPercentPerPush = 10;
    float dropPercentPerSecond = 10;
    Ref<Object> textInstructionsObject;  // pulses with every press, until it is full

    static void Describe(Class<MinigamePUMP>& table);

private:
    void SetFill(float share);

    std::optional<Vec2> _fullScale;  // as the scene has it
    float _fill = 0;
};
