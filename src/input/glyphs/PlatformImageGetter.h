#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "input/InputTypes.h"

class Sprite;

// Knows the pictures of what a player presses.
class PlatformImageGetter : public Component {
public:
    virtual Asset<Sprite> GetSprite(PlatfromControllerButton button, int playerId) const = 0;  // may be none

    // By the getter of the configuration scene; none without one, and none while the game is played with the mouse.
    static Asset<Sprite> SpriteFor(PlatfromControllerButton button, int playerId = 0);
};
