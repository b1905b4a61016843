#pragma once

#include <set>

#include "ui/Menu.h"

class Image;
class Skeleton;
class SkeletonGraphic;
class Text;

// Shows while a content loads; for a level, with a character, a hint and a bar. The bar never jumps, and the loader
// waits for it to arrive.
class LoadingMenu : public Menu {
public:
    void Init() override;

    void ShowLoadingVisuals();
    void HideLoadingVisuals();
    void SetVisualsVisibility(bool visible);

    void SetProgress(float progress) { _actualProgress = std::min(progress, 1.f); }
    void ResetProgress() { ResetProgressBar(); }
    void ResetProgressBar();
    bool LoadingBarInProgress() const { return _progressBarRoutine.IsRunning(); }  // also while it waits at 0

    std::string GetRandomLoadingHint();  // translated; empty when there is none

    Ref<Object> loadingVisuals;
    Ref<Image> progressBar;  // filled
    Ref<SkeletonGraphic> skeletonGraphic;
    Ref<Text> loadingHint;                               // may be none
    std::vector<std::string> genericLoadingScreenHints;  // keys; the main configuration adds the game's own

    static void Describe(Class<LoadingMenu>& table);

private:
    Routine LoadCharacterPrefab();
    Skeleton& Character() const;
    void SetRandomAnimation();

    Routine LoadingProgressBarHandler();
    void SetLoadBarFill(float shown);

    RoutineHandle _progressBarRoutine;
    std::set<std::string> _shownHints;
    float _actualProgress = 0;
    bool _initialized = false;
};
