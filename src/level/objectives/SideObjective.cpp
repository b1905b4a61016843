#include "level/objectives/SideObjective.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"

template class Registered<SideObjective>;

void SideObjective::Complete(bool succeeded) {
    _complete = true;
    success = succeeded;
    M::EM()->OnSideObjectiveComplete(this, succeeded);
}
