/*
 * Gives the banner a success sound, played through an operation that is registered by name, so
 * that name has to match the one the animation calls.
 */
#include "minigames/MinigameCompletePopup.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/audio/AudioManager.h"

template class Registered<MinigameCompletePopup>;

void MinigameCompletePopup::Describe(Class<MinigameCompletePopup>& table) {
    table.Base<Banner>();
    table.Operation("PlayLastCustomerSound", &MinigameCompletePopup::PlayLastCustomerSound);
}

void MinigameCompletePopup::PlayLastCustomerSound() {
    M::AM()->PlaySound(GameSoundMarker::sideObjectiveSuccess, M::AM()->object);
}
