/*
 * Shows a cover while some work runs, and turns its icon by one step whenever enough game time has
 * gathered.
 */
#include "ui/components/LoadingDim.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"

template class Registered<LoadingDim>;

void LoadingDim::Describe(Class<LoadingDim>& table) {
    table.Field<&LoadingDim::loadingIcon>();
    table.Field<&LoadingDim::rotationPerTick>();
    table.Field<&LoadingDim::tickInterval>();
}

void LoadingDim::SetActive(bool active) {
    object->SetActive(active);
    if (active) loadingIcon->SetRotation(0);
}

Routine LoadingDim::ShowWhile(RoutineHandle work) {
    constexpr double MOMENT = .5;  // for less it would only flicker
    co_await RealSeconds(MOMENT);
    // Work that ends within the first half second leaves the object untouched.
    if (!work.IsRunning()) co_return;
    SetActive(true);
    while (work.IsRunning()) co_await NextFrame();
    SetActive(false);
}

void LoadingDim::OnFrame() {
    // The test comes before this frame's time is added, so a step follows one frame after the
    // interval fills, and any surplus is dropped.
    if (_timer >= tickInterval) {
        loadingIcon->SetRotation(loadingIcon->Rotation() - rotationPerTick);
        _timer = 0;
    }
    _timer += Time::Delta();
}
