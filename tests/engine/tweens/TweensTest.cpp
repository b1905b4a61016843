/*
 * Checks easing and curves by their values, then runs tweens on a scene object frame by frame,
 * sixty frames to the second. The fixture's helper starts a tween from 10 to 20 and gathers what
 * it delivers. The count of values shows how many frames the tween ran, and the last value shows
 * where it stood. Starting a tween delivers nothing yet, so the tests step first and look
 * afterwards.
 */
#include "engine/tweens/Tweens.h"

#include "engine/base/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tweens/Curve.h"
#include "support/EngineTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

class TweensTest : public EngineTest {
protected:
    void Record(TweenOptions options) {
        Tweens::Value(
            thing, 10, 20, [this](float value) { values.push_back(value); }, std::move(options));
    }

    // The parent at x 3 with scale 2 tells local from world values: a local x of 1 is a world x of
    // 3 + 2 * 1 = 5. The scene must be declared before the object, because members are initialised
    // in that order and the lookup needs the loaded scene.
    Scene* scene = LoadScene(R"([{"name": "Shelf", "position": [3, 0], "scale": 2, "children": [{"name": "Thing"}]}])");
    Object* thing = &At("Thing");
    std::vector<float> values;
};

TEST(EaseTest, CurvesHaveTheirKnownMiddles) {
    const std::pair<Ease, float> middles[] = {
        {Ease::Linear, .5f},      {Ease::InQuad, .25f},     {Ease::OutQuad, .75f},   {Ease::InQuart, .0625f},
        {Ease::OutQuart, .9375f}, {Ease::OutExpo, .96875f}, {Ease::InBack, -.0877f}, {Ease::OutBack, 1.0877f}};
    for (const auto& [ease, middle] : middles) EXPECT_NEAR(Eased(ease, .5f), middle, 1e-4) << EnumName(ease);
    // A curve with a jump at its start would make a tween visibly leap in its first frame.
    for (const auto& [name, value] : EnumEntries<Ease>()) EXPECT_NEAR(Eased(Ease(value), 1e-5f), 0, 1e-3) << name;
}

TEST(CurveTest, AClosedOneKeepsItsPaceAcrossTheSeam) {
    const Curve curve{{{0, 0}, {1, 4, Ease::Smooth}, {2, -2, Ease::Smooth}, {3, 0, Ease::Smooth}}, true};
    // The slope at the seam comes from the neighbours on both sides: from -2 at time 2 to 4 at
    // time 1 of the next round, 6 / 2 = 3. Just before the end the value is therefore about -.003.
    EXPECT_NEAR(curve.At(.001f) / .001f, 3, .05);
    EXPECT_NEAR(curve.At(2.999f) / .001f, -3, .05);
    EXPECT_EQ(curve.At(1), 4);
}

TEST_F(TweensTest, TakesOneSecondAndDeliversTheExactEndBeforeTheCallback) {
    Record({.onEnd = [&] { values.push_back(-1); }});
    Step(100);
    ASSERT_EQ(values.size(), 61u);
    // This is the thirtieth of sixty frames, half way: 10 + 10 * .96875 = 19.6875, with the same
    // middle as OutExpo above.
    EXPECT_NEAR(values[29], 19.6875, 1e-3);
    EXPECT_EQ(values[59], 20);
    EXPECT_EQ(values[60], -1);
}

TEST_F(TweensTest, OfNoTimeEndsAtTheNextStepEvenWhilePaused) {
    Time::SetScale(0);
    Record({.seconds = 0});
    EXPECT_TRUE(values.empty());
    // The second step shows that the end value comes once and no start value comes before it.
    Step(2);
    EXPECT_THAT(values, ElementsAre(20));
}

TEST_F(TweensTest, OnlyRealTimeRunsWhilePaused) {
    Time::SetScale(0);
    Tweens::Scale(thing, {3, 3}, {.realTime = true});
    Tweens::MoveLocal(thing, {1, 1, 0});
    StepSeconds(1);
    EXPECT_EQ(thing->Scale(), (Vec2{3, 3}));
    EXPECT_EQ(thing->LocalPosition(), Vec3{});
}

TEST_F(TweensTest, WaitsWhileItsObjectIsInactiveAndEndsWithIt) {
    Record({.onEnd = [] { FAIL(); }});
    At("Shelf").SetActive(false);
    StepSeconds(2);
    At("Shelf").SetActive(true);
    // The two inactive seconds add nothing, so these three frames give the only values. Destroying
    // the object then ends the tween without its end callback.
    Step(3);
    thing->Destroy();
    StepSeconds(2);
    EXPECT_EQ(values.size(), 3u);
}

TEST_F(TweensTest, StartsFromWhereTheObjectIsAfterTheDelayAndReplacesTheOlderMove) {
    Tweens::MoveLocal(thing, {10, 0, 0}, {.seconds = 10, .ease = Ease::Linear});
    Tweens::Move(thing, {7, 4, 0}, {.delay = 1, .ease = Ease::Linear});
    StepSeconds(1.5);
    // The older move runs on during the delay and reaches local x 1. The newer one starts there
    // and heads for world x 7, which is local (7 - 3) / 2 = 2, so half a second later it is at
    // 1.5.
    EXPECT_NEAR(thing->LocalPosition().x, 1.5, .02);
    StepSeconds(1);
    EXPECT_EQ(thing->Position(), Vec3(7, 4, 0));
}

TEST_F(TweensTest, LoopsAndPingPongs) {
    // After 1.25 seconds a loop is a quarter into its second round, at 12.5, while a ping-pong is
    // a quarter of the way back, at 17.5.
    for (const auto& [repeat, expected] : {std::pair{Repeat::Loop, 12.5f}, {Repeat::PingPong, 17.5f}}) {
        Record({.ease = Ease::Linear, .repeat = repeat});
        StepSeconds(1.25);
        EXPECT_NEAR(values.back(), expected, 1e-3);
        Tweens::Stop(thing);
    }
}

TEST_F(TweensTest, APathPassesEveryPointAtEvenTimes) {
    const std::vector<Vec3> points{{1, 0, 0}, {2, 5, 0}, {9, 5, 1}, {9, -3, 0}};
    Tweens::MoveAlong(thing, points, {.seconds = 3, .ease = Ease::Linear});
    for (size_t i = 1; i < points.size(); ++i) {
        // The legs differ in length, about 5.1, 7.1 and 8.1 units, yet each takes one of the three
        // seconds.
        StepSeconds(1);
        EXPECT_NEAR((thing->LocalPosition() - points[i]).Length(), 0, 1e-3) << i;
    }
}

TEST_F(TweensTest, AFadeLeavesTheColour) {
    auto& renderer = *thing->Add<SpriteRenderer>();
    renderer.color = {.2f, .4f, .6f, .8f};
    Tweens::Fade(thing, 0, {.ease = Ease::Linear});
    StepSeconds(.5);
    EXPECT_NEAR(renderer.color.a, .4, 1e-4);
    StepSeconds(.5);
    EXPECT_EQ(renderer.color, (Color{.2f, .4f, .6f, 0}));
}

TEST_F(TweensTest, StopsByKindAndByNameInSilence) {
    Record({.name = "alpha", .onEnd = [] { FAIL(); }});
    Record({.name = "width"});
    Tweens::Scale(thing, {5, 5}, {.onEnd = [] { FAIL(); }});
    Tweens::Stop(thing, "alpha");
    Tweens::Stop(thing, TweenKind::Scale);
    // Stopping the parent must not reach the child's tweens. Only the one named "width" runs on,
    // which gives the 60 values.
    Tweens::Stop(&At("Shelf"));
    EXPECT_TRUE(Tweens::IsRunning(thing, "width"));
    StepSeconds(2);
    EXPECT_EQ(values.size(), 60u);
    EXPECT_EQ(thing->Scale(), (Vec2{1, 1}));
}

TEST_F(TweensTest, ACallbackMayStopItsTweenAndStartOthers) {
    // The callback stops the very tween that is calling it and then adds forty more while the step
    // is under way. The new ones wait for the next step, and the stopped one never reports its
    // end.
    const auto restart = [&](float) {
        Tweens::Stop(thing);
        for (int i = 0; i < 40; ++i) Record({.seconds = 0});
    };
    Tweens::Value(thing, 0, 1, restart, {.seconds = 0, .onEnd = [] { FAIL(); }});
    Step();
    EXPECT_TRUE(values.empty());
    Step();
    EXPECT_EQ(values.size(), 40u);
}

TEST_F(TweensTest, AnExceptionEndsOnlyItsTween) {
    Tweens::Value(thing, 0, 1, [](float) { throw std::runtime_error("spilt"); });
    Record({});
    Step(2);
    // One error after two steps means that the throwing tween was not called again. The message
    // carries the object's path.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Shelf/Thing")));
    EXPECT_EQ(values.size(), 2u);
}

TEST_F(TweensTest, OverlappingPunchesReturnToTheTrueRest) {
    thing->SetScale({2, 3});
    Tweens::PunchScale(thing, {1.5f, 1.5f});
    Step(3);
    EXPECT_GT(thing->Scale().x, 2.5);
    // The second punch begins while the first still holds the scale above 2.5. Taking that for the
    // rest scale would leave the object enlarged for good.
    Tweens::PunchScale(thing, {1.5f, 1.5f});
    StepSeconds(1);
    EXPECT_EQ(thing->Scale(), (Vec2{2, 3}));
}

TEST_F(TweensTest, APunchOfPositionCountsInWorldUnits) {
    Object* const root = Object::Create("Root");
    // One object has no parent and the other a parent of scale 2, so equal world offsets need half
    // the local offset on the second.
    for (Object* object : {root, thing}) Tweens::PunchPosition(object, {0, 1});
    Step(3);
    EXPECT_GT(root->Position().y, .3);
    EXPECT_FLOAT_EQ(thing->Position().y, root->Position().y);
}

TEST_F(TweensTest, AShakeJumpsAtItsIntervalOfGameTimeAndStopsAtRest) {
    const auto jumpsIn = [&](int frames) {
        int jumps = 0;
        for (int i = 0; i < frames; ++i) {
            const Vec3 before = thing->LocalPosition();
            Step();
            jumps += thing->LocalPosition() != before;
        }
        return jumps;
    };
    // Sixty frames are one second, or ten intervals of .1. The tween itself runs in real time, but
    // its jumps count game time and so cease at time scale 0.
    Tweens::Shake(thing, {4, 4}, .1f, {.seconds = .5f, .repeat = Repeat::Loop, .realTime = true});
    EXPECT_EQ(jumpsIn(60), 10);
    Time::SetScale(0);
    EXPECT_EQ(jumpsIn(60), 0);
    Tweens::Stop(thing);
    EXPECT_EQ(thing->LocalPosition(), Vec3{});
}

TEST_F(TweensTest, ADampedStepKeepsMostOfTheDistance) {
    Step();
    // The distance of 10 shrinks to about 8.55, so one call covers roughly a seventh of it.
    EXPECT_NEAR(Tweens::DampedStep({11, 0, 0}, {1, 0, 0}, 1).x, 9.55, .05);
}
