/*
 * Provides the default behaviour of work at a station, with the interaction type following from
 * the predicted success.
 */
#include "world/stations/Mechanics.h"

#include "engine/data/Class.h"
#include "world/operatives/Operative.h"

template class Registered<Mechanics>;

InteractionType Mechanics::GetInteractionType() const {
    return PredictSuccess() ? GetSuccessInteractionType() : GetFailInteractionType();
}

// Returning true tells the station to call OnActionEnd later, even if a refusal is predicted.
bool Mechanics::TryActionStart(Operative* operative, Action onSuccess, Action onFail) {
    OnActionStart(operative, std::move(onSuccess), std::move(onFail));
    return true;
}

void Mechanics::OnActionStart(Operative* operative, Action, Action) { operative->SetVirtualItem(nullptr); }
