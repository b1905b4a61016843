#pragma once

#include "engine/scene/Object.h"

// The help page of the settings popup: a row for each of `MainConfig::howToPlayHints`.
class HowToPlayPanel : public Component {
public:
    void Init();  // builds the rows, and hides the panel
    void SpawnHints();

    Ref<Object> hintPrefab;  // an image, with a text below it in the tree
    Ref<Object> hintsParent;

    static void Describe(Class<HowToPlayPanel>& table);
};
