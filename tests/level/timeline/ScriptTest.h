#pragma once

#include "engine/base/Time.h"
#include "input/InputManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"

// The yard, for tests that watch the script itself.
class ScriptTest : public PlaceTest {
protected:
    struct RowStart {
        int row;
        double seconds;
    };

    static Timeline& Script() { return *M::LM()->currentTimeline; }

    // From now on, `starts` gets the rows that are played.
    void WatchRows() {
        Boot();
        M::EM()->TimelineEventStarted.Subscribe(&listener, [this](TimelineEvent* event) {
            starts.push_back({event->sourceRow, Time::Now()});
        });
    }

    std::vector<int> PlayedRows() const {
        std::vector<int> rows;
        for (const RowStart& start : starts) rows.push_back(start.row);
        return rows;
    }

    // A script that is held at its first row, so that the test can look before anything happens.
    void Hold(std::string_view rows) { Start(Concat("TEXT | | | | 1\n", Trim(rows), "\nENDLEVEL | | | | 3600")); }

    void AwaitRow(int row) {
        Await(Concat("row ", row), [&] { return Script().currentEventIndex >= row; });
    }

    // What the input hub does at a press while a line is shown.
    void CloseLine() {
        Await("a line", [] { return M::LM()->storyBubble; });
        M::LM()->storyBubble = false;
        Step();
    }

    std::vector<RowStart> starts;
};
