/*
 * Runs one frame with the time scale at zero and checks the order in which its steps reach a
 * single component. Timekeeper writes down the callbacks it gets, and the test adds routines, a
 * tween, an animator event and a collider notice that write into the same list.
 */
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/queries/Collider.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/pointer/PointerEvent.h"
#include "support/WidgetTest.h"

namespace {

// Hears of every step of a frame.
struct Timekeeper : Widget, PressHandler {
    void Note(const std::string& step) { steps.push_back(step); }

    void OnPointerDown(const PointerEvent&) override { Note("pointer"); }
    void OnFirstFrame() override { Note("first frame"); }
    void OnFrame() override { Note("frame"); }
    void OnAfterFrame() override { Note("after frame"); }
    void Refresh(const Surroundings&) override { Note("layout"); }
    bool TakesPointerAt(Vec2) const override { return true; }

    // The text is taken by value because the coroutine reads it after the wait, when a caller's
    // temporary is gone.
    Routine NoteAfter(Wait wait, std::string step) {
        co_await wait;
        Note(step);
    }

    std::vector<std::string> steps;

    static void Describe(Class<Timekeeper>& table) { table.Operation("Note", &Timekeeper::Note); }
};

using FrameTest = WidgetTest;

TEST_F(FrameTest, ItsStepsKeepTheirOrderAlsoAtTimeScaleZero) {
    // The event stands at 0 s, so it is sent even though the clip does not advance.
    WriteContent("resources/Tick.controller.json",
                 R"({"triggers": ["Go"], "states": {"Idle": {"on": {"Go": "Tick"}},
                                                    "Tick": {"events": [[0, "Note", "animator"]]}}})");
    Show(
        R"({"name": "Clock", "Animator": {"controller": "Tick"}, "BoxCollider": {}}, {"name": "Hand", "BoxCollider": {}})");
    Time::SetScale(0);

    auto* const keeper = At("Clock").Add<Timekeeper>();
    // The wait for the end of the frame is registered first and heard last, so the order comes
    // from the frame, not from registration.
    keeper->StartRoutine(keeper->NoteAfter(EndOfFrame(), "end of frame"));
    At<Collider>("Clock").entered.Subscribe(keeper, [=] { keeper->Note("notice"); });
    At<Animator>("Clock").SetTrigger("Go");
    Tweens::Value(keeper->object, 0, 1, [=](float) { keeper->Note("tween"); });
    keeper->StartRoutine(keeper->NoteAfter(NextFrame(), "routine"));
    ScriptedDevice::PressMouse();
    Step();

    EXPECT_THAT(keeper->steps, testing::ElementsAre("pointer", "first frame", "frame", "routine", "tween", "animator",
                                                    "notice", "after frame", "layout", "end of frame"));
}

}  // namespace
