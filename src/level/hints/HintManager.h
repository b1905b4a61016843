#pragma once

#include "engine/scene/Component.h"

// Points at what to do next when the player hesitates.
class HintManager : public Component {
public:
    void DisableHints() {}  // hides the hint that is shown
    void EnableHints() {}
    void ToggleHints(bool enabled);  // the player's choice, which the profile keeps

    // For developers: hints come without a pause, the story is skipped, and outside a level the current one begins.
    void Autoplay();
    void AutoplayOff();

    float hintTimeCooldown = .5f;  // seconds from hiding a hint until the next is looked for
    float hintSpawnDelay = .5f;    // seconds from choosing a hint until it shows

private:
    float _autoplayStoredCooldown = 0, _autoplayStoredSpawnDelay = 0;
};
