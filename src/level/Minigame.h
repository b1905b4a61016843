#pragma once

#include "ui/InputView.h"

// Base of every gameplay: the level's own, and the minigames that nest in it.
class Minigame : public InputView {
public:
    virtual int GetScore() const { return score; }
    virtual void Clear();
    virtual void OnMinigameFinish(bool wasInterrupted);
    void SetAsInterrupted() { interrupted = true; }

    int star1Treshold = 0, star2Treshold = 0, star3Treshold = 0;
    int score = 0;
    int starsReached = 0;
    bool interrupted = false;
};
