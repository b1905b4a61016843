#include "level/hints/HintManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"

template class Registered<HintManager>;

void HintManager::ToggleHints(bool enabled) { M::PP()->SetCurrentShowHints(enabled); }

void HintManager::Autoplay() {
    if (hintTimeCooldown != 0) _autoplayStoredCooldown = std::exchange(hintTimeCooldown, 0);
    if (hintSpawnDelay != 0) _autoplayStoredSpawnDelay = std::exchange(hintSpawnDelay, 0);
    if (M::MM()->GetContentType() != ContentType::GamePlay) return M::MM()->PlayCurrentLevel();
    const Timeline* const timeline = M::LM()->currentTimeline;
    if (timeline && timeline->type != TimelineType::Outro) M::LM()->SkipCurrentTimeline(true, true);
}

void HintManager::AutoplayOff() {
    hintTimeCooldown = _autoplayStoredCooldown;
    hintSpawnDelay = _autoplayStoredSpawnDelay;
}
