#include "map/chapters/ChapterPanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "map/chapters/EpisodeCounts.h"
#include "map/journal/StoryJournalPopup.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "meta/economy/RewardManager.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<ChapterPanel>;

void ChapterPanel::Describe(Class<ChapterPanel>& table) {
    table.Field<&ChapterPanel::overTime>();
    table.Field<&ChapterPanel::bigScale>();
    table.Field<&ChapterPanel::main>();
    table.Field<&ChapterPanel::title>();
    table.Field<&ChapterPanel::location>();
    table.Field<&ChapterPanel::locationImage>();
    table.Field<&ChapterPanel::locationNameLabel>();
    table.Field<&ChapterPanel::progressBarContainer>();
    table.Field<&ChapterPanel::progressBar>();
    table.Field<&ChapterPanel::progressBarText>();
    table.Field<&ChapterPanel::sideProgressCountText>();
    table.Field<&ChapterPanel::complete>();
    table.Field<&ChapterPanel::coomingSoonLabel>();
    table.Field<&ChapterPanel::lockedLabel>();
    table.Field<&ChapterPanel::note>();
    table.Field<&ChapterPanel::crownRibbon>();
    table.Field<&ChapterPanel::lock>();
    table.Field<&ChapterPanel::chapterButton>();
    table.Field<&ChapterPanel::scenePreviewButton>();
    table.Field<&ChapterPanel::rewardButton>();
    table.Field<&ChapterPanel::initWhenShown>();
    table.Field<&ChapterPanel::unlockedWhenShown>();
    table.Field<&ChapterPanel::episodeIdWhenShown>();
}

void ChapterPanel::Init(const EpisodeData& episode, bool unlocked, std::function<void()> onClick) {
    _id = episode.id;
    _isComingSoon = episode.comingSoon;
    _isUnlocked = unlocked && !_isComingSoon;
    _onClick = std::move(onClick);

    Deselect();
    title->SetKey(episode.displayName);
    main->sprite = episode.icon;
    if (auto* skinnable = main.As<Root::SkinableImage>(); skinnable && _isComingSoon) {
        skinnable->skinType = Root::ImageSkinType::F2PLockedEpisode;
        skinnable->UIGameSkin();
    }
    coomingSoonLabel->SetActive(_isComingSoon);
    lockedLabel->SetActive(!_isUnlocked && !_isComingSoon);
    note->SetActive(_id.empty());
    lock->object->SetActive(!_id.empty() && !_isComingSoon);
    ShowLock(!_isUnlocked);
    ShowLocation();
    ShowProgress();
}

void ChapterPanel::ShowLock(bool closed) {
    lock->Rebind();
    if (!closed) lock->SetTrigger("alreadyUnlocked");
}

void ChapterPanel::Unlock() {
    if (M::PP()->GetEpisodeAnimationUnlockPlayed().Contains(_id)) return;
    M::PP()->AddAnimationUnlockPlayed(_id);
    lock->SetTrigger("unlock");
    M::AM()->PlaySound(UISoundMarker::levelButtonUnlock);
}

void ChapterPanel::CheckReward() {
    const bool isEpisode = _isUnlocked && !_id.empty();
    const bool isTaken = isEpisode && M::PP()->IsEpisodeAlreadyRewarded(_id);
    progressBarContainer->SetActive(isEpisode && !isTaken);
    complete->SetActive(isTaken);
    rewardButton->object->SetActive(RewardManager::HasEpisodeReward(_id));
    if (isEpisode && RewardManager::IsEpisodeRewardDue(_id))
        Needed(rewardButton->object->Get<Animator>()).SetTrigger("unlock");
}

void ChapterPanel::ToggleAnimators(bool on) {
    for (Animator* animator : object->FindAllBelow<Animator>(Reach::Everything)) animator->SetEnabled(on);
}

void ChapterPanel::OnCreated() {
    _startScale = object->Scale();
    chapterButton->onClick.Subscribe(this, &ChapterPanel::OnChapterClick);
    rewardButton->onClick.Subscribe(this, &ChapterPanel::OnRewardClick);
    if (scenePreviewButton)
        scenePreviewButton->onClick.Subscribe(this, [this] { M::UI()->storyJournalPopup->Open(_id); });
}

void ChapterPanel::OnEnabled() {
    if (!initWhenShown) return;
    if (const EpisodeData* episode = PlayerProfile::GetEpisodeData(episodeIdWhenShown))
        Init(*episode, unlockedWhenShown);
}

void ChapterPanel::ShowLocation() {
    const std::string key = _id.empty() ? "" : PlayerProfile::GetLocationNameByEpisodeID(_id);
    location->SetActive(!key.empty());
    locationNameLabel->SetKey(key);

    const Ref<MapManager> map = M::UI()->mapManager;
    const Ref<LocationMarker> marker = map ? map->GetLocationMarkerByLocationName(key) : nullptr;
    if (marker && marker->locationPreviewSprite) locationImage->sprite = marker->locationPreviewSprite;
}

void ChapterPanel::ShowProgress() {
    const bool isEpisode = _isUnlocked && !_id.empty();
    const EpisodeCounts counts = isEpisode ? EpisodeCounts::Of(_id) : EpisodeCounts{};
    progressBar->SetValueSilently(counts.stars.Fraction());
    progressBarText->SetText(counts.stars.Text());
    sideProgressCountText->SetText(counts.crowns.Text());
    crownRibbon->SetActive(counts.stars.IsComplete());
    if (scenePreviewButton) scenePreviewButton->object->SetActive(isEpisode);
    CheckReward();
}

void ChapterPanel::Resize(float factor, float seconds) {
    Tweens::Stop(object, TweenKind::Scale);
    if (seconds <= 0) return object->SetScale(_startScale * factor);
    Tweens::Scale(object, _startScale * factor, {.seconds = seconds, .ease = Ease::InOutSine, .realTime = true});
}

void ChapterPanel::OnChapterClick() {
    if (!_isUnlocked) return lock->SetTrigger("refuse");
    if (const auto action = _onClick) action();  // which may rebuild the pages
}

// A present that is not yet earned only rattles.
void ChapterPanel::OnRewardClick() {
    if (!RewardManager::IsEpisodeRewardDue(_id))
        return Needed(rewardButton->object->Get<Animator>()).SetTrigger("refuse");
    if (!_collecting.IsRunning()) _collecting = StartRoutine(CollectReward());
}

Routine ChapterPanel::CollectReward() {
    constexpr float UNWRAPPING_SECONDS = .4f;
    Needed(rewardButton->object->Get<Animator>()).SetTrigger("click");
    co_await RealSeconds(UNWRAPPING_SECONDS);
    if (M::MM()->IsLoadingScene()) co_return;  // it waits for the next visit
    RewardManager::CollectEpisodeReward(_id, false);
    M::UI()->navbarPopup->RefreshLocationInfoButtonReward();
    CheckReward();
}
