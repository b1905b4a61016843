#pragma once

#include <set>
#include <string>

#include "ui/MenuBackground.h"

class Collectible;
class FadeGroup;
class Graphic;
class SoundClip;

// The room that the keepsakes below it fill. The more of them stand there, the warmer is its light.
class CollectibleRoot : public MenuBackground {
public:
    void Init(ContentType sourceContent) override;

    std::vector<Collectible*> Collectibles() const;
    bool AreAllCollectiblesPurchased() const;
    void UpdateCheapestUnlockedPrice() const;  // stores it for the badge on the map
    void OnPurchase();

    std::set<std::string> rolledRandomObjects;  // those that this visit has shown, each once

    std::vector<Ref<Graphic>> coldThings;  // take on `coldLight` while the room is empty
    Color coldLight = Color::Hex(0xa9b4cf);
    Ref<FadeGroup> warmLight;
    Asset<SoundClip> purchaseSound, ambience;

    static void Describe(Class<CollectibleRoot>& table);

private:
    void UpdateLight(float seconds);
    void SetWarmth(float warmth);

    float _warmth = 0;  // from 0 to 1
};
