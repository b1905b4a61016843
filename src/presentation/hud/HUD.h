#pragma once

#include "engine/scene/Component.h"

class Clock;

// Score, stars and clock of a level.
class HUD : public Component {
public:
    void UpdateScoreLabel(int score) { shownScore = score; }

    int shownScore = 0;
    Ref<Clock> clock;
};
