/*
 * Loads small scenes from JSON, lets them run for some frames or seconds and checks what the
 * components made of their objects. Time is a tool here: several tests set the time scale to 0 to
 * tell game time from real time, and others count on a state being unfinished after a few steps.
 * The last test edits the skin list of a config before and after its objects are enabled.
 */
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/queries/Collider.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Slider.h"
#include "support/InterfaceTest.h"
#include "ui/components/LoadingDim.h"
#include "ui/components/SoftDim.h"
#include "ui/skins/SkinTypes.h"
#include "world/actors/AnimatorConfig.h"

namespace {

using ComponentsTest = EngineTest;

TEST_F(ComponentsTest, AHandleTurnsWithItsSliderAndAColliderGrowsWithItsRectangle) {
    // The second SizeAdjuster entry names neither source nor target, so the test also covers an
    // empty entry beside a full one.
    LoadScene(R"([{"name": "Dial", "size": [3, 2], "Slider": {}, "RadialSliderHandle": {"slider": "."},
                   "BoxCollider": {}, "SizeAdjuster": [{"sourceTransform": ".", "targetCollider": "."}, {}]}])");
    At<Slider>("Dial").SetValue(.25f);
    Step();
    // A quarter of the slider is a quarter turn clockwise: 360 - .25 * 360 = 270.
    EXPECT_FLOAT_EQ(At("Dial").Rotation(), 270);
    EXPECT_EQ(At<BoxCollider>("Dial").size, (Vec2{3, 2}));
}

TEST_F(ComponentsTest, ASkeletonIsFittedUnlessItHasNoSize) {
    // The width of 5000 is far more than the rig needs, which leaves the height of 100 to decide
    // the scale. The second object has no rig, and its scale of 2 has to survive.
    LoadScene(R"([{"name": "Gull", "size": [5000, 100], "Skeleton": {"rig": "Rigs/Skipper"}, "SkeletonViewFitter": {}},
                  {"name": "Nobody", "size": 100, "scale": 2, "Skeleton": {}, "SkeletonViewFitter": {}}])");
    Step();
    EXPECT_FLOAT_EQ(At("Gull").Scale().x * At<Skeleton>("Gull").GetRig()->bounds.Height(), 100);
    EXPECT_EQ(At("Nobody").Scale(), (Vec2{2, 2}));
}

TEST_F(ComponentsTest, AFaderTakesItsSpeedFromTheTimesThatAreGiven) {
    // The speed is one over the time, and a time of 0 counts as not given. So 2 and 0 give 1/2, 0
    // and 4 give 1/4, and two zeros leave 1. If the times are the wrong way round, as 4 and 2, the
    // maximum wins with 1/2; 2 and 4 allow anything from 1/4 to 1/2.
    const struct {
        float minTime, maxTime, slowest, fastest;
    } cases[] = {{2, 0, .5f, .5f}, {0, 0, 1, 1}, {0, 4, .25f, .25f}, {4, 2, .5f, .5f}, {2, 4, .25f, .5f}};
    for (const auto& [minTime, maxTime, slowest, fastest] : cases) {
        const std::string name = Concat("lamp", minTime, maxTime);
        LoadScene(Concat(R"([{"name": ")", name, R"(", "Animator": {}, "Fader": {"minTime": )", minTime,
                         R"(, "maxTime": )", maxTime, "}}]"),
                  name);
        Step();
        EXPECT_THAT(At<Animator>(name).speed, testing::AllOf(testing::Ge(slowest), testing::Le(fastest))) << name;
    }
}

TEST_F(ComponentsTest, TheLoadingIconJumpsClockwiseOnGameTime) {
    LoadScene(R"([{"name": "Dim", "rotation": 10, "LoadingDim": {"loadingIcon": "."}}])");
    At<LoadingDim>("Dim").SetActive(true);
    StepSeconds(1.5);
    Time::SetScale(0);
    StepSeconds(3);
    // From 10 degrees the icon has gone clockwise to -47.5, which reads as 312.5. The 3 seconds at
    // time scale 0 add nothing.
    EXPECT_FLOAT_EQ(At("Dim").Rotation(), 360 - 47.5f);
}

TEST_F(ComponentsTest, TheLoadingDimComesOnlyForMoreThanAMomentAndGoesWithTheWork) {
    LoadScene(R"([{"name": "List"}, {"name": "Dim", "active": false, "LoadingDim": {"loadingIcon": "."}}])");
    auto& list = *At("List").Add<Component>();
    const auto work = [](double seconds) -> Routine { co_await RealSeconds(seconds); };
    // Work of .3 s is over before the dim would come. Work of 2 s shows it at 1 s and has ended by
    // 2.5 s. Work of 100 s is stopped from outside after 1 s, and the dim has to notice that too.
    for (const double seconds : {.3, 2., 100.}) {
        const RoutineHandle filling = list.StartRoutine(work(seconds));
        list.StartRoutine(At<LoadingDim>("Dim").ShowWhile(filling));
        StepSeconds(1);
        EXPECT_EQ(At("Dim").IsActiveSelf(), seconds > 1) << seconds;
        if (seconds > 10) filling.Stop();  // the list was closed
        StepSeconds(1.5);
        EXPECT_FALSE(At("Dim").IsActiveSelf()) << seconds;
    }
}

TEST_F(ComponentsTest, ADimFadesInAndOutButDoesNotFlickerWhenItIsHandedOn) {
    LoadScene(R"([{"name": "Menu", "children": [{"name": "Dim", "from": "UI/Looks/Dim"}]}])");
    const auto& group = At<FadeGroup>("Dim");
    // Game time stands still for the whole test, so the fades have to run on real time.
    Time::SetScale(0);
    SoftDim::SetShown(At("Dim"), true);
    EXPECT_EQ(group.alpha, 0);
    StepSeconds(.3);
    // Hidden and shown again within one frame, as when one popup hands the dim to the next: the
    // alpha has to be full at the next step, not start again from 0.
    SoftDim::SetShown(At("Dim"), false);
    SoftDim::SetShown(At("Dim"), true);
    Step();
    EXPECT_EQ(group.alpha, 1);

    SoftDim::SetShown(At("Dim"), false);
    Step(4);
    EXPECT_NEAR(group.alpha, .63f, .05f);
    StepSeconds(.2);
    EXPECT_FALSE(At("Dim").IsActiveSelf());

    // Leaves a fade-out just begun, then switches the parent off and on. The dim has to count as
    // hidden although its fade could not finish.
    for (const bool shown : {true, false}) SoftDim::SetShown(At("Dim"), shown);
    for (const bool active : {false, true}) At("Menu").SetActive(active);
    EXPECT_FALSE(At("Dim").IsActiveSelf()) << "it went with its menu";
}

using AnimatorSkinTest = InterfaceTest;

TEST_F(AnimatorSkinTest, AListedControllerIsSetAtTheFirstEnablingOrNever) {
    auto& listed = Scenes::Find<AnimatorConfig>()->animatorSkins;
    listed = {{Root::AnimatorSkinType::SummaryPopup, "UI/Looks/Popup"}};
    LoadScene(
        R"([{"name": "Listed", "Animator": {"enabled": false}, "AnimatorSkinSetter": {"skinType": "SummaryPopup"}},
                  {"name": "Other", "Animator": {}, "AnimatorSkinSetter": {"skinType": "LocationMarker"}}])");
    // The type gets its entry only after the object was first enabled. Enabling it again does not
    // look it up a second time, so the animator stays without a controller.
    listed[Root::AnimatorSkinType::LocationMarker] = "UI/Looks/Popup";
    At("Other").SetActive(false);
    At("Other").SetActive(true);
    EXPECT_TRUE(At<Animator>("Listed").Controller());
    EXPECT_FALSE(At<Animator>("Other").Controller());
}

}  // namespace
