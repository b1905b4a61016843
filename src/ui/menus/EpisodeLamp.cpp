/*
 * Switches the lights on or off when the lamp is enabled and again whenever a profile is selected.
 */
#include "ui/menus/EpisodeLamp.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"

template class Registered<EpisodeLamp>;

void EpisodeLamp::Describe(Class<EpisodeLamp>& table) {
    table.Field<&EpisodeLamp::level>();
    table.Field<&EpisodeLamp::lights>();
}

void EpisodeLamp::OnCreated() {
    if (M::EM()) M::EM()->PlayerProfileSelected.Subscribe(this, &EpisodeLamp::Refresh);
}

void EpisodeLamp::Refresh() {
    // With no profile the lights go off; that test comes first so that the profile is not asked
    // for in vain.
    const bool burns = M::HasProfile() && M::PP()->IsLevelCompleted(level);
    for (const Ref<Object>& light : lights) light->SetActive(burns);
}
