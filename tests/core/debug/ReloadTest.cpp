/*
 * Restarts level 1_1 at its different parts and steps through its script, checking which part
 * plays, where the script stands and whether the level counts as won. Enter() writes scripts whose
 * rows wait too long to pass by themselves, so the position changes only by a button or a reload.
 * After a restart AwaitTimeline() has to come before anything is read from the level. Some tests
 * rewrite a sheet while the level runs, as a reload reads the scripts again.
 */
#include "core/debug/DebugTest.h"
#include "core/debug/TimelineDebugPanel.h"
#include "data/profile/LevelData.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"

namespace {

// In level 1_1, with all three parts, and with the script's panel open.
class ReloadTest : public DebugTest {
protected:
    // Of rows that wait for longer than any test.
    void WriteScript(std::string_view sheet, std::string_view keywords) {
        // Gives each word of the keywords a row of its own, numbered from 1 below the header.
        std::vector<std::vector<std::string>> rows = {{"#event", "#delay"}};
        for (const std::string& keyword : SplitWords(keywords)) rows.push_back({keyword, "600"});
        WriteSheet(sheet, rows);
    }

    // In the gameplay script, trailing dots tie a row to the next and leading dots tie it to the
    // one before, so rows 2 and 3 form a block, as do 4 and 5. CRITTER takes row 7 along. The
    // sheets are written before the start, and T opens the panel that Position() reads.
    void Enter(std::string_view edition = PREMIUM) {
        WriteScript("cafe_story/Intro 1", "TEXT");
        WriteScript("cafe_story/Outro 1", "TEXT");
        // Blocks begin at rows 1, 2, 4, 6, 8 and 9.
        WriteScript("cafe_gameplay/1", "TEXT TEXT... TEXT TEXT ...TEXT CRITTER TEXT TEXT ENDLEVEL");
        StartGame(edition);
        PlayLevel("1_1");
        Strike(Key::T);
    }

    // The part that plays once the loader is done.
    TimelineType AwaitTimeline() {
        // Waiting for the loader comes first, or the timeline from before the reload would pass
        // for the new one. The pointer is checked before it is used, because there may be no
        // timeline yet.
        EXPECT_TRUE(StepUntil([] {
            return !M::MM()->IsLoadingScene() && M::LM()->currentTimeline && M::LM()->currentTimeline->started;
        }));
        Step();
        return M::LM()->currentTimeline->type;
    }

    static std::string Position() {
        // Looked up on every call, so that no reference to a panel is kept across a reload.
        const TimelineDebugPanel& panel = *Ref<TimelineDebugPanel>(Scenes::Find<TimelineDebugPanel>());
        return Concat(panel.timelineLabel->GetText(), ", ", panel.lineText->GetText(), ", ",
                      panel.playPauseText->GetText());
    }
};

// Moves count blocks, not rows: from row 2, Skip3 passes 4 and 6 and lands on 8. ReloadEarlier
// goes three blocks back, from 8 to 2, while Undo3 from there stops at the first block. After a
// skip or an undo the button reads "Play", after a reload "Pause".
TEST_F(ReloadTest, ThePanelStepsThroughTheBlocksAndBack) {
    Enter();
    const std::pair<const char*, const char*> steps[] = {
        {"Skip1", "Gameplay, Row: 2, Play"},          {"Skip3", "Gameplay, Row: 8, Play"},
        {"Undo1", "Gameplay, Row: 6, Play"},          {"PlayPause", "Gameplay, Row: 6, Pause"},
        {"ReloadHere", "Gameplay, Row: 6, Pause"},    {"Skip1", "Gameplay, Row: 8, Play"},
        {"ReloadEarlier", "Gameplay, Row: 2, Pause"}, {"Undo3", "Gameplay, Row: 1, Play"},
    };
    for (const auto& [button, position] : steps) {
        Click(button);
        AwaitTimeline();
        EXPECT_EQ(Position(), position) << "after " << button;
    }
    EXPECT_FALSE(M::PP()->IsLevelCompleted("1_1"));

    Click("UndoAll");
    EXPECT_EQ(TextAt("Comment"), "NOT STARTED");
    Click("SkipAll");
    EXPECT_EQ(TextAt("Comment"), "FINISHED");
}

TEST_F(ReloadTest, OnlyTheRestartAtTheOutroWinsTheLevel) {
    Enter();
    for (const auto& [key, part] : {std::pair{Key::I, TimelineType::Intro}, {Key::P, TimelineType::Gameplay}}) {
        Strike(key);
        EXPECT_EQ(AwaitTimeline(), part);
        EXPECT_FALSE(M::PP()->IsLevelCompleted("1_1"));
    }
    Strike(Key::O);
    EXPECT_EQ(AwaitTimeline(), TimelineType::Outro);
    EXPECT_EQ(M::LM()->MainGameplay()->score, M::LM()->MainGameplay()->star1Treshold);  // the first star's, once
    EXPECT_TRUE(M::PP()->IsLevelCompleted("1_1"));
    EXPECT_FALSE(M::DM()->ForceCompleted());
}

// A sheet with only its header counts as no intro. Falling through to the gameplay must not be
// mistaken for a win.
TEST_F(ReloadTest, ARestartAtAMissingIntroPlaysTheGameplay) {
    Enter();
    WriteSheet("cafe_story/Intro 1", {{"#event"}});
    Strike(Key::I);
    EXPECT_EQ(AwaitTimeline(), TimelineType::Gameplay);
    EXPECT_FALSE(M::PP()->IsLevelCompleted("1_1"));
}

// The gameplay loses its rows while it runs, so the reload finds nothing to return to and goes on
// to the outro. D shows that the keys are not left locked by the place that was never reached.
TEST_F(ReloadTest, TheKeysComeBackWhenTheReloadedPartIsGone) {
    Enter();
    WriteSheet("cafe_gameplay/1", {{"#event"}});
    Click("ReloadHere");
    EXPECT_EQ(AwaitTimeline(), TimelineType::Outro);
    Strike(Key::D);
    EXPECT_TRUE(IsShown("CommonPanel"));
}

// O is struck once while the map loads and once on the map. Neither may start a load or leave a
// target behind that the next level would begin at.
TEST_F(ReloadTest, RestartKeysDoNothingOutsideALevelOrDuringALoad) {
    Enter();
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay);
    Strike(Key::O);
    AwaitContent(ContentType::MapMenu);
    Strike(Key::O);
    EXPECT_FALSE(M::MM()->IsLoadingScene());
    EXPECT_FALSE(M::DM()->ForceCompleted());
    EXPECT_EQ(M::LM()->ThisRun().targetTimelineType, TimelineType::None);
}

// Only the level that is left gets completed; the one arrived at starts from its intro, still
// unwon.
TEST_F(ReloadTest, SkippingToTheNextLevelCompletesThisOne) {
    Enter();
    Click("SkipToNextLevel");
    EXPECT_EQ(AwaitTimeline(), TimelineType::Intro);
    EXPECT_EQ(M::MM()->LevelID(), "1_2");
    EXPECT_TRUE(M::PP()->IsLevelCompleted("1_1"));
    EXPECT_FALSE(M::PP()->IsLevelCompleted("1_2"));
}

}  // namespace
