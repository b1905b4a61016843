/*
 * Chooses by a virtual call which getter answers for a map, so that a new way to find the slot
 * needs just a getter and an override.
 */
#include "input/slots/SelectableSlotSelector.h"

#include "engine/data/Class.h"

template class Registered<SelectableSlotSelector>;
template class Registered<CurrentLevelButtonSelectableSlotSelector>;
template class Registered<CurrentLocationMarkerSelectableSlotSelector>;

namespace {

// One instance for each getter type, built at first use. As it is static, the reference handed out
// stays valid after the call.
template <class Getter>
const ISelectableSlotGetter& The() {
    static const Getter getter;
    return getter;
}

}  // namespace

const ISelectableSlotGetter& SelectableSlotSelector::GetSlotGetter() const {
    return The<CurrentSelectableSlotGetter>();
}

const ISelectableSlotGetter& CurrentLevelButtonSelectableSlotSelector::GetSlotGetter() const {
    return The<CurrentLevelButtonSelectableSlotGetter>();
}

const ISelectableSlotGetter& CurrentLocationMarkerSelectableSlotSelector::GetSlotGetter() const {
    return The<CurrentLocationMarkerSelectableSlotGetter>();
}
