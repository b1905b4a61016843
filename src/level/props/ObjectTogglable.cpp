/*
 * Turns a text into on or off and applies it to the listed objects. `Toggle` works out one state,
 * by way of `MeansOn` when there is a text, and gives it to the whole list; null entries bring a
 * warning and are skipped.
 */
#include "level/props/ObjectTogglable.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<ObjectTogglable>;

namespace {

// "1" is on; "0" and "2" are off without a warning. A text that is no number, or has too many
// digits for an integer, is off with one.
bool MeansOn(std::string_view state) {
    if (const auto number = ParseInt(state)) return *number == 1;
    const bool isTooLarge = state.find_first_not_of("+-0123456789") == state.npos && ParseFloat(state);
    DebugManager::LogTimelineWarning(isTooLarge ? "TOGGLE illegal state: " : "TOGGLE cannot find state", state);
    return false;
}

}  // namespace

void ObjectTogglable::Describe(Class<ObjectTogglable>& table) { table.Field<&ObjectTogglable::objectsToToggle>(); }

void ObjectTogglable::Toggle(std::string_view newState) {
    // Settled before the loop, so the list gets one state even if it contains this very object.
    const bool on = newState.empty() ? !object->IsActiveSelf() : MeansOn(newState);
    for (Object* switched : objectsToToggle) {
        if (switched) {
            switched->SetActive(on);
        } else {
            DebugManager::PromptWarning(Concat(object->name, " : Objects To Toggle contains null."));
        }
    }
}

void ObjectTogglable::Reset() {
    // Without children this does nothing, and the listed objects keep their state.
    if (!object->Children().empty()) Togglable::Reset();
}
