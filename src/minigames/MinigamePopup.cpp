#include "minigames/MinigamePopup.h"

#include "engine/data/Class.h"

template class Registered<MinigamePopup>;

void MinigamePopup::Describe(Class<MinigamePopup>& table) {
    table.Base<Popup>();
    table.Field("type", &MinigamePopup::type);
}
