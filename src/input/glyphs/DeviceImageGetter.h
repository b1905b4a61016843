#pragma once

#include <map>

#include "engine/input/Key.h"
#include "input/glyphs/PlatformImageGetter.h"

// Shows what the player really has to press.
class DeviceImageGetter : public PlatformImageGetter {
public:
    using ButtonSprites = std::map<PlatfromControllerButton, Asset<Sprite>>;

    Asset<Sprite> GetSprite(PlatfromControllerButton button, int playerId,
                            std::optional<ButtonLabels> controller) const override;

    ButtonSprites lettered;  // face buttons with A, B, X and Y on them, wherever these lie
    ButtonSprites shaped;    // cross, circle, square and triangle; for what it lacks: as lettered
    std::map<Key, Asset<Sprite>> keys;

    static void Describe(Class<DeviceImageGetter>& table);
};
