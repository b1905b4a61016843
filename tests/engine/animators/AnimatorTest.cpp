/*
 * Plays small JSON controllers on the object "Box" and compares states, written values and heard
 * words after a known stretch of time. A test hands its JSON to Give, which stores it as a
 * resource, loads it and sets it on the animator; triggers, flags and numbers then steer it while
 * Step, StepSeconds or Frame::Run move time on. Tracks write to Box and the objects below it, and
 * events reach the Puppet on "Stage" above it.
 */
#include "engine/animators/Animator.h"

#include "engine/animators/AnimatorController.h"
#include "engine/app/Frame.h"
#include "engine/base/Time.h"
#include "support/EngineTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Hears events, and has a field of each kind that clips key.
class Puppet : public Component {
public:
    static void Describe(Class<Puppet>& table) {
        table.Field<&Puppet::color>();
        table.Field<&Puppet::count>();
        table.Field<&Puppet::page>();
        // The word is kept before onHeard runs, because a test's callback may destroy the
        // animator, and the word must be in the list even then.
        table.Operation("Hear", [](Puppet& self, const std::string& word) {
            self.heard.push_back(word);
            if (self.onHeard) self.onHeard();
        });
    }

    Color color;
    int count = 0;
    Asset<TextAsset> page;
    std::vector<std::string> heard;
    std::function<void()> onHeard;
};
template class Registered<Puppet>;

class AnimatorTest : public EngineTest {
protected:
    // Box starts at scale 2, not 1, so a test can tell whether the scene's own value was put back.
    AnimatorTest() {
        LoadScene(R"([{"name": "Stage", "Puppet": {}, "children": [
            {"name": "Box", "position": [5, 7, 1], "scale": 2, "Animator": {}, "children": [
                {"name": "Lid", "children": [{"name": "Star", "Puppet": {"color": "#ff0000"}}]}]}]}])");
    }

    Animator& Give(std::string_view controller) {
        const std::string name = Concat("Test", ++files);
        WriteContent(Concat("resources/", name, ".controller.json"), controller);
        auto& animator = At<Animator>("Box");
        animator.SetController(Resources::Load<AnimatorController>(name));
        return animator;
    }

    static Puppet& Stage() { return At<Puppet>("Stage"); }

    static constexpr std::string_view POPUP = R"({
        "triggers": ["In", "Out"],
        "states": {
            "Closed":  {"tracks": {"Star:active": false}, "on": {"In": "Opening"}},
            "Opening": {"tracks": {"scale": [[0, 0], [0.3, 1, "OutBack"]]}, "events": [[0.3, "Hear", "opened"]],
                        "on": {"end": "Open"}},
            "Open":    {"on": {"Out": "Closing"}},
            "Closing": {"events": [[0.1, "Hear", "a"], [0.1, "Hear", "b"], [0.2, "Hear", "late"]]}}})";

    int files = 0;
};

TEST_F(AnimatorTest, ATriggerActsInItsFrameAndTheClipEndsOnItsExactKey) {
    Animator& animator = Give(POPUP);
    animator.SetTrigger("In");
    animator.SetTrigger("Unknown");
    Step();
    EXPECT_LT(At("Box").Scale().x, .3);
    EXPECT_FALSE(At("Star").IsActiveSelf()) << "the default state is shown even when it is left at once";

    // A step is a sixtieth of a second: 17 steps make 0.283 s, and the 18th reaches 0.3 s, the
    // time of the last key and of the event.
    Step(16);
    EXPECT_THAT(Stage().heard, IsEmpty());
    Step();
    EXPECT_EQ(At("Box").Scale(), (Vec2{1, 1}));
    EXPECT_EQ(animator.StateName(), "Open");
    StepSeconds(1);
    EXPECT_THAT(Stage().heard, ElementsAre("opened"));
}

TEST_F(AnimatorTest, ATriggerWaitsForItsTransitionAlsoWhileDisabled) {
    Animator& animator = Give(POPUP);
    animator.SetEnabled(false);
    // No transition of "Closed" takes Out, so it stays set until "Open" uses it. Then 0.3 s of
    // "Opening" and 0.2 s up to "late" fit into the last second.
    animator.SetTrigger("Out");
    animator.SetTrigger("In");
    StepSeconds(1);
    EXPECT_EQ(animator.StateName(), "Closed");
    animator.SetEnabled(true);
    StepSeconds(1);
    EXPECT_THAT(Stage().heard, ElementsAre("opened", "a", "b", "late"));
}

TEST_F(AnimatorTest, RebindingAndDeactivatingForgetTriggersAndPutValuesBack) {
    const std::function<void()> ways[] = {
        [] { At<Animator>("Box").Rebind(); },
        [] { At("Stage").SetActive(false), At("Stage").SetActive(true); },
    };
    Animator& animator = Give(POPUP);
    for (const auto& reset : ways) {
        animator.SetTrigger("In");
        Step(5);
        // "Opening" has no use for this second In. Were it still set after the reset, "Closed"
        // would take it and "opened" would be heard within the second.
        animator.SetTrigger("In");
        reset();
        EXPECT_EQ(At("Box").Scale(), (Vec2{2, 2}));
        EXPECT_TRUE(At("Star").IsActiveSelf());
        StepSeconds(1);
        EXPECT_EQ(animator.StateName(), "Closed");
        EXPECT_THAT(Stage().heard, IsEmpty());
    }
}

TEST_F(AnimatorTest, EventsOfOneMomentAllArriveAndARebindDropsLaterOnes) {
    Give(POPUP).Play("Closing");
    // One frame of 0.3 s passes both 0.1 s and 0.2 s. The first event takes the controller away
    // while events are being sent; "b" belongs to the same moment and still arrives, "late" does
    // not.
    Stage().onHeard = [] {
        At<Animator>("Box").SetEnabled(false);
        At<Animator>("Box").SetController(nullptr);
        Resources::ReleaseUnused();
    };
    Frame::Run(.3);
    EXPECT_THAT(Stage().heard, ElementsAre("a", "b"));
}

TEST_F(AnimatorTest, AnEventMayDestroyTheAnimator) {
    Give(POPUP).Play("Closing");
    Stage().onHeard = [] { At("Box").Destroy(); };
    StepSeconds(1);
    EXPECT_THAT(Stage().heard, ElementsAre("a"));
}

TEST_F(AnimatorTest, AClipMayEndByHidingItsOwnObject) {
    Give(
        R"({"states": {"Go": {"tracks": {"active": [[0.2, false]], "scale": 9}, "events": [[0.2, "Hear", "gone"]]}}})");
    // At 0.2 s the clip hides Box, which puts the scale back from 9 to 2. The hiding itself stays,
    // and the event of that moment is still sent.
    StepSeconds(1);
    EXPECT_FALSE(At("Box").IsActiveSelf());
    EXPECT_EQ(At("Box").Scale(), (Vec2{2, 2}));
    EXPECT_THAT(Stage().heard, ElementsAre("gone"));
}

TEST_F(AnimatorTest, EveryRoundOfALoopSendsItsEventsHoweverLongTheFrame) {
    Give(R"({"states": {"Spin": {"loop": true, "events": [[0.1, "Hear", "end"], [0, "Hear", "start"]]}}})");
    // A round lasts 0.1 s, by its latest event, so 0.25 s holds start at 0, end and start at 0.1,
    // end and start at 0.2. The order in the file does not count.
    Frame::Run(.25);
    EXPECT_THAT(Stage().heard, ElementsAre("start", "end", "start", "end", "start"));
}

TEST_F(AnimatorTest, ConditionsCompareAndCombine) {
    Animator& animator = Give(R"({"flags": {"dry": true}, "integers": {"stage": 0}, "states": {
        "Seed": {"on": {"stage >= 2 & !dry": "Sprout"}},
        "Sprout": {"length": 1, "on": {"end & stage == 3": "Tree"}},
        "Tree": {}}})");
    EXPECT_TRUE(animator.HasParameter("dry", ParameterKind::Flag));
    EXPECT_FALSE(animator.HasParameter("dry", ParameterKind::Trigger));
    animator.SetInteger("stage", 2);
    Step(2);
    EXPECT_EQ(animator.StateName(), "Seed");
    animator.SetFlag("dry", false);
    // "Sprout" is over after 1 s but stage is 2, so it stays. The end keeps counting as reached,
    // which is why one step is enough once stage is 3.
    StepSeconds(2);
    EXPECT_EQ(animator.StateName(), "Sprout");
    animator.SetInteger("stage", 3);
    Step();
    EXPECT_EQ(animator.StateName(), "Tree");
}

TEST_F(AnimatorTest, LayersGoTheirOwnWaysFromAnyState) {
    Animator& animator = Give(R"({"triggers": ["ping", "stray"], "flags": {"hot": false}, "layers": [
        {"fromOthers": {"hot": "Hot"}, "states": {"Cold": {}, "Hot": {"events": [[0, "Hear", "hot"]]}}},
        {"fromAll": {"ping": "Ping"},
         "states": {"Still": {"on": {"stray": null}}, "Ping": {"events": [[0, "Hear", "ping"]], "on": {"stray": "Still"}}}}]})");
    // A null target uses the trigger up without leaving "Still". If stray were left waiting,
    // "Ping" would later go back to "Still".
    animator.SetTrigger("stray");
    Step();
    animator.SetFlag("hot", true);
    // fromAll enters "Ping" again from "Ping" itself, hence two pings, while fromOthers does not
    // restart "Hot" although its flag stays on.
    for (int i = 0; i < 2; ++i) {
        animator.SetTrigger("ping");
        Step(3);
    }
    EXPECT_THAT(Stage().heard, ElementsAre("hot", "ping", "ping"));
    EXPECT_EQ(animator.StateName(1), "Ping");
}

TEST_F(AnimatorTest, SpeedsMultiplyAndRealTimeIgnoresThePause) {
    Animator& animator = Give(R"({"numbers": {"pace": 0},
        "states": {"Run": {"speed": 2, "speedBy": "pace", "tracks": {"position.x": [[0, 0], [100, 100]]}}}})");
    // The track moves x by 1 for each second of clip time. With pace 0 the first second adds
    // nothing, then 2 * 3 * 5 adds 30, the pause adds nothing, and real time adds 30 more.
    StepSeconds(1);
    animator.SetNumber("pace", 3);
    animator.speed = 5;
    StepSeconds(1);
    Time::SetScale(0);
    StepSeconds(1);
    EXPECT_NEAR(At("Box").Position().x, 30, 1e-3);
    animator.realTime = true;
    StepSeconds(1);
    EXPECT_NEAR(At("Box").Position().x, 60, 1e-3);
}

TEST_F(AnimatorTest, RelativeTracksStartFromTheObjectAndWriteOnlyTheirAxes) {
    Animator& animator = Give(R"({"states": {"Bob": {"loop": true, "tracks": {
        "+position.y": [[0, 0], [1, 4], [2, 0]], "*scale": [[0, 1], [1, [2, 3]], [2, 1]]}}}})");
    // 2.5 s in a round of 2 s means 0.5 s, and 30 steps lead to the peak at 1 s. There y is 10 + 4
    // and the scale 2 * (2, 3) = (4, 6); x and z keep what was set in between.
    animator.startAt = 2.5f;
    At("Box").SetPosition({5, 10, 1});
    Step();
    At("Box").SetPosition({-1, 0, 3});
    Step(29);
    EXPECT_NEAR((At("Box").Position() - Vec3(-1, 14, 3)).Length(), 0, 1e-4);
    EXPECT_NEAR((At("Box").Scale() - Vec2{4, 6}).Length(), 0, 1e-4);
    animator.Rebind();
    EXPECT_EQ(At("Box").Position(), Vec3(-1, 10, 3));
}

TEST_F(AnimatorTest, KeysFieldsOfComponentsAndLetsGoOfThemAtTheEnd) {
    WriteContent("resources/One.txt", "one");
    WriteContent("resources/Two.txt", "two");
    Give(R"({"states": {"Show": {"tracks": {
        "Lid/Star:Puppet.color.a": [[0, 0], [1, 1]], "Star:Puppet.count": [[0, 0], [1, 7]],
        "Star:Puppet.page": [[0, "One"], [0.6, "Two"]], "Star:Puppet.enabled": [[0.6, false]]}}}})");
    auto& star = At<Puppet>("Star");
    // Count is 7 * 0.25 = 1.75, rounded to 2. The page cannot be blended and holds "One" until 0.6
    // s, and enabled is left alone before its first key.
    StepSeconds(.25);
    EXPECT_NEAR(star.color.a, .25, 1e-4);
    EXPECT_EQ(star.count, 2);
    EXPECT_EQ(star.page->text, "one");
    EXPECT_TRUE(star.IsEnabled());
    StepSeconds(1);
    EXPECT_EQ(star.color, Color::Hex(0xff0000));
    EXPECT_EQ(star.page->text, "two");
    EXPECT_FALSE(star.IsEnabled());

    star.count = 99;
    Step();
    EXPECT_EQ(star.count, 99);
}

TEST_F(AnimatorTest, OutlivesWhatItAnimatesAndARingOfEmptyStates) {
    Animator& animator =
        Give(R"({"states": {"A": {"tracks": {"Star:rotation": 90}, "on": {"end": "B"}}, "B": {"on": {"end": "A"}}}})");
    // Neither state has any length, so each ends as soon as it begins; the step must still return,
    // with the rotation from "A" in place.
    Step();
    EXPECT_EQ(At("Star").Rotation(), 90);
    At("Lid").Destroy();
    Step(2);
    animator.Rebind();
}

TEST_F(AnimatorTest, MistakesAreToldWithFileAndLineAndTheRestPlays) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("lop": true)", "did you mean \"loop\""},
        {R"("on": {"og": "Fine"})", "no parameter \"og\""},
        {R"("on": {"go": "Fin"})", "did you mean \"Fine\""},
        {R"("on": {"go => 1": "Fine"})", "no condition"},
        {R"("tracks": {"scal": 1})", "did you mean \"scale\""},
        {R"("tracks": {"Pupet.color": 1})", "no class"},
        {R"("tracks": {"scale": [[1, 0], [0, 1]]})", "in order of time"},
        {R"("tracks": {"scale": [[0, 0], [1, true]]})", "one kind"},
        {R"("tracks": {"scale": [[0, 0, "Wobble"]]})", "\"OutBack\""},
        {R"("tracks": {"scale.z": 1})", "wrong kind"},
        {R"("tracks": {"active": 1})", "wrong kind"},
        {R"("tracks": {"Moon:scale": 1})", "no such object"},
        {R"("tracks": {"Lid:Puppet.count": 1})", "no such component"},
        {R"("tracks": {"Star:Puppet.page": "Nowhere"})", "missing asset"},
        {R"("events": [[0, "Shout"]])", "\"Shout\""},
        {R"("events": [["Hear"]])", "expected [seconds"},
    };
    for (const auto& [mistake, message] : cases) {
        Give(Concat(R"({"triggers": ["go"], "states": {"Fine": {"tracks": {"rotation": 30}}, "Faulty": {)", "\n",
                    mistake, "}}}"))
            .Verify();
        Step();
        EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(HasSubstr(".controller.json:2: "), HasSubstr(message)))) << mistake;
        EXPECT_EQ(At("Box").Rotation(), 30) << mistake;
    }
}
