#pragma once

#include <optional>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "input/InputTypes.h"

class Sprite;
enum class ButtonLabels;

// Knows the pictures of what a player presses.
class PlatformImageGetter : public Component {
public:
    // On a controller with these labels, or else on that player's half of the keyboard. May be none.
    virtual Asset<Sprite> GetSprite(PlatfromControllerButton button, int playerId,
                                    std::optional<ButtonLabels> controller) const = 0;

    // By the getter of the configuration scene; none without one, and none while the game is played with the mouse.
    static Asset<Sprite> SpriteFor(PlatfromControllerButton button, int playerId = 0);
};
