#include "level/hints/HintManager.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"

template class Registered<HintManager>;

void HintManager::ToggleHints(bool enabled) { M::PP()->SetCurrentShowHints(enabled); }
