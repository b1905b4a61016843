#include "map/navbar/NavbarPopup.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/ProfileContent.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/tutorials/TutorialDynamicObject.h"
#include "input/tutorials/TutorialManager.h"
#include "input/tutorials/TutorialStep.h"
#include "map/navbar/LevelButton.h"
#include "map/navbar/NavbarPagedView.h"
#include "map/overview/LevelGate.h"
#include "map/overview/MapManager.h"
#include "map/overview/MapMenu.h"
#include "map/overview/Route.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/RewardPopup.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

constexpr int FIRST_EPISODE_WITH_CROWNS_NOTICE = 2;

std::vector<const BoosterData*> BoostersOf(std::string_view levelId) {
    std::vector<const BoosterData*> boosters = ProfileContent::Boosters();
    std::erase_if(boosters, [&](const BoosterData* booster) { return booster->UnlockLevel() != levelId; });
    return boosters;
}

// The first came with the level's unlocking. Every later win brings them again, for as long as the level is the next.
void TopUpBoostersOf(std::string_view levelId) {
    const auto saved = M::PP()->GetLevelData(levelId);
    if (!saved || !saved->unlockAnimationPlayed) return;
    for (const BoosterData* booster : BoostersOf(levelId))
        M::PP()->AddBooster(booster->id, booster->countGainedOnUnlock);
    M::PP()->Save();
}

void ShowBoostersUnlock(std::string_view levelId) {
    const std::vector<const BoosterData*> boosters = BoostersOf(levelId);
    if (boosters.empty()) return;
    const BoosterData& booster = *boosters.front();
    RewardPopup& popup = *M::UI()->rewardPopup;
    popup.InitUnlockable(booster.icon, booster.countGainedOnUnlock, booster.displayName, RewardType::Booster,
                         booster.description);
    popup.Open("ui_booster_unlocked_header");
    M::UI()->currencyCanvas->Refresh();
}

}  // namespace

void NavbarPopup::OnLevelButtonClick(const std::string& levelId) {
    if (IsPlayingScore() || !IsInFront()) return;
    const LevelSheetData& row = *Route::RowOf(levelId);
    const auto record = M::PP()->GetLevelData(levelId);
    const PlayerProfile::LevelData saved = record ? *record : PlayerProfile::LevelData{};
    switch (LevelGate::Of(row, saved, LevelGate::HasLives())) {
        case LevelGate::State::Finished:
            return;
        case LevelGate::State::Locked:
            return M::UI()->confirmationPopup->Open(nullptr, "ui_navbar_locked_header", "ui_navbar_locked", "ui_ok");
        case LevelGate::State::NoLives:
            return M::UI()->shopPopup->OpenLifesShop();
        case LevelGate::State::Open:
            return MapManager::OpenBriefing(LevelGate::FromButton(row, saved));
    }
}

bool NavbarPopup::IsPlayingScore() const { return _scoringButton != nullptr; }

// Nothing can be pressed while a new booster waits to be announced.
void NavbarPopup::StartScoreSequence(const std::string& levelId) {
    _scoringButton = GetLevelButton(levelId);
    _scoringButton->PlayScore([this, levelId] { OnScoreAnimationEnd(levelId); });
    const std::string next = M::PP()->GetNextLevel();
    TopUpBoostersOf(next);
    _blocksInput = !BoostersOf(next).empty();
    if (_blocksInput) M::UI()->buttonBlocker->Show();
}

void NavbarPopup::EndScoreSequence() {
    scoreAnimated = true;
    _scoringButton = nullptr;
    if (std::exchange(_blocksInput, false)) M::UI()->buttonBlocker->Hide();
}

void NavbarPopup::OnScoreAnimationEnd(const std::string& levelId) {
    EndScoreSequence();
    if (M::MM()->GetContentType() != ContentType::MapMenu) return;
    const LevelSheetData& row = *Route::RowOf(levelId);
    M::UI()->mapManager->ChangeEnvironment(row.enviroAfter, row.enviroLabel, false);

    const bool isPassed = M::PP()->IsLevelCompleted(levelId) || row.type == C::MYSTERY_LOCATION_TAG;
    const bool endsEpisode =
        Route::GoesByEpisode() && levelId == PlayerProfile::GetLastEpisodeLevel(M::PP()->GetCurrentEpisodeName());
    if (isPassed && endsEpisode) M::TutorialManager()->Expect(StartRoutine(OnLastEpisodeLevelCompleted()));
    if (isPassed && !endsEpisode) MoveOnFrom(levelId);
    M::EM()->OnNavbarScoreAnimationEnd();
}

// A level on another page is unlocked when the bar has come to rest there. After the game's last level there is none.
void NavbarPopup::MoveOnFrom(const std::string& levelId) {
    const std::string next = PlayerProfile::GetNextLevel(levelId);
    if (_pages.CheckIfLevelsAreOnTheSamePage(levelId, next)) return UnlockLevel(next);
    pagedView->GoToPage(GetCurrentPage());  // to settle, should the player have turned the page already
    if (const auto move = std::exchange(_onButtonUnlockCallback, {})) move();
}

void NavbarPopup::UnlockLevel(const std::string& levelId) {
    LevelButton* const button = GetLevelButton(levelId);
    const auto saved = M::PP()->GetLevelData(levelId);
    if (!button || !saved) return DebugManager::Log(Concat("Cant find ", levelId, " in buttons"));
    if (C::IF_ENABLE_FREE_TO_PLAY && !saved->unlockAnimationPlayed) CheckForUnlockLevelRewards(levelId);
    button->HandleUnlock(std::exchange(_onButtonUnlockCallback, {}));
    M::UI()->mapManager->ShowEnvironmentOf(levelId, false);
}

void NavbarPopup::CheckForUnlockLevelRewards(const std::string& levelId) {
    ShowBoostersUnlock(levelId);
    if (levelId == MainManager::Config->dailyTasksUnlockLevel) M::DailyTasksManager()->UnlockDailyTasks();
}

// The notice stays until a click anywhere, and comes when what the day has brought is taken. Whoever has been to the
// episodes by then has the present that it tells of.
Routine NavbarPopup::OnLastEpisodeLevelCompleted() {
    const std::string episodeId = M::PP()->GetCurrentEpisodeName();
    co_await Until([this] { return !IsListed() || !TutorialStep::PopupInFront(); });
    if (!IsListed() || M::PP()->GetRewardedEpisodeCrowns().Contains(episodeId)) co_return;
    const Object* const notices = M::UI()->mapMenu->tutorialObjectsParent;
    const Object* const found = notices ? notices->FindDescendant("AllCrownsCollected") : nullptr;
    TutorialDynamicObject* const notice = found ? found->Get<TutorialDynamicObject>() : nullptr;
    const int episode = PlayerProfile::GetEpisodeNumberFromName(episodeId);
    if (!notice || episode < FIRST_EPISODE_WITH_CROWNS_NOTICE) co_return;

    ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    blocker.onOtherClick.Subscribe(notice, &TutorialDynamicObject::Hide);
    blocker.Show();
    notice->OnNextHide.Subscribe(notice, [notice] {
        M::UI()->buttonBlocker->onOtherClick.UnsubscribeAll(notice);
        M::UI()->buttonBlocker->Hide();
    });
    notice->Show("ui_all_crowns_collected");
    AddOnNextCloseAction([notice] { notice->Hide(); });  // the back key goes to the bar
}
