#include "map/chapters/ChapterPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/controls/PagedView.h"
#include "input/SelectableObject.h"
#include "map/chapters/ChapterPanel.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/MapManager.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Route.h"
#include "meta/economy/RewardManager.h"
#include "meta/economy/RewardPopup.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"

namespace {

// A premium slot has none until its first level has begun.
std::string CurrentEpisode() {
    const std::string current = M::PP()->GetCurrentEpisodeName();
    return current.empty() ? ProfileContent::FirstEpisode() : current;
}

// What the player has not been shown yet. Either may be empty.
struct EpisodeNews {
    std::string completed, unlocked;
};

// Of several, the latest. An episode is news until it has been crowned, and the lock of the next has been seen to open.
EpisodeNews FindEpisodeNews(const std::vector<Ref<ChapterPanel>>& panels) {
    const PlayerProfile& profile = *M::PP();
    std::string after;
    for (auto panel = panels.rbegin(); panel != panels.rend(); after = (*panel++)->GetId()) {
        const std::string& episode = (*panel)->GetId();
        if (!profile.IsEpisodeFullyUnlocked(episode)) continue;
        if (!after.empty() && !profile.GetEpisodeAnimationUnlockPlayed().Contains(after)) return {episode, after};
        if (!profile.GetRewardedEpisodeCrowns().Contains(episode)) return {episode, ""};
    }
    return {};
}

std::string GetLastUnlockedLevelFromEpisode(std::string_view episodeId) {
    const std::string lastPlayed = M::PP()->GetLastPlayedLevel();
    if (PlayerProfile::IsEpisodeContainsLevel(episodeId, lastPlayed)) return lastPlayed;
    return M::PP()->GetLastLevelUnlockedOnEpisode(episodeId);
}

// Where the story stands, or in another episode its first place.
std::string PlaceOf(const std::string& episodeId) {
    const bool isPresent = PlayerProfile::IsEpisodeContainsLevel(episodeId, M::PP()->GetCurrentSingleplayerLevel());
    return isPresent ? M::UI()->mapManager->GetLastLocation() : PlayerProfile::GetLocationNameByEpisodeID(episodeId);
}

void MoveMapTo(const std::string& episodeId, const std::string& levelId) {
    MapManager& map = *M::UI()->mapManager;
    NavbarPopup& bar = *M::UI()->navbarPopup;
    map.ClearSelectedLocationMarker();
    map.DisableActiveLocationMarkers();
    map.chapterPanelClicked = true;
    map.SetLocationMarkers("", map.GetLastLocation(), true);
    map.ShowEnvironmentOf(levelId, true);
    M::UI()->mapMenu->UpdateEpisodeLabels();
    bar.CreateAllButtons();
    bar.SetPageFromLocationName(PlaceOf(episodeId));
    map.DeselectMarkerOnChange();
    map.OnNavBarPageStartChanging(bar.GetCurrentPage());
}

}  // namespace

void ChapterPopup::OnEpisodeChanged(const std::string& episodeId) {
    PlayerProfile& profile = *M::PP();
    if (!profile.IsEpisodeDownloaded(episodeId)) profile.SetEpisodeDownloaded(episodeId);
    const std::string levelId = GetLastUnlockedLevelFromEpisode(episodeId);
    M::PP()->EnterEpisodeOf(levelId);
    MoveMapTo(episodeId, levelId);
    Close();
}

void ChapterPopup::ActivateNextEpisode() {
    const ChapterPanel* const next = PanelOf(PlayerProfile::GetOffsetEpisode(CurrentEpisode(), 1));
    if (!next || next == _panelToUnlock) return;  // the celebration leads there
    Highlight(next);
    LeadTo(*next);
}

void ChapterPopup::ReturnToLastEpisode() { Highlight(PanelOf(CurrentEpisode())); }

// Decides which page is the large one, where the row begins, and what there is to celebrate.
void ChapterPopup::PresentEpisodes() {
    const auto [completed, unlocked] = FindEpisodeNews(_episodePanels);
    ChapterPanel* const current = PanelOf(CurrentEpisode());
    ChapterPanel* const target = unlocked.empty() ? current : PanelOf(unlocked);
    const bool unlocks = target != current && (!C::IF_ENABLE_FREE_TO_PLAY || M::PP()->isEpisodeUnlocked(unlocked));
    _panelToUnlock = unlocks ? target : nullptr;

    for (ChapterPanel* panel : _episodePanels) {
        panel->ShowLock(!panel->IsUnlocked() || panel == _panelToUnlock);
        panel->CheckReward();
    }
    Highlight(unlocks ? current : target);

    const ChapterPanel* const asked = PanelOf(std::exchange(episodeIDToMaximizeFor, ""));
    const ChapterPanel* const first = asked && !unlocks ? asked : current;
    pagedView->JumpToPage(PageOf(first));
    if (first) OverrideStartSlot(first->object->FindBelow<SelectableObject>());

    episodeCompletedPanel->SetActive(false);
    _celebration.Stop();
    _celebration = StartRoutine(Celebrate(completed, current, _panelToUnlock));
}

void ChapterPopup::Highlight(const ChapterPanel* chosen) {
    for (ChapterPanel* panel : _episodePanels) panel == chosen ? panel->Select() : panel->Deselect();
}

// The focus goes along, or the next press would choose the old episode.
void ChapterPopup::LeadTo(const ChapterPanel& panel) {
    pagedView->GoToPage(PageOf(&panel));
    BeginAt(panel.object->FindBelow<SelectableObject>());
}

// A press that comes while an episode is celebrated is no wish to leave.
void ChapterPopup::OnEpisodeClick(const std::string& episodeId) {
    if (_celebration.IsRunning()) return;
    if (episodeId == CurrentEpisode()) return Close();
    M::DWM()->BringEpisode(episodeId, [self = Ref<ChapterPopup>(this), episodeId] {
        if (self->isOpen) self->OnEpisodeChanged(episodeId);  // else the player has gone elsewhere meanwhile
    });
}

Routine ChapterPopup::Celebrate(std::string completed, Ref<ChapterPanel> from, Ref<ChapterPanel> unlocked) {
    while (!_hasOpened) co_await NextFrame();
    if (!completed.empty()) co_await GiveRewardForCompletingEpisode(completed);
    if (!unlocked) co_return;
    if (from) {
        from->AnimateDeselect();
        co_await RealSeconds(from->overTime);
    }
    unlocked->Unlock();
    unlocked->AnimateSelect();
    LeadTo(*unlocked);
    _panelToUnlock = nullptr;
}

// It is recorded and paid in one go before anything is shown, so that no way out of the screen can lose it.
Routine ChapterPopup::GiveRewardForCompletingEpisode(std::string episodeId) {
    if (M::PP()->GetRewardedEpisodeCrowns().Contains(episodeId)) co_return;
    M::PP()->AddRewardedEpisodeCrown(episodeId);
    const std::string rewardId = "reward_crown_" + episodeId;
    const std::vector<PlayerReward> rewards = RewardManager::Grant(RewardManager::EPISODE_REWARD, rewardId);

    co_await ShowEpisodeCompletedInfo();
    if (rewards.empty()) {
        const auto tell = C::IF_ENABLE_FREE_TO_PLAY ? DebugManager::LogError : DebugManager::Log;
        tell("Tried to give reward for episode crowns, but couldn't find Economy Sheet Data with ID: " + rewardId);
        co_return;
    }
    RewardManager::Show(rewards);
    while (M::UI()->rewardPopup->isOpen) co_await NextFrame();
}

Routine ChapterPopup::ShowEpisodeCompletedInfo() {
    constexpr float GROW_SECONDS = .4f, STAY_SECONDS = 1.5f, SHRINK_SECONDS = .25f;
    const Ref<Object> banner = episodeCompletedPanel->Child(0);
    episodeCompletedPanel->SetActive(true);
    M::AM()->PlaySound(UISoundMarker::summaryLevelComplete);
    banner->SetScale({0, 0});
    Tweens::Scale(banner, {1, 1}, {.seconds = GROW_SECONDS, .ease = Ease::OutBack, .realTime = true});
    co_await RealSeconds(GROW_SECONDS + STAY_SECONDS);
    Tweens::Scale(banner, {0, 0}, {.seconds = SHRINK_SECONDS, .ease = Ease::InBack, .realTime = true});
    co_await RealSeconds(SHRINK_SECONDS);
    episodeCompletedPanel->SetActive(false);
}
