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

void MainManager::TimeScaleUpdate() const {
    Time::SetScale(_tutorialTime || _popupTime || _gameplayPauseTime ? 0 : _debugTimeScale);
}

void MainManager::ClearTimeFlags() {
    _tutorialTime = _popupTime = _gameplayPauseTime = false;
    _debugTimeScale = 1;
}
