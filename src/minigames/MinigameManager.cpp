/*
 * Keeps the scenes' minigames in a map by object name and sets whether each is seen before it
 * starts. Init has to run after a scene is loaded, before Find can know its minigames.
 */
#include "minigames/MinigameManager.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "level/MinigameTimeManagement.h"

template class Registered<MinigameManager>;

// Those that an earlier run of the scene has hidden stay known.
void MinigameManager::Init() {
    // Entries whose minigame is gone must go first, or try_emplace would keep them and turn away
    // the new one of that name.
    std::erase_if(minigames, [](const auto& entry) { return !entry.second; });
    for (Minigame* minigame : Scenes::FindAll<Minigame>()) {
        if (dynamic_cast<MinigameTimeManagement*>(minigame)) continue;
        const auto entry = minigames.try_emplace(minigame->object->name, minigame).first;
        // The first of a name stays; a second is only logged, and neither Find nor HideMinigames
        // reaches it.
        if (entry->second != minigame) DebugManager::Log(Concat("Duplicated minigame in the scene: ", entry->first));
    }
    HideMinigames();
}

void MinigameManager::HideMinigames() const {
    for (const auto& [name, minigame] : minigames) minigame->object->SetActive(minigame->visibleBeforeStart);
}

Minigame* MinigameManager::Find(std::string_view name) const {
    const auto found = minigames.find(name);
    return found == minigames.end() ? nullptr : found->second.Get();
}
