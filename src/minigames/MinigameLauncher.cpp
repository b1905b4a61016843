/*
 * Puts a minigame in the place of a station's work. On tells whether the station has one to start
 * now; OnActionStart then queues a routine that waits for its turn, and Launch pauses the level,
 * hands over the settings and starts the minigame. The caller's actions travel along in the setup
 * and run when the minigame ends, after which the launcher rests for a while.
 */
#include "minigames/MinigameLauncher.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "minigames/MinigameManager.h"
#include "world/stations/ItemMaker.h"

template class Registered<MinigameLauncher>;

namespace {

bool IsGameplayRunning() { return M::LM()->currGameplay && M::LM()->currGameplay->IsActive(); }

}  // namespace

void MinigameLauncher::Describe(Class<MinigameLauncher>& table) {
    table.Field<&MinigameLauncher::minigame>();
    table.Field<&MinigameLauncher::minigameOfLevel>();
    table.Field<&MinigameLauncher::rest>();
    table.Field<&MinigameLauncher::minigameType>();
    table.Field<&MinigameLauncher::restockLook>();
    table.Field<&MinigameLauncher::onSuccessDelay>();
}

// Work that outlasts the gameplay is just work.
MinigameLauncher* MinigameLauncher::On(const Object& station) {
    auto* const launcher = station.Get<MinigameLauncher>();
    const bool isReady = launcher && launcher->minigame && Time::Now() >= launcher->_restsUntil;
    return isReady && IsGameplayRunning() ? launcher : nullptr;
}

void MinigameLauncher::Init() {
    // A rest left over from an earlier run must not carry into the new level.
    _restsUntil = 0;
    // The name wins over a minigame set directly. If the level doesn't have it, the launcher is
    // left without one, and On then returns none.
    if (!minigameOfLevel.empty()) minigame = M::MGM()->Find(minigameOfLevel);
    if (!minigame) return;
    const auto read = [&](std::string_view name) {
        return static_cast<int>(M::MM()->masterValuesSheet->GetValue(Concat(name, "@", minigame->Type().name)));
    };
    _star1Treshold = read("star1Time");
    _star2Treshold = read("star2Time");
    _star3Treshold = read("star3Time");
    _scorePerStar = read("scorePerStar");
}

void MinigameLauncher::OnActionStart(Operative* operative, Action onSuccess, Action onFail) {
    // The base gets empty actions, because the real ones must wait for the minigame's end.
    Mechanics::OnActionStart(operative, {}, {});
    if (!minigame) return;
    actionFinished = false;
    StartRoutine(LaunchInTurn(std::move(onSuccess), std::move(onFail)));
}

// Two operatives may arrive in one frame, and all minigames share one popup. A restart or the gameplay's end ends the
// first, and nothing may open then.
Routine MinigameLauncher::LaunchInTurn(Action onSuccess, Action onFail) {
    co_await Until([] { return M::LM()->IsMainGameplayCurrent(); });
    // All is checked again here, since frames may have passed in the wait and the minigame itself
    // may be gone.
    if (minigame && IsGameplayRunning() && !M::MM()->IsLoadingScene()) Launch(std::move(onSuccess), std::move(onFail));
}

void MinigameLauncher::Launch(Action onSuccess, Action onFail) {
    M::LM()->Pause();
    minigame->finishDelay = onSuccessDelay;
    // A story minigame keeps the star times and score that it has of its own.
    if (minigameType != RewardMinigameType::storyBasedMinigame) {
        minigame->star1Treshold = _star1Treshold;
        minigame->star2Treshold = _star2Treshold;
        minigame->star3Treshold = _star3Treshold;
        minigame->scorePerStar = _scorePerStar;
    }
    if (minigameType == RewardMinigameType::restockBasedMinigame) {
        minigame->restockItemMaker = object->Get<ItemMaker>();
        minigame->restockLook = restockLook;
    }

    // The minigame may outlive the launcher, so the closure holds a Ref and tests it again after
    // the caller's action, which could remove the station. The action itself runs either way. The
    // rest counts from the end: with a rest of 5, an end at 100 makes On return none until 105.
    const auto ending = [self = Ref<MinigameLauncher>(this)](Action tell) {
        return [self, tell] {
            if (self) self->actionFinished = true;
            if (tell) tell();
            if (self) self->_restsUntil = Time::Now() + self->rest;
        };
    };
    MinigameSetup setup;
    setup.rewardType = minigameType;
    setup.onFail = ending(std::move(onFail));
    setup.onSuccess = ending(std::move(onSuccess));
    minigame->Init(setup);
}
