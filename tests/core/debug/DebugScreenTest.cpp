/*
 * Works the debug tools of a running game by key, touch and button, then reads back what the
 * panels, the log and the clock show. The fixture switches debug mode on in its constructor, and
 * its StartGame() leaves the main menu with no popup open and nothing selected, so that keys reach
 * the tools. Messages go in through DebugManager and come out as text in the log popup or on the
 * screen overlay. Tests that provoke an error on purpose collect it with TakeErrors().
 */
#include "core/debug/AspectCommonFrame.h"
#include "core/debug/CommonDebugPanel.h"
#include "core/debug/DebugTest.h"
#include "core/debug/TimelineDebugPanel.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Time.h"
#include "engine/files/Store.h"
#include "engine/widgets/controls/TextInput.h"
#include "level/LevelManager.h"
#include "presentation/camera/CameraManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

using testing::IsEmpty;

namespace {

using DebugScreenTest = DebugTest;

// The fixture has already set the debug option, so it is reset before the game starts. F9 would
// stop the clock in debug mode, which is why a scale of 1 shows that the key did nothing.
TEST_F(DebugScreenTest, NothingOfItExistsOutsideDebugMode) {
    Options::Reset();
    StartGame();
    DebugManager::PromptError("a broken cell");
    for (const Key key : {Key::D, Key::V, Key::BackQuote, Key::F9}) Strike(key);

    EXPECT_THAT(M::DM()->object->Children(), IsEmpty());
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());
    EXPECT_EQ(Time::Scale(), 1);
}

// Starts through GameTest, since the fixture's own StartGame() closes open popups and would take
// the log away before it could be looked at. The sheet must be written first, because it is the
// start that has to stumble over its lack of a "#parameter" column.
TEST_F(DebugScreenTest, TheLogOpensForAnErrorOfTheStartUp) {
    WriteSheet("main/Balance", {{"#easy"}, {"1"}});
    GameTest::StartGame();
    EXPECT_TRUE(M::DM()->debugPopup->IsListed());
    EXPECT_THAT(TextAt("Entries"), testing::HasSubstr("#parameter"));
    TakeErrors();
}

// A warning alone leaves the log closed; the first error opens it and stands above the warning,
// though it came later. With an error in the log, Dismiss loads the game's data anew and ends in
// the main menu.
TEST_F(DebugScreenTest, TheLogOpensForAnErrorAndItsButtonReadsTheSheetsAgain) {
    StartGame();
    // Kept from before the reload, so that the comparison below can tell a newly read sheet from
    // the old one.
    const auto sheetBefore = M::MM()->levelSheet;
    DebugManager::PromptWarning("a wobbly table");
    EXPECT_FALSE(M::DM()->debugPopup->isOpen);
    DebugManager::PromptError("a broken cell");
    EXPECT_TRUE(M::DM()->debugPopup->isOpen);
    EXPECT_EQ(TextAt("Entries"), "\nERROR: a broken cell\nWARNING: a wobbly table");
    TakeErrors();

    StepSeconds(.5);
    Click("Dismiss");
    ASSERT_TRUE(StepUntil([] { return M::MM()->IsLoadingScene(); }));
    AwaitContent(ContentType::MainMenu);
    EXPECT_NE(M::MM()->levelSheet, sheetBefore);
    EXPECT_THAT(DebugManager::errorLog, IsEmpty());
    EXPECT_FALSE(M::DM()->debugPopup->IsVisible());
}

// The counterpart to the test above: with only a warning there is no reload, and the entry is
// still in the log after it closes. As a warning does not open the log, the key has to.
TEST_F(DebugScreenTest, WithoutErrorsTheLogOnlyCloses) {
    StartGame(FREE_TO_PLAY);
    DebugManager::PromptWarning("a wobbly table");
    Strike(Key::BackQuote);
    EXPECT_EQ(TextAt("Entries"), "\nWARNING: a wobbly table");

    StepSeconds(.5);
    Click("Dismiss");
    StepSeconds(1);
    EXPECT_FALSE(M::DM()->debugPopup->isOpen);
    EXPECT_EQ(DebugManager::warningLog.size(), 1);
}

// The overlay appears with the first mistake and names the running part, its line and the culprit
// in quotes. P restarts the level at its gameplay, and this reload takes the old mistakes off the
// screen.
TEST_F(DebugScreenTest, MistakesInAScriptShowUntilTheNextReload) {
    StartGame();
    PlayLevel("1_1");
    EXPECT_FALSE(IsShown("DebugScreen"));
    DebugManager::LogTimelineError("No such actor", "Ghost");
    EXPECT_TRUE(IsShown("DebugScreen"));
    EXPECT_EQ(TextAt("DebugText"), "\nGameplay LINE 2: No such actor \"Ghost\"");
    Strike(Key::P);
    EXPECT_FALSE(IsShown("DebugScreen"));
}

// T replaces the panel that D opened. Leaving the level closes the script's panel; it can be
// opened again on the map, but has nothing to play there, so its button is disabled.
TEST_F(DebugScreenTest, OnePanelShowsAtATimeAndTheScriptsGoesWithItsLevel) {
    StartGame();
    PlayLevel("1_1");
    Strike(Key::D);
    EXPECT_EQ(TextAt("Shown"), "GamePlay 1_1");
    Strike(Key::T);
    EXPECT_TRUE(IsShown("TimelinePanel"));
    EXPECT_FALSE(IsShown("CommonPanel"));

    Play(ContentType::MapMenu);
    EXPECT_FALSE(IsShown("TimelinePanel"));
    Strike(Key::T);
    EXPECT_FALSE(At<Button>("PlayPause").interactable);
}

// While a text field is being edited, D belongs to the text and must not close the panel. Three
// fingers are not typing and still work.
TEST_F(DebugScreenTest, KeysRestWhileTypingButThreeFingersActOnce) {
    StartGame();
    Strike(Key::D);
    At<TextInput>("TargetLevel").BeginEditing();
    Step();
    Strike(Key::D);
    EXPECT_TRUE(IsShown("CommonPanel"));

    ScriptedDevice::SetTouchCount(3);
    // The fingers stay down for four steps. Were each step to count as a new touch, the panel
    // would toggle four times and end up open again.
    Step(4);
    EXPECT_FALSE(IsShown("CommonPanel"));
}

TEST_F(DebugScreenTest, KeysSetTheSpeed) {
    StartGame();
    // Each step starts from the speed the last one left, so the order matters: F12 goes from 1 to
    // 2 and on to 4, F10 back to 2, F9 stops the clock, and F11 brings it from 0 to 1.
    const std::pair<Key, float> steps[] = {{Key::F12, 2}, {Key::F12, 4}, {Key::F10, 2}, {Key::F9, 0}, {Key::F11, 1}};
    for (const auto& [key, scale] : steps) {
        Strike(key);
        EXPECT_EQ(Time::Scale(), scale) << EnumName(key);
    }
}

// Both panels sit on one object and share a single button; every other control they could refer to
// is absent. Init() and a step must get by without them, and the one click must still reach the
// setting.
TEST_F(DebugScreenTest, PanelsWorkWithAnyOfTheirControlsMissing) {
    StartGame();
    PlayLevel("1_1");
    LoadScene(R"([{"name": "Bare", "TimelineDebugPanel": {"continueAfterRestartButton": "Lone"},
                   "CommonDebugPanel": {"checkIfFileExistsButton": "Lone"}, "children": [{"name": "Lone", "Button": {}}]}])");
    At<TimelineDebugPanel>("Bare").Init();
    At<TimelineDebugPanel>("Bare").Init();  // must not wire its buttons twice
    At<CommonDebugPanel>("Bare").Init();
    Step();
    Click("Lone");
    EXPECT_EQ(Store::GetInt("CONTINUE_AFTER_RESTART"), 1);
}

// With the scene at (1, -2) the frame is centred .4 lower, at (1, -2.4). It therefore reaches from
// -7.4 to 9.4 across and from -7.4 to 2.6 in height.
TEST_F(DebugScreenTest, TheCutsceneFrameIsAsWideAsTheNarrowestScreenAndAsHighAsTheWidest) {
    StartGame();
    M::CM()->scenePosition = {1, -2};
    Strike(Key::C);
    const Rect frame = At("AspectCommonFrame").WorldBounds();
    EXPECT_NEAR(frame.Width(), 16.8, .01);
    EXPECT_NEAR(frame.Height(), 10, .01);
    EXPECT_NEAR((frame.Center() - Vec2{1, -2.4f}).Length(), 0, .01);
}

TEST_F(DebugScreenTest, ANewButtonFitsItsCaptionAndCallsBack) {
    StartGame();
    int clicks = 0;
    Object* const row = DebugManager::NewHorizontalControllPanel("Extras", &At("Tools/Screen"));
    // The caption also serves as the object's name, which is how the click below finds the button.
    // Its width has to exceed that of the text, not just equal it.
    M::DM()->NewButton(
        "Ring the harbour bell three times", [&] { ++clicks; }, row, true);
    Click("Extras/Ring the harbour bell three times");
    EXPECT_EQ(clicks, 1);
    EXPECT_GT(row->Child(0)->Size().x, row->FindBelow<Text>()->PreferredWidth());
}

}  // namespace
