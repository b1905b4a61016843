#include "core/MainManager.h"

#include "engine/base/Time.h"

void MainManager::TimeScaleTutorial(bool on) {
    _tutorialTime = on;
    TimeScaleUpdate();
}

void MainManager::TimeScalePopup(bool on) {
    _popupTime = on;
    TimeScaleUpdate();
}

void MainManager::TimeScaleGameplayPause(bool on) {
    _gameplayPauseTime = on;
    TimeScaleUpdate();
}

void MainManager::TimeScaleDebugSet(float scale) {
    _debugTimeScale = scale;
    TimeScaleUpdate();
}

void MainManager::TimeScaleDebugMultiply(float factor) { TimeScaleDebugSet(_debugTimeScale * factor); }

// The loader waits on game time, so whatever stops it on the way to a content stops that content only.
void MainManager::TimeScaleUpdate() const {
    const bool isStopped = _tutorialTime || _popupTime || _gameplayPauseTime;
    Time::SetScale(isStopped && !_isLoadingScene ? 0 : _debugTimeScale);
}

void MainManager::ClearTimeFlags() {
    _tutorialTime = _popupTime = _gameplayPauseTime = false;
    _debugTimeScale = 1;
}
