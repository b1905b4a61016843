/*
 * Passes the cells of a row to a minigame and then stays unfinished until the row is ended from
 * outside Play. A row that cannot run its minigame, because of the journal cutscene, a missing
 * minigame or another one still running, finishes at once.
 */
#include "level/timeline/rows/TimelineEventMINIGAME.h"

#include "core/M.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "level/timeline/rows/Stage.h"

TimelineEventMINIGAME::TimelineEventMINIGAME(Timeline& timeline, Row cells, Minigame* minigame)
    : TimelineEvent(timeline, std::move(cells)), _minigame(minigame) {}

void TimelineEventMINIGAME::Play() {
    TimelineEvent::Play();
    if (M::LM()->ThisRun().cutsceneOnJournal || !_minigame) return Finish();
    if (!M::LM()->IsMainGameplayCurrent()) {
        Error("Another minigame is still running, skipping", row.Arg());
        return Finish();
    }

    const bool isPopup = row.Keyword() == "POPUP";
    MinigameSetup setup;
    setup.timelineEvent = this;
    for (const std::string& name : row.actors)
        if (Object* const actor = Stage::Spawned(name)) setup.actors.push_back(actor);
    setup.animationName = row.Place();
    setup.text = row.text;
    setup.closable = _minigame->closeOnClick = isPopup;
    _minigame->Init(setup);
}

// Its scene events are what a skipped minigame leaves behind, so it is begun in order to be ended.
void TimelineEventMINIGAME::Skip() {
    if (!started) Play();
    // Play may have finished the row without starting the minigame, and then there is nothing to
    // skip.
    if (!finished && _minigame) _minigame->OnMinigameSkip();
    Finish();
}
