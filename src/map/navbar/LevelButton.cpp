#include "map/navbar/LevelButton.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/ProfileContent.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "map/navbar/AwardIcon.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/Route.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<LevelButton>;

namespace {

struct ButtonAward {
    const char *trigger, *event;
    UISoundMarker sound;
    Root::ImageSkinType slot, lockedSlot;
    Asset<Sprite> (UIManager::*sprite)(int difficulty, bool hud) const;
};

constexpr ButtonAward StarAward(const char* trigger, const char* event) {
    return {trigger,
            event,
            UISoundMarker::navbarPopupStar,
            Root::ImageSkinType::HudStarSlot,
            Root::ImageSkinType::LockStarBackground,
            &UIManager::GetDifficultyStarSprite};
}

constexpr ButtonAward BUTTON_AWARDS[] = {
    StarAward("star1", "AnimateStar1"),
    StarAward("star2", "AnimateStar2"),
    StarAward("star3", "AnimateStar3"),
    {"critter", "AnimateCritter", UISoundMarker::navbarPopupCritter, Root::ImageSkinType::HudCritterSlot,
     Root::ImageSkinType::LockCritterBackground, &UIManager::GetDifficultyCritterSprite},
    {"diamond", "AnimateDiamond", UISoundMarker::navbarPopupDiamond, Root::ImageSkinType::HudDiamondSlot,
     Root::ImageSkinType::LockCrownBackground, &UIManager::GetDifficultyDiamondSprite},
};
constexpr int CRITTER_AWARD = 3, CROWN_AWARD = 4, AWARD_COUNT = std::size(BUTTON_AWARDS);

bool IsNewlyWon(int award) {
    const CurrentLevelScoreAnimationData& won = LevelManager::currentLevelScoreAnimationData;
    if (award < CRITTER_AWARD) return won.animatingStars[award];
    return award == CRITTER_AWARD ? won.animatingCritter : won.animatingDiamond;
}

bool AwaitsScoreSequence(std::string_view level) {
    return Route::CameFromLevel() && level == M::LM()->levelId &&
           LevelManager::currentLevelScoreAnimationData.seenSummary && !M::UI()->navbarPopup->scoreAnimated;
}

}  // namespace

void LevelButton::Describe(Class<LevelButton>& table) {
    table.Field<&LevelButton::levelNumberLabel>();
    table.Field<&LevelButton::awards>();
    for (int award = 0; award < AWARD_COUNT; ++award)
        table.Operation(BUTTON_AWARDS[award].event, [award](LevelButton& button) { button.Animate(award); });
    table.Operation("OnScoreAnimationEnd", &LevelButton::OnScoreAnimationEnd);
    table.Operation("OnUnlockAnimationEnd", &LevelButton::OnUnlockAnimationEnd);
}

void LevelButton::Init(const LevelSheetData& row, bool inMysteryChapter, Action onClick) {
    _button = object->Get<Root::SkinableButton>();
    _animator = object->Get<Animator>();
    _levelName = row.level;
    _inMysteryChapter = inMysteryChapter;
    if (const auto saved = M::PP()->GetLevelData(row.level)) _saved = *saved;
    awards.resize(AWARD_COUNT);
    _button->onClick.Set(this, std::move(onClick));
    levelNumberLabel->SetText(row.NumberOnMap());

    SetButtonState(!IsUnlocked() ? "Locked" : IsCurrent() ? "Current" : "Unlocked");
    _hasScoreToShow =
        IsUnlocked() && PlayerProfile::GetDifficultyFromStars(&_saved) > 0 && AwaitsScoreSequence(row.level);
    _awaitsUnlock = IsUnlocked() && !_saved.unlockAnimationPlayed && Route::CameFromLevel();
    if (IsUnlocked() && !_awaitsUnlock) _animator->SetTrigger("unlocked");

    ShowAwards();
    if (!IsUnlocked() || !C::IF_ENABLE_FREE_TO_PLAY) return;
    ShowSlots();
    ShowFreeToPlaySkin();
}

bool LevelButton::IsCurrent() const { return IsUnlocked() && _levelName == M::PP()->GetNextLevel(); }

void LevelButton::SetButtonState(std::string_view state) {
    _button->SetSkinType(UIManager::GetButtonSkinType(Concat("levelButton", state)));
    _animator->SetFlag("current", state == "Current");
}

void LevelButton::ChangeButtonScale(float factor) {
    object->SetScale(object->Scale() * factor);
    object->SetWidth(object->Size().x * factor);
}

int LevelButton::Held(int award) const {
    if (award < CRITTER_AWARD) return _saved.stars[award];
    return award == CRITTER_AWARD ? _saved.critter : _saved.diamond;
}

bool LevelButton::IsOffered(int award) const {
    if (!IsUnlocked() || !awards[award]) return false;
    if (award >= CRITTER_AWARD && ProfileContent::IsMultiplayer()) return false;
    return award == CROWN_AWARD ? Route::RowOf(_levelName)->LevelHasObjective() : !_inMysteryChapter;
}

// What has just been won is held back for the score sequence.
void LevelButton::ShowAwards() {
    for (int award = 0; award < AWARD_COUNT; ++award) {
        if (award < CRITTER_AWARD && !_inMysteryChapter && !awards[award] && Held(award) >= 0)
            DebugManager::LogError(Concat("LevelButton ", object->name, " has missing star at index ", award, "!"));
        if (awards[award]) awards[award]->object->SetActive(IsOffered(award));
        if (!IsOffered(award)) continue;
        const ButtonAward& kind = BUTTON_AWARDS[award];
        const bool isHeld = Held(award) >= 0;
        awards[award]->Init(isHeld ? (*M::UI().*kind.sprite)(Held(award), true) : nullptr);
        if (isHeld && !(_hasScoreToShow && IsNewlyWon(award))) _animator->SetTrigger(Concat(kind.trigger, "_unlocked"));
    }
}

// In free-to-play a slot is open when the next win can fill it. After a win, new ones open as the sequence ends.
bool LevelButton::IsSlotOpen(int award) const {
    if (Held(award) >= 0) return true;
    if (_hasScoreToShow) return false;
    const int difficulty = PlayerProfile::GetDifficultyFromStars(&_saved);
    if (award < CRITTER_AWARD) return award == difficulty;
    const LevelSheetData& row = *Route::RowOf(_levelName);
    return award == CRITTER_AWARD ? row.HasCritter(difficulty) : row.HasObjectiveOnDifficulty(difficulty);
}

void LevelButton::ShowSlots() {
    for (int award = 0; award < AWARD_COUNT; ++award) {
        const ButtonAward& kind = BUTTON_AWARDS[award];
        if (IsOffered(award)) awards[award]->background->SetSkinType(IsSlotOpen(award) ? kind.slot : kind.lockedSlot);
    }
}

void LevelButton::ShowFreeToPlaySkin() {
    using enum Root::ButtonSkinType;
    const bool isFull = _inMysteryChapter ? _saved.diamond >= 0 : _saved.LastStarReached();
    const bool isReplayable = Route::RowOf(_levelName)->IsReplayable() && (!_inMysteryChapter || _saved.diamond >= 1);
    if (isFull) {
        _button->SetSkinType(isReplayable ? levelButtonUnlockedFullAndReplayable : levelButtonUnlockedFull);
    } else if (_inMysteryChapter && _saved.stars[0] < 0) {
        _button->SetSkinType(levelButtonUnlockedML);
    }
}

void LevelButton::PlayScore(Action onEnd) {
    _onScoreAnimationEnd = std::move(onEnd);
    _animator->SetTrigger("score");
}

void LevelButton::Animate(int award) {
    if (Held(award) < 0 || !IsOffered(award)) return;
    _animator->SetTrigger(BUTTON_AWARDS[award].trigger);
    PlaySound(BUTTON_AWARDS[award].sound);
}

void LevelButton::OnScoreAnimationEnd() {
    _hasScoreToShow = false;
    if (C::IF_ENABLE_FREE_TO_PLAY && !_inMysteryChapter && !_saved.LastStarReached()) {
        ShowSlots();
        PlaySound(UISoundMarker::levelButtonUnlock);
    }
    if (const Action onEnd = std::exchange(_onScoreAnimationEnd, {})) onEnd();
}

void LevelButton::HandleUnlock(Action onEnd) {
    M::PP()->SetUnlockAnimationPlayed(_levelName);
    _onButtonUnlockCallback = std::move(onEnd);
    if (!std::exchange(_awaitsUnlock, false)) return OnUnlockAnimationEnd();
    _animator->SetTrigger("unlock");
    PlaySound(UISoundMarker::levelButtonUnlock);
}

void LevelButton::OnUnlockAnimationEnd() {
    if (const Action onEnd = std::exchange(_onButtonUnlockCallback, {})) onEnd();
}

void LevelButton::PlaySound(UISoundMarker marker) const {
    if (M::AM()->Initialized()) M::AM()->OnPlayUISoundDelegate(marker, object);
}
