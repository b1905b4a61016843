#pragma once

#include <map>
#include <string>
#include <tuple>

#include "presentation/hud/Clock.h"
#include "ui/skins/Skins.h"

namespace Root {
class SkinTemplate;
}

struct MinigamePreview {
    std::string levelID, imageName;

    static void Describe(Class<MinigamePreview>& table);
};

// The game's skin, and a few settings of the interface. It lives in the configuration scene: the template
// "UI/UIConfig".
class UIConfig : public Component {
public:
    struct UpgradeShopIcons {
        std::string uniqueId;
        Asset<Sprite> basicIcon;
        std::vector<Asset<Sprite>> iconsForLevels;

        static void Describe(Class<UpgradeShopIcons>& table);
    };

    // Becomes the game skin, and has every active skin template fill its records.
    void Init();
    void RefreshTemplates();

    // The one record of a skin type of any kind, shared by all its widgets; none when no template has made it.
    template <class SkinType>
    std::shared_ptr<Root::SkinOf<SkinType>> GetSkin(SkinType type, bool forceCreate = false) {
        auto& records = std::get<Records<SkinType>>(_records);
        if (records.contains(type)) return records[type];
        return forceCreate ? records[type] = std::make_shared<Root::SkinOf<SkinType>>() : nullptr;
    }

    Asset<Sprite> GetIconForUpgrade(std::string_view uniqueId, int levelIndex) const;  // below 0: the basic icon
    std::string GetMinigamePreviewName(std::string_view levelID) const;                // empty without a preview

    Clock::ClockType clockType = Clock::ClockType::Clock;
    float levelButtonsDefaultScale = .8f;
    float defaultLocationMarkerScale = 1, selectedLocationMarkerScale = 1, currentLocationMarkerScale = 1;
    float lockedLocationMarkerScale = 1, unlockedLocationMarkerScale = 1;
    int maxLevelButtonsPerNavbarPage = 6;
    Asset<Sprite> boosterDefaultLockSprite, boosterShopGameplayIcon;
    std::vector<UpgradeShopIcons> upgradeShopIcons;
    std::vector<MinigamePreview> minigamePreviews;
    std::vector<Asset<Sprite>> payoutSpritesFlying;  // frames of the coin that flies to the score

    static void Describe(Class<UIConfig>& table);

private:
    template <class SkinType>
    using Records = std::map<SkinType, std::shared_ptr<Root::SkinOf<SkinType>>>;

    std::tuple<Records<Root::ButtonSkinType>, Records<Root::TextSkinType>, Records<Root::ImageSkinType>,
               Records<Root::PanelSkinType>, Records<Root::SliderSkinType>, Records<Root::ScrollbarSkinType>,
               Records<Root::CheckboxSkinType>, Records<Root::AnimationSkinType>>
        _records;
    std::vector<Ref<Root::SkinTemplate>> _skinTemplates;
};
