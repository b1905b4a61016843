/*
 * Works out at which part a run begins; `From` changes a copy, so the start that it is called on
 * can be used again.
 */
#include "level/LevelStart.h"

void LevelStart::SetLevelStageReplayable(bool replayable) {
    currentLevelStageReplayable = replayable;
    if (!replayable) return;
    targetTimelineType = TimelineType::Gameplay;
    onCutsceneSkip = true;
}

LevelStart LevelStart::From(TimelineType part) const {
    LevelStart again = *this;
    if (part != TimelineType::None || !cutsceneOnJournal) again.targetTimelineType = part;
    again.difficulty = KEEP_DIFFICULTY;
    again.onCutsceneSkip = false;
    return again;
}
