#include "level/props/Togglable.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<Togglable>;

void Togglable::Toggle(std::string_view newState) {
    const std::vector<Object*> states = object->Children();
    if (states.empty()) return;
    if (newState.empty()) return ShowChild(state + 1 < std::ssize(states) ? state + 1 : 0);
    for (Object* child : states) {
        if (child->name == newState) state = child->SiblingIndex();
        child->SetActive(child->name == newState);
    }
}

void Togglable::Reset() {
    if (!object->Children().empty()) return ShowChild(0);
    DebugManager::PromptWarning(Concat("Use SimpleTogglable Component for this object ", object->name));
}

void Togglable::ShowChild(int index) {
    state = index;
    for (Object* child : std::vector(object->Children())) child->SetActive(child->SiblingIndex() == index);
}
