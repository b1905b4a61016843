#include "level/Minigame.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"

template class Registered<Minigame>;

void Minigame::Clear() {
    score = starsReached = 0;
    interrupted = false;
}

void Minigame::OnMinigameFinish(bool wasInterrupted) {
    interrupted = wasInterrupted;
    M::EM()->OnMinigameFinish(this);
}
