/*
 * Forwards the press, hold and release of a piece to its minigame.
 */
#include "minigames/MinigameElementButton.h"

#include "input/ClickCallback.h"
#include "level/Minigame.h"

template class Registered<MinigameElementButton>;

void MinigameElementButton::Init() {
    MinigameElement::Init();
    // Init runs at every start; the flag keeps the handlers from being added twice, and stays
    // unset while there is no callback.
    if (!clickCallback || std::exchange(_initialized, true)) return;
    clickCallback->AddAction(ActionButtonEventType::ButtonDown, this, [this] { minigame->OnButtonDown(this); });
    clickCallback->AddAction(ActionButtonEventType::ButtonHold, this, [this] { minigame->OnButtonHold(this); });
    clickCallback->AddAction(ActionButtonEventType::ButtonUp, this, [this] { minigame->OnButtonUp(this); });
}
