/*
 * Plays presses, drags and hovering to a button inside a scroll view and checks which handlers are
 * called, in which order, and what the button shows. The fixture builds List, Key and Face inside
 * each other and adds a Witness to Key, which writes down its calls until Take empties the record.
 * Input comes from the scripted mouse or from a component set as the pointer's source. Looks
 * change over several frames, hence the steps before a tint or position is compared.
 */
#include "engine/widgets/pointer/Pointer.h"

#include "engine/base/Time.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/pointer/Selection.h"
#include "support/WidgetTest.h"

namespace {

// Notes its handlers' calls; like the game's buttons, it replaces the select handler.
struct Witness : Button {
    void OnPointerEnter(const PointerEvent& event) override { Note("enter"), Button::OnPointerEnter(event); }
    void OnPointerExit(const PointerEvent& event) override { Note("exit"), Button::OnPointerExit(event); }
    void OnPointerDown(const PointerEvent& event) override { Note("down"), Button::OnPointerDown(event); }
    void OnPointerUp(const PointerEvent& event) override { Note("up"), Button::OnPointerUp(event); }
    void OnClick(const PointerEvent& event) override {
        Note(Concat("click", event.clickCount)), Button::OnClick(event);
    }
    // Button's own handler is left out on purpose here, unlike in the pointer handlers above,
    // which pass the call on.
    void OnSelect() override { Note("select"); }
    void OnDeselect() override { Note("deselect"); }

    void Note(std::string call) { calls.push_back(std::move(call)); }
    // The exchange empties the record, so each Take tells only what came since the last one.
    std::string Take() { return Join(std::exchange(calls, {}), " "); }

    std::vector<std::string> calls;
};

// Throws from the one method that failing names and otherwise answers harmlessly: it takes the
// pointer everywhere, does not drag at once and holds nothing.
struct Faulty : Widget, DragHandler, PointerSource {
    void Arrange(int) override { Fail("Arrange"); }
    void Refresh(const Surroundings&) override { Fail("Refresh"); }
    bool TakesPointerAt(Vec2) const override { return !Fail("TakesPointerAt"); }
    bool DragsAtOnce() const override { return Fail("DragsAtOnce"); }
    PointerState ReadPointer() override { return {.held = Fail("ReadPointer")}; }

    // The message is the bare name of the method, which the test looks for behind the widget's
    // path in the log.
    bool Fail(std::string_view call) const { return call == failing ? throw std::runtime_error(failing) : false; }

    std::string failing;
};

// Behaves like a touch screen: without hovering, its position counts only while it is held.
struct Finger : Component, PointerSource {
    PointerState ReadPointer() override { return state; }

    PointerState state{.hovers = false};
};

class PointerTest : public WidgetTest {
protected:
    PointerTest() {
        Show(R"({"name": "List", "size": 600, "FadeGroup": {}, "ScrollView": {"enabled": false}, "children": [
                  {"size": [600, 2000], "children": [
                    {"name": "Key", "size": 200, "children": [{"name": "Face", "size": 200, "Image": {}}]}]}]})");
        key = At("Key").Add<Witness>();
    }

    static constexpr Vec2 ON{1024, 576}, OFF{1024, 800};
    Witness* key;
};

TEST_F(PointerTest, AClickBubblesFromTheFaceAndNeedsTheReleaseOverTheSameHandler) {
    // A reference, because the counter goes on counting after this line.
    const int& clicks = Count(key->onClick);
    Tap(ON);
    Tap(ON);
    EXPECT_EQ(key->Take(), "enter down up click1 down up click2");
    PressAt(ON);
    MoveTo(OFF);
    Release();
    // The release is still told to the button that was pressed, after the exit, but brings no
    // click.
    EXPECT_EQ(key->Take(), "down exit up");
    EXPECT_EQ(clicks, 2);
    EXPECT_FALSE(Pointer::IsOverInterface());
}

TEST_F(PointerTest, ADragTakesThePressAwayButATremblingHandDoesNot) {
    At<ScrollView>("List").SetEnabled(true);
    PressAt(ON);
    // A way of 8 stays a click, the 60 below become a drag.
    MoveTo(ON + Vec2{0, 8});
    Release();
    EXPECT_EQ(key->Take(), "enter down up click1");
    PressAt(ON);
    MoveTo(ON + Vec2{0, 60}, 3);
    // The up comes when the drag begins and not with the release, which then has nothing left to
    // tell.
    EXPECT_EQ(key->Take(), "down up");
    Release();
    EXPECT_EQ(key->Take(), "");
}

TEST_F(PointerTest, AFingerLeavesNoHoverAndAGoneSourceGivesWayToTheMouse) {
    auto* const finger = At("Camera").Add<Finger>();
    Pointer::SetSource(finger);
    finger->state.position = ON;
    for (const bool held : {false, true, false, false}) {
        finger->state.held = held;
        Step();
    }
    EXPECT_EQ(key->Take(), "enter down up click1 exit");
    // The source is destroyed without being unset; the next move must already come from the mouse.
    finger->Destroy();
    MoveTo(ON);
    EXPECT_EQ(key->Take(), "enter");
}

TEST_F(PointerTest, AListenerMayDestroyItsButtonAndTheClickStillCountsAsTheInterfaces) {
    key->onClick.Subscribe(key, [] { At("List").Destroy(); });
    Tap(ON);
    // The button is gone, but the click was spent on the interface, so the answer holds until the
    // next frame.
    EXPECT_TRUE(Pointer::IsOverInterface());
    Step();
    EXPECT_FALSE(Pointer::IsOverInterface());
}

TEST_F(PointerTest, ALockedGroupGreysItsButtonAndSwallowsTheClickButCodeCanPress) {
    const int& clicks = Count(key->onClick);
    // The tint must fade even while the game's time stands still.
    Time::SetScale(0);
    At<FadeGroup>("List").interactable = false;
    Tap(ON);
    Step(10);
    EXPECT_EQ(At<Graphic>("Face").tint, key->colors.disabled);
    EXPECT_EQ(clicks, 0);
    key->Press();
    EXPECT_EQ(clicks, 1);
}

TEST_F(PointerTest, AReplacedSelectHandlerBringsNoTintAndAPressOutsideDeselects) {
    // Had Button's own select handler run, the face would have turned clear instead of staying
    // white.
    key->colors.selected = Color::CLEAR;
    key->Select();
    // Selecting what is selected already must not call the handler again.
    key->Select();
    Step(10);
    EXPECT_EQ(At<Graphic>("Face").tint, Color::WHITE);
    Tap(OFF);
    EXPECT_EQ(key->Take(), "select deselect");
    EXPECT_EQ(Selection::Current(), nullptr);
}

TEST_F(PointerTest, TheFaceSinksAndIsBackAtRestWhenTheButtonIsHiddenMidPress) {
    key->face = &At("Face");
    PressAt(ON);
    Step(10);
    EXPECT_THAT(At("Face").AnchoredPosition(), IsNear(Vec2{0, -4}));
    EXPECT_GT(At("Face").Scale().x, 1);
    At("Key").SetActive(false);
    // No step lies in between: hiding the button has to put the face back at once and exactly, not
    // by a glide.
    EXPECT_EQ(At("Face").AnchoredPosition(), Vec2{});
    EXPECT_EQ(At("Face").Scale(), (Vec2{1, 1}));
    Release();
    EXPECT_EQ(key->Take(), "enter down exit up");
}

TEST_F(PointerTest, AWidgetThatThrowsIsLoggedAndTheFrameGoesOn) {
    auto* const faulty = At("Face").Add<Faulty>();
    for (const char* call : {"Arrange", "Refresh", "TakesPointerAt", "DragsAtOnce", "ReadPointer"}) {
        faulty->failing = call;
        // This case has to come last, since the faulty widget stays the source and the mouse is no
        // longer read.
        if (faulty->failing == "ReadPointer") Pointer::SetSource(faulty);
        EXPECT_NO_THROW(Tap(ON)) << call;
        EXPECT_THAT(TakeErrors(), testing::Contains(Concat(faulty->Path(), ": ", call)));
    }
}

TEST_F(PointerTest, AButtonThatIsHiddenAndShownUnderThePointerStillShowsAPress) {
    key->face = &At("Face");
    MoveTo(ON);
    key->object->SetActive(false);
    key->object->SetActive(true);
    PressAt(ON);
    Step(10);
    EXPECT_EQ(key->face->AnchoredPosition().y, -key->sink);
}

TEST_F(PointerTest, ADragNeverBeginsOnceThePointerIsSwitchedOff) {
    struct Latch : Component, PressHandler {
        // The drag takes the press away first, which calls this handler and switches the pointer
        // off just before the drag would begin.
        void OnPointerUp(const PointerEvent&) override { Pointer::SetEnabled(false); }
    };
    At("Face").Add<Latch>();
    auto& list = At<ScrollView>("List");
    list.SetEnabled(true);
    PressAt(ON);
    MoveTo(OFF, 5);
    Release();
    StepSeconds(3);
    // A drag begun after that would never be told its end, and the list would stay in motion.
    EXPECT_FALSE(list.IsMoving());
}

}  // namespace
