#pragma once

#include "engine/scene/Component.h"
#include "level/TimelineType.h"

// One part of a level while it is played. It does not act out its rows yet: a cutscene shows its place for a moment,
// and a gameplay lasts until it is skipped.
class Timeline : public Component {
public:
    void Play(bool onCutsceneSkip);
    void Pause() { isPaused = true; }
    void Skip();         // to its end, after which the level goes on
    void ForceFinish();  // ends it, and the level stays where it is
    void Clear();
    int CurrentBlockIndex() const { return 0; }

    TimelineType type = TimelineType::None;
    int currentEventIndex = 0;  // the row that is played, from 0
    bool started = false, finished = false, isPaused = false;

protected:
    void OnAfterFrame() override;

private:
    void Finish(bool skipped);
    void RecordAsWatched(bool skipped) const;

    float _seconds = 0;
};
