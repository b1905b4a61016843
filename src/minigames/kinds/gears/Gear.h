#pragma once

#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/gears/GearTrain.h"

class SpriteRenderer;

// A toothed wheel of the gears' minigame. Of its circle colliders the largest goes round its teeth, and the smallest
// round its body.
class Gear : public MinigameElementButton {
public:
    void Init() override;

    Cog AsCog() const;
    void TurnBy(float degrees);  // to the left when positive
    void JammingAnimation();     // strains the way it turns, and falls back
    void ReturnToStart();        // where it lay at first
    void Lock();                 // it sits where it belongs, and stays there, a little dimmer
    void Brighten();             // all do when the works run
    void RestartGear();

    RotationState rotationState = RotationState::NotRotating;
    bool isPlaced = false;
    bool gearIsLocked = false;

private:
    bool _known = false;
    Vec3 _initialPosition;
    float _initialRotation = 0;
    Ref<SpriteRenderer> _renderer;
};
