/*
 * Looks up the piece's links anew at each Init, which derived pieces call first.
 */
#include "minigames/MinigameElement.h"

#include "engine/data/Class.h"
#include "input/ClickCallback.h"
#include "level/Minigame.h"

template class Registered<MinigameElement>;

void MinigameElement::Init() {
    minigame = object->FindAbove<Minigame>();
    clickCallback = object->Get<ClickCallback>();
}
