/*
 * Answers questions about the look of the interface by turning names, difficulties or fixed types
 * into skin types and asking the SkinableManager for the picture, colour or frames. GameSkin and
 * LocationSkin cope with a missing manager; the other members that use it need it to be there,
 * which the hub arranges in OnCreated.
 */
#include "ui/UIManager.h"

#include "core/C.h"
#include "engine/base/Strings.h"
#include "ui/skins/SkinableManager.h"
#include "ui/skins/UILocationConfig.h"

namespace {

using Root::AnimationSkinType;
using Root::ImageSkinType;
using enum ImageSkinType;

// By difficulty: easy, medium, hard.
struct Award {
    // Indexed by difficulty, so the order within each array matters.
    std::array<ImageSkinType, 3> popup, hud;
};
constexpr Award STAR{{PopupStarEasy, PopupStarNormal, PopupStarHard}, {HudStarEasy, HudStarNormal, HudStarHard}};
constexpr Award CRITTER{{PopupCritterEasy, PopupCritterNormal, PopupCritterHard},
                        {HudCritterEasy, HudCritterNormal, HudCritterHard}};
constexpr Award CROWN{{PopupCrownEasy, PopupCrownNormal, PopupCrownHard}, {HudCrownEasy, HudCrownNormal, HudCrownHard}};

std::optional<ImageSkinType> TypeOf(const Award& award, int difficulty, bool hud) {
    // In this mode the argument is ignored, even one out of range, and the medium picture is used.
    if (C::IF_ENABLE_FREE_TO_PLAY) difficulty = C::MEDIUM_DIFFICULTY;
    if (difficulty < C::EASY_DIFFICULTY || difficulty > C::HARD_DIFFICULTY) return {};
    // The difficulty is itself the index, so the constants must run from 0 for easy to 2 for hard:
    // 1 with hud set picks the second entry of hud.
    return (hud ? award.hud : award.popup)[difficulty];
}

}  // namespace

// Null has two causes: no manager yet, or a manager that has not been given a skin.
UIConfig* UIManager::GameSkin() const { return skinableManager ? skinableManager->gameSkin.Get() : nullptr; }

UILocationConfig* UIManager::LocationSkin() const {
    return skinableManager ? skinableManager->locationSkin.Get() : nullptr;
}

void UIManager::SetLocationSkin(UILocationConfig* skin) { skinableManager->locationSkin = skin; }

ImageSkinType UIManager::GetImageSkinType(std::string_view name) {
    // Letter case is ignored, so "popupstareasy" gives PopupStarEasy.
    return ParseEnum<ImageSkinType>(name, EqualsIgnoringCase).value_or(None);
}

Root::TextSkinType UIManager::GetTextSkinType(std::string_view name) {
    return ParseEnum<Root::TextSkinType>(name).value_or(Root::TextSkinType::none);
}

Root::ButtonSkinType UIManager::GetButtonSkinType(std::string_view name) {
    return ParseEnum<Root::ButtonSkinType>(name).value_or(Root::ButtonSkinType::none);
}

Asset<Sprite> UIManager::GetButtonSprites(std::string_view type, std::string_view element, std::string_view state,
                                          bool* changeSprite) const {
    // The parts are joined without a separator. If the result names no type, the manager is asked
    // for None rather than the call ending here.
    return skinableManager->GetImage(GetImageSkinType(Concat(type, element, state)), changeSprite);
}

Color UIManager::GetButtonColors(std::string_view type, std::string_view element, std::string_view state,
                                 bool* changeColor) const {
    return skinableManager->GetColor(GetImageSkinType(Concat(type, element, state)), changeColor);
}

Asset<Sprite> UIManager::GetDifficultyStarSprite(int difficulty, bool hud) const {
    return ImageOf(TypeOf(STAR, difficulty, hud));
}

Asset<Sprite> UIManager::GetDifficultyCritterSprite(int difficulty, bool hud) const {
    return ImageOf(TypeOf(CRITTER, difficulty, hud));
}

Asset<Sprite> UIManager::GetDifficultyDiamondSprite(int difficulty, bool hud) const {
    // The picture comes from the CROWN row, whatever the method's name suggests.
    return ImageOf(TypeOf(CROWN, difficulty, hud));
}

Asset<Sprite> UIManager::ExclamationMark() const { return ImageOf(IconExclamationMark); }

Asset<Sprite> UIManager::ImageOf(std::optional<ImageSkinType> type) const {
    // An empty type, as TypeOf gives for a difficulty out of range, yields a null sprite without
    // asking the manager.
    return type ? skinableManager->GetImage(*type) : nullptr;
}

const UIManager::Sprites* UIManager::DotSprites() const {
    return skinableManager->GetAnimationFrames(AnimationSkinType::dot);
}

const UIManager::Sprites* UIManager::PaymentSprites() const {
    return skinableManager->GetAnimationFrames(AnimationSkinType::cash);
}

const UIManager::Sprites* UIManager::StockerCounterSprites() const {
    return skinableManager->GetAnimationFrames(AnimationSkinType::stockerCounterStates);
}

const UIManager::Sprites& UIManager::PayoutSpritesFlying() const {
    // Needs a game skin, which UIConfig::Init sets. The reference points into that skin, so it
    // must not be kept beyond the skin's life.
    return skinableManager->gameSkin->payoutSpritesFlying;
}
