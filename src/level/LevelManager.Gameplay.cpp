#include "level/LevelManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/scene/Scenes.h"
#include "input/InputManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/Root.h"
#include "level/timeline/Timeline.h"

void LevelManager::OnFirstFrame() {
    const auto follow = [this](auto& event, const char* name, bool active) {
        event.Subscribe(this, [=, this] {
            DebugManager::Log(name);
            minigameIsActive = active;
        });
    };
    follow(M::EM()->MinigameStarted, "MinigameStarted", true);
    follow(M::EM()->MinigameFinished, "MinigameFinished", false);
}

// In the place around a letter or a game of a scene, people walk on. In the middle of play they wait.
void LevelManager::OnFrame() {
    const auto update = [](Minigame* gameplay) {
        if (gameplay && !gameplay->isPaused) gameplay->OnUpdate(Time::Delta() * gameplay->localTimeScale);
    };
    if (currGameplay && !IsMainGameplayCurrent() && !IsGameplayPartCurrent()) update(_mainGameplay);
    update(currGameplay);
}

// A story may show other places, each with a gameplay of its own; that of the level's place counts.
Ref<MinigameTimeManagement> LevelManager::MainGameplay() {
    if (!_mainGameplay && root) _mainGameplay = root->object->FindBelow<MinigameTimeManagement>();
    if (!_mainGameplay) _mainGameplay = Scenes::Find<MinigameTimeManagement>();
    return _mainGameplay;
}

bool LevelManager::IsMainGameplayCurrent() const { return currGameplay && currGameplay == _mainGameplay.Get(); }

void LevelManager::NestGameplay(Minigame* nested) {
    if (nested && currGameplay && nested != currGameplay) currGameplay->NestGameplay(nested);
}

void LevelManager::InterruptMinigame() {
    if (currGameplay && !IsMainGameplayCurrent()) currGameplay->OnMinigameFinish(true);
}

void LevelManager::ClearCurrentGameplay() {
    if (!currGameplay) return;
    coinsEarned = {};
    currGameplay->Clear();
}

void LevelManager::Pause() {
    DebugManager::Log("Pause gameplay");
    if (currGameplay) currGameplay->Pause();
    if (currentTimeline) currentTimeline->Pause();
}

void LevelManager::Resume() {
    if (currGameplay) currGameplay->Resume();
    if (currentTimeline) currentTimeline->Resume();
}

void LevelManager::PauseGame(bool unpause) {
    M::MM()->TimeScaleGameplayPause(!unpause);
    const bool takesTaps = currentTimeline ? currentTimeline->type == TimelineType::Gameplay : !_nextStep.IsRunning();
    M::IN()->controlAllowed = unpause && takesTaps;
}
