/*
 * Works the viewer of skeleton animations as a user would, by keys, clicks and held buttons. V
 * opens and closes it, and while it is open the game is paused and other debug keys do nothing.
 * Populate adds a row of slots for an actor, and the rows are kept in Store as two parallel lists,
 * read back on opening.
 */
#include "core/debug/AnimationViewer.h"

#include "core/debug/AnimationViewerList.h"
#include "core/debug/AnimationViewerSlot.h"
#include "core/debug/DebugTest.h"
#include "engine/device/Device.h"
#include "engine/files/Store.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/TextInput.h"
#include "input/InputManager.h"

using testing::ElementsAre;

namespace {

class AnimationViewerTest : public DebugTest {
protected:
    AnimationViewer& Open() {
        StartGame();
        Strike(Key::V);
        return *M::DM()->animationViewer;
    }

    // The two lists are joined by a space, so a lone space means that both are empty.
    static std::string Stored() {
        return Concat(Store::GetText("VIEWER_ACTORS"), ' ', Store::GetText("VIEWER_SKELETONS"));
    }

    void Hold(std::string_view button, double seconds) {
        ScriptedDevice::MoveMouse(Canvas::ScreenRect(At(button)).Center());
        ScriptedDevice::PressMouse();
        StepSeconds(seconds);
        ScriptedDevice::ReleaseMouse();
        Step(4);
    }
};

TEST_F(AnimationViewerTest, ItsFiguresMoveWhileTheGameAndTheOtherKeysRest) {
    AnimationViewer& viewer = Open();
    viewer.Populate("Mara_2", 1);
    const Ref<Skeleton> walker = At("Slots/walk").FindBelow<Skeleton>();
    EXPECT_EQ(walker->GetRig(), Resources::Load<Rig>("Rigs/MaraE"));
    const double before = walker->Current()->time;
    Strike(Key::T);
    EXPECT_GT(walker->Current()->time, before);
    EXPECT_TRUE(M::MM()->IsPaused());
    EXPECT_FALSE(IsShown("TimelinePanel"));

    Click("Slots/walk/Copy");
    EXPECT_EQ(Device::Clipboard(), "walk");

    Strike(Key::V);
    EXPECT_FALSE(M::MM()->IsPaused());
    EXPECT_NE(M::IN()->CurrentView(), &viewer);
}

TEST_F(AnimationViewerTest, StoredRowsComeBackButForTheBrokenOnes) {
    // Entries are paired by position. Mara with 1 and Odo with 9 survive; the others have no name,
    // no number, no known actor or, like Skipper, no partner. Opening also writes the cleaned
    // lists back.
    Store::SetText("VIEWER_ACTORS", "Mara@@Pia@Nobody@Odo@Skipper@");
    Store::SetText("VIEWER_SKELETONS", "1@0@east@0@9@");
    const AnimationViewer& viewer = Open();
    EXPECT_EQ(viewer.horizontalLists.size(), 2);
    EXPECT_EQ(Stored(), "Mara@Odo@ 1@9@");

    Click("MaraE/CloseRow");
    EXPECT_EQ(Stored(), "Odo@ 9@");
    Click("ClearRows");
    EXPECT_EQ(Stored(), " ");
    EXPECT_TRUE(viewer.horizontalListParent->Children().empty());
}

TEST_F(AnimationViewerTest, TheFilterIgnoresCaseAndHoldsForNewRows) {
    AnimationViewer& viewer = Open();
    viewer.Populate("Mara", 1);
    // Set between the two rows, so it has to act on the slots already there and on those still to
    // come.
    viewer.animationFilter->SetText("AVE");
    viewer.Populate("Skipper", 0);

    std::vector<std::string> shown;
    for (const auto* slot : viewer.object->FindAllBelow<AnimationViewerSlot>()) shown.push_back(slot->object->name);
    EXPECT_THAT(shown, ElementsAre("wave", "wave"));
}

TEST_F(AnimationViewerTest, AClickTurnsAPageAndHoldingScrollsUntilReleased) {
    AnimationViewer& viewer = Open();
    viewer.Populate("Mara", 1);
    AnimationViewerList& row = *viewer.horizontalLists[0];
    // Makes the row far wider than a page, so that no end of the content stops the scrolling.
    for (AnimationViewerSlot* slot : row.slots) slot->object->SetWidth(2000);
    row.scrollVelocity = 100;
    Step();
    const auto moved = [&] { return -row.contentTransform->AnchoredPosition().x; };
    const float page = row.contentTransform->Parent()->Size().x;

    Hold("MaraE/Forward", .1);
    EXPECT_NEAR(moved(), page, 1);
    Hold("MaraE/Rewind", 1.25);
    StepSeconds(1);
    // Held for 1.25 seconds at 100 a second, the row goes back only about 100: the first quarter
    // of a second still counts as a click. The extra second shows that nothing moves after the
    // release.
    EXPECT_NEAR(moved(), page - 100, 10);
}

}  // namespace
