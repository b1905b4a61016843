#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "level/TimelineType.h"

class TimelineSheet;

// One part of a level while it is played. It does not act out its rows yet: a cutscene shows its place for a moment,
// and a gameplay lasts until it is skipped.
class Timeline : public Component {
public:
    void Init(const TimelineSheet& sheet);  // cuts the script into blocks
    void Play(bool onCutsceneSkip);         // a finished one lets the level go on
    void Pause() { isPaused = true; }
    void Skip();                               // one block; after the last, it is finished and the level waits
    void SkipToBreak(bool startNextTimeline);  // no row is a break yet, so to its end
    void ForceFinish();                        // ends it, and the level stays where it is
    void Clear();                              // back to before `Play`
    int CurrentBlockIndex() const { return _currentBlock; }

    TimelineType type = TimelineType::None;
    int currentEventIndex = 0;  // the row that is played, from 0
    bool started = false, finished = false, isPaused = false;

protected:
    void OnAfterFrame() override;

private:
    void Finish(bool skipped);
    void RecordAsWatched(bool skipped) const;

    std::vector<int> _blockStarts;  // the first row of each
    int _currentBlock = 0;
    float _seconds = 0;
};
