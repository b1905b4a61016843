#include "minigames/kinds/MinigameWithMisses.h"

#include "engine/data/Class.h"
#include "minigames/MinigamePopup.h"

void MinigameWithMisses::Describe(Class<MinigameWithMisses>& table) {
    table.Base<Minigame>();
    table.Field("falseObject", &MinigameWithMisses::falseObject);
    table.Field("onMiss", &MinigameWithMisses::onMiss);
}

void MinigameWithMisses::Miss() {
    if (falseObject && minigamePopup)
        falseObject->SetPosition({minigamePopup->PointerPosition(), falseObject->Position().z});
    onMiss.Raise();
}
