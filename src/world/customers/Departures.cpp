/*
 * Keeps the level's list of leaving objects and has the till look again after the list is changed.
 */
#include "world/customers/Departures.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/stations/CheckoutRegister.h"

namespace Departures {

namespace {

void TellTheTill() {
    if (CheckoutRegister* till = M::LM()->GetCheckoutRegister()) till->CheckForDespawnStateChange();
}

}  // namespace

void Add(Object& leaving) {
    auto& list = M::LM()->customersGoingToDespawn;
    if (!C::ListContains(list, &leaving)) list.push_back(&leaving);
    TellTheTill();
}

void Remove(Object& gone) {
    // A second removal erases nothing here, so the till isn't bothered again.
    if (std::erase(M::LM()->customersGoingToDespawn, &gone) > 0) TellTheTill();
    M::LM()->spawnedActors.erase(gone.name);
    // Last, because the line above still reads its name.
    gone.Destroy();
}

}  // namespace Departures
