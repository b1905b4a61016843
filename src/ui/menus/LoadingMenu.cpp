/*
 * Runs the loading screen: its visuals, a hint and a bar that follows the progress reported from
 * outside. SetProgress only stores a number; a routine, started anew by each reset, reads it every
 * frame and moves the bar after it. The bar therefore arrives later than the report, and
 * LoadingBarInProgress tells a caller when it has. The character's rig is requested once, at the
 * first Init, and an animation is picked from it each time the visuals are shown.
 */
#include "ui/menus/LoadingMenu.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/language/LangManager.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/skeletons/SkeletonGraphic.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"

template class Registered<LoadingMenu>;

namespace {

constexpr float LEAST_FILL = .01f, MOST_FILL = .99f;

// How much of the loading screen's shortest time these seconds are, up to all of it.
float ShareOfMinTime(float seconds) {
    // With a shortest time of 2, half a second gives 0.25; a shortest time of 0 gives the full
    // share instead of a division by zero.
    return C::LOADING_SCREEN_MIN_TIME > 0 ? std::min(1.f, seconds / C::LOADING_SCREEN_MIN_TIME) : 1;
}

}  // namespace

void LoadingMenu::Describe(Class<LoadingMenu>& table) {
    table.Base<Menu>();
    table.Field<&LoadingMenu::loadingVisuals>();
    table.Field<&LoadingMenu::progressBar>();
    table.Field<&LoadingMenu::skeletonGraphic>();
    table.Field<&LoadingMenu::loadingHint>();
    table.Field<&LoadingMenu::genericLoadingScreenHints>();
}

void LoadingMenu::Init() {
    Menu::Init();
    // Later calls still run the base part, but neither reset the bar nor request the character
    // again.
    if (std::exchange(_initialized, true)) return;
    HideLoadingVisuals();
    StartRoutine(LoadCharacterPrefab());
}

void LoadingMenu::ShowLoadingVisuals() {
    SetRandomAnimation();
    SetVisualsVisibility(true);
    if (loadingHint) loadingHint->SetText(GetRandomLoadingHint());
}

void LoadingMenu::HideLoadingVisuals() {
    SetVisualsVisibility(false);
    ResetProgressBar();
}

void LoadingMenu::SetVisualsVisibility(bool visible) {
    loadingVisuals->SetActive(visible);
    skeletonGraphic->object->SetActive(visible);
}

// Each comes once before any comes again.
std::string LoadingMenu::GetRandomLoadingHint() {
    std::vector<std::string> keys = genericLoadingScreenHints;
    std::ranges::copy(MainManager::Config->projectLoadingScreenHints, std::back_inserter(keys));
    if (keys.empty()) return "";
    const auto isShown = [this](const std::string& key) { return _shownHints.contains(key); };
    // Emptying the record once all keys are used guarantees that the erasure below leaves at least
    // one to pick.
    if (std::ranges::all_of(keys, isShown)) _shownHints.clear();
    std::erase_if(keys, isShown);
    return M::LANG()->Item(*_shownHints.insert(Random::Pick(keys)).first);
}

Routine LoadingMenu::LoadCharacterPrefab() {
    return M::MM()->GetLoadingCharacterTemplate([this](Asset<Template> character) {
        const Skeleton* const skeleton = character->Root()->FindBelow<Skeleton>(Reach::Everything);
        if (skeleton && skeleton->GetRig()) Character().SetRig(skeleton->GetRig());
    });
}

Skeleton& LoadingMenu::Character() const { return *Ref<Skeleton>(skeletonGraphic->object->Get<Skeleton>()); }

void LoadingMenu::SetRandomAnimation() {
    Skeleton& character = Character();
    // The rig comes through a callback and may not be here yet; then no animation starts.
    if (!character.GetRig() || character.GetRig()->animations.empty()) return;
    character.Reinitialize();
    character.realTime = true;
    character.Play(Random::Pick(character.GetRig()->animations).name);
    character.Update(0);
}

void LoadingMenu::ResetProgressBar() {
    // Two routines must not write to the same bar, so the old one stops first. The progress is
    // cleared before the new one starts, or it could skip its wait at 0.
    _progressBarRoutine.Stop();
    _actualProgress = 0;
    _progressBarRoutine = StartRoutine(LoadingProgressBarHandler());
}

// Eases towards what the loader reports; once that is all, glides to the end in the loading screen's shortest time.
Routine LoadingMenu::LoadingProgressBarHandler() {
    progressBar->fillAmount = 0;
    while (_actualProgress == 0) co_await NextFrame();

    float shown = 0, eased = 0, glideSeconds = 0;
    while (shown < 1) {
        if (_actualProgress < 1) {
            // Each frame closes part of the remaining gap: from 0.2 towards 0.6 with a share of
            // 0.1 gives 0.24.
            shown = eased = std::lerp(shown, _actualProgress, ShareOfMinTime(Time::Delta()));
            glideSeconds = 0;
        } else {
            glideSeconds += Time::Delta();
            // The glide runs evenly from where the easing stopped, so it reaches exactly 1 and
            // ends the loop; from 0.6, half the time gives 0.8.
            shown = std::lerp(eased, 1.f, ShareOfMinTime(glideSeconds));
        }
        SetLoadBarFill(shown);
        co_await NextFrame();
    }
}

// A finished bar is filled to 0.99, so its end is known by the routine, not by the fill.
void LoadingMenu::SetLoadBarFill(float shown) { progressBar->fillAmount = std::lerp(LEAST_FILL, MOST_FILL, shown); }
