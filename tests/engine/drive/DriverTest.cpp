/*
 * Runs short scripts through a Driver against the scene "desk" and checks what the game received,
 * what the script printed and which errors it left. Each Drive call makes a new Driver but the
 * scene stays as it was, so later scripts in a test build on earlier ones. Script positions count
 * down from the top, whereas the mouse position counts up from the bottom.
 */
#include "engine/drive/Driver.h"

#include <fstream>
#include <sstream>

#include "engine/base/Time.h"
#include "engine/files/Files.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/resources/Content.h"
#include "engine/widgets/controls/Slider.h"
#include "support/EngineTest.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// Notes what the devices do.
struct Witness : Component {
    void OnFrame() override {
        if (Input::Mouse().wentDown) presses.push_back(Input::MousePosition());
        // Summed over the frames, this gives the seconds held times the axis, whatever the frame
        // rate.
        walked += Input::Axis(2, "Move Horizontal") * Time::Delta();
        wheel += Input::Wheel().y;
    }
    void OnFocusChanged(bool focused) override { focusChanges.push_back(focused); }

    std::vector<Vec2> presses;
    std::vector<bool> focusChanges;
    float walked = 0, wheel = 0;
};

class DriverTest : public EngineTest {
protected:
    DriverTest() {
        // The scene comes from the test content, so this has to be mounted before it is loaded.
        Content::Mount(Content::Home() / "../tests/drive/engine/content");
        Scenes::LoadNow("desk");
    }
    ~DriverTest() override { Screen::Close(); }

    bool Drive(const std::string& lines) {
        std::istringstream script(lines);
        // Cleared for each script, so a test sees the output of its last one.
        output.str("");
        return Driver(output, folder.path, [] { return true; }).Run(script, "test.drive");
    }

    std::ostringstream output;
};

TEST_F(DriverTest, ItsHandsReachTheGame) {
    const Witness& witness = *At("Camera").Add<Witness>();
    // Indents, comments, blank lines and a carriage return must not disturb the script. The second
    // "focus off" changes nothing and may not be reported.
    ASSERT_TRUE(
        Drive("tap 10 20\n  tap Edge # a collider\r\n\n"
              "hold 2 \"Move Horizontal\" 1\nhold 2 \"-Move Horizontal\" 0.25\n"
              "wheel -3\nfocus off\nfocus off\nfocus on\ndrag Tide 765 485 0.2"));
    // Pixel 10 20 is hit in its middle: 10.5 across and 720 - 20.5 = 699.5 up. The other two
    // presses are the tap on Edge and the start of the drag.
    EXPECT_THAT(witness.presses, ElementsAre(Vec2{10.5f, 699.5f}, testing::_, testing::_));
    EXPECT_LT((witness.presses[1] - Vec2{390, 172.5f}).Length(), .1f);
    // One second forwards less a quarter of a second backwards.
    EXPECT_NEAR(witness.walked, .75f, .001f);
    EXPECT_EQ(witness.wheel, -3);
    EXPECT_THAT(witness.focusChanges, ElementsAre(false, true));
    EXPECT_NEAR(At<Slider>("Tide").GetValue(), .75f, .01f);
}

TEST_F(DriverTest, ATapOnALabelGoesToItsButtonButNotThroughACover) {
    // The tap brings up the note, which then covers Guest and Cake but not the button; the second
    // tap on the label takes it away again.
    EXPECT_TRUE(Drive("tap \"Ring Bell/Label\"\nuntil Note 0"));
    for (const char* name : {"Guest", "Cake"}) {
        EXPECT_FALSE(Drive(Concat("tap ", name)));
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(Concat(name, " is covered by Desk/Note"))));
    }
    EXPECT_TRUE(Drive("tap Label\ngone Note 0"));
}

TEST_F(DriverTest, WhatIsSeenOnlyInAPictureIsTappedThere) {
    const Witness& witness = *At("Camera").Add<Witness>();
    ASSERT_TRUE(Drive("tap Ship\ntree Ship\ntap \"Ring Bell\""));
    // The tree gives the top left corner: the middle is at 602 + 8 = 610 from the top, which is
    // 720 - 610 = 110 from the bottom.
    EXPECT_LT((witness.presses.front() - Vec2{171.25f, 110}).Length(), .1f);
    EXPECT_EQ(output.str(), "Ship  163 602 16x16\n");
    EXPECT_FALSE(Drive("tap Ship"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Ship is covered by Desk/Note")));
}

TEST_F(DriverTest, TheTreeHoldsWhatIsOnScreenInThePixelsOfAShot) {
    ASSERT_TRUE(Drive("size 1024 576\ntree \"Ring Bell\""));
    EXPECT_EQ(output.str(), "Ring Bell  392 98 240x80\n  Label  392 98 240x80  \"Ring #1\"\n");
    ASSERT_TRUE(Drive("tree"));
    EXPECT_THAT(output.str(), AllOf(HasSubstr("Table  "), HasSubstr("\n  Edge  287 413 50x50\n"),
                                    Not(HasSubstr("Boat")), Not(HasSubstr("Note"))));
}

TEST_F(DriverTest, AShotShowsWhatWasLoadedBeforeAnythingWasDrawn) {
    ASSERT_TRUE(Drive("size 1024 576\nwait 1\nshot deep/desk"));
    const auto shot = Bitmap::Decode(Files::Read(folder.path / "deep/desk.png").value());
    ASSERT_EQ(shot->width, 1024);
    // At this size the button's corner is at 392 98, as the tree test shows, so this pixel lies
    // just inside it.
    EXPECT_EQ(shot->At(400, 105), (Pixel{0xf2, 0xc1, 0x4e, 255}));
    EXPECT_NE(shot->At(212, 438), shot->At(5, 5));  // the cake
}

TEST_F(DriverTest, WaitingInVainEndsTheRunAndShowsWhatIsThereInstead) {
    const int64_t before = Time::FrameNumber();
    EXPECT_FALSE(Drive("# first\nuntil Note 2\ntap \"Ring Bell\""));
    // Two seconds at 60 frames each.
    EXPECT_NEAR(Time::FrameNumber() - before, 120, 1);
    // The comment counts as a line of the script, so the failing one is the second.
    EXPECT_THAT(TakeErrors(), ElementsAre("test.drive:2: until Note 2: it is not on screen after 2 s"));
    EXPECT_THAT(output.str(), HasSubstr("\"Ring #1\""));
    // Tapping the button would have brought up the note, so the script's third line was not run.
    EXPECT_FALSE(At("Note").IsActiveSelf());
}

TEST_F(DriverTest, EveryLineThatFailsSaysWhy) {
    // A wait of 0 fails at once, which keeps these cases quick. Pixels count from 0, so 1280 is
    // already outside a screen 1280 wide.
    const std::pair<const char*, const char*> cases[] = {
        {"tapp Guest", "did you mean \"tap\""},
        {"tap Guets", "did you mean \"Guest\""},
        {"tap Boat", "not on screen"},
        {"tap 1280 10", "ends at 1279 719"},
        {"tap Guest Book", "one word too many"},
        {"see Ring twice", "goes in quotes"},
        {"see \"Ring", "not closed"},
        {"see \"Ring #2\" 0", "no text on screen"},
        {"gone Guest 0", "still on screen"},
        {"wait", "missing [wait S]"},
        {"wait -1", "nobody can wait"},
        {"size 0 100", "no whole number from 16"},
        {"key Escap", "did you mean \"Escape\""},
        {"hold 4 Escape 1", "from 0 to 3"},
        {"hold 0 Jump 1", "no action \"Jump\""},
        {"focus maybe", "neither on nor off"},
        {"quit\nwait 1", "test.drive:2: wait 1: the game has quit"},
    };
    for (const auto& [lines, reason] : cases) {
        EXPECT_FALSE(Drive(lines)) << lines;
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(reason))) << lines;
    }
}

TEST_F(DriverTest, ASourceThatNeverEndsALineIsNoScript) {
    // Endless zero bytes without a line break: the driver has to give up on a line that grows too
    // long instead of reading on until memory runs out.
    std::ifstream zeros("/dev/zero");
    EXPECT_FALSE(Driver(output, folder.path, [] { return true; }).Run(zeros, "zeros"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("zeros:1: ")));
}

}  // namespace
