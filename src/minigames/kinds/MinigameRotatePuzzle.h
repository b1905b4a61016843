#pragma once

#include "level/Minigame.h"

// Pieces of a picture stand at odd angles, and are turned upright: by a step for each press, or by a drag around them.
// The animator of a piece, if it has one, is told with the flag "upright".
class MinigameRotatePuzzle : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnButtonDown(MinigameElementButton* button) override;
    void OnButtonUp(MinigameElementButton* button) override;

    static bool IsUpright(float degrees, float tolerance);

    std::vector<Ref<MinigameElementButton>> elementButtons;
    float rotationIncrement = 30;        // degrees of a step
    float rotationTime = 1;              // seconds that a step takes
    int allowedRotationRepetitions = 2;  // so many pieces may begin at the same angle

    static void Describe(Class<MinigameRotatePuzzle>& table);

private:
    static constexpr float TOLERANCE = 1;

    void SetInitRotation();
    void Drag();
    Routine RotateButton(Ref<Object> piece, float sign);
    void CheckWin();
    void TellUpright() const;
    bool IsSolved() const;
    Vec2 FromPressed() const;  // to the pointer

    Ref<MinigameElementButton> _activeButton;
    Vec2 _touchVector;
    bool _wasDragged = false;
    bool _allowRotation = true;
};
