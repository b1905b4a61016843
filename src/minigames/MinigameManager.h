#pragma once

#include <map>

#include "engine/scene/Component.h"

class Minigame;

// Knows the minigames of the loaded scenes, and keeps them out of sight until they are played.
class MinigameManager : public Component {
public:
    void Init();
    void HideMinigames() const;                   // but for those that are seen before they start
    Minigame* Find(std::string_view name) const;  // by its object's name; may be none

    std::map<std::string, Ref<Minigame>, std::less<>> minigames;
};
