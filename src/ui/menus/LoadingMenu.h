#pragma once

#include "ui/Menu.h"

// The menu that shows while a content loads.
class LoadingMenu : public Menu {
public:
    void ShowLoadingVisuals() {}
    void HideLoadingVisuals() { ResetProgressBar(); }
    void ResetProgressBar() { _target = 0; }
    void SetProgress(float progress) { _target = std::min(progress, 1.f); }
    bool LoadingBarInProgress() const { return _target < 1; }

private:
    float _target = 0;
};
