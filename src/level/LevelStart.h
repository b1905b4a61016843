#pragma once

#include <string>

#include "level/TimelineType.h"

// How a level is to be played. Whoever starts one says all of it in one call, as in
// `M::MM()->PlayLevel({.level = "1_3", .difficulty = C::HARD_DIFFICULTY})`; the run then keeps it as
// `LevelManager::ThisRun`.
struct LevelStart {
    static constexpr int KEEP_DIFFICULTY = -1;

    // The replayable stage begins at its gameplay.
    void SetLevelStageReplayable(bool replayable);

    // The same once more, from that part on, and on the difficulty that the player has chosen since. `None` is the
    // first part, and for a scene of the journal that scene.
    LevelStart From(TimelineType part) const;

    std::string level = {};
    int difficulty = KEEP_DIFFICULTY;
    TimelineType targetTimelineType = TimelineType::None;  // the parts before it are skipped
    TimelineType timelineTypeToFinishAfter = TimelineType::Summary;
    bool onCutsceneSkip = false;               // the parts before the target are passed over behind the curtain
    bool cutsceneOnJournal = false;            // one part is watched again: no life is lost, and nothing is recorded
    bool currentLevelStageReplayable = false;  // by the script for replays, where the level has one
};
