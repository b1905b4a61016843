/*
 * Checks what a level's display shows: score bar, counting label, stars, clock, side panels and
 * banners. The bar's arithmetic is tested with plain numbers, the rest in a running level in
 * simulated time. Hud() looks up the current display at each call, so once the screen is narrowed
 * the same expression means the other form, while a reference taken earlier would still mean the
 * old one.
 */
#include "DisplayTest.h"
#include "engine/animators/Animator.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Slider.h"
#include "level/timeline/Timeline.h"
#include "meta/economy/PaymentPopup.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/Clock.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/popups/Banners.h"
#include "ui/widgets/Text.h"

namespace {

TEST(ScoreBarTest, EveryThresholdLiesAtItsMark) {
    const struct {
        std::array<int, 3> thresholds;
        int score;
        float value;
    } cases[] = {
        {{100, 200, 300}, 0, 0},       {{100, 200, 300}, 50, .3f},    {{100, 200, 300}, 100, .6f},
        {{100, 200, 300}, 150, .675f}, {{100, 200, 300}, 250, .825f}, {{100, 200, 300}, 300, .9f},
        {{100, 200, 300}, 400, 1},     {{100, 100, 300}, 100, .75f},  {{100, 200, 200}, 200, .9f},
        {{0, 100, 200}, 0, .6f},       {{0, 0, 0}, 0, .9f},
    };
    // Between two thresholds the bar moves evenly from mark to mark: 150 is half way from 100 to
    // 200, so .6 + .5 * (.75 - .6) = .675. Below the first it grows from 0, and where thresholds
    // coincide the later mark counts.
    for (const auto& [thresholds, score, value] : cases)
        EXPECT_NEAR(ScoreBarValue(score, thresholds, {.6f, .75f, .9f}), value, 1e-5) << score;

    EXPECT_FLOAT_EQ(GoalBarValue(150, 300, .9f), .45f);
    // 600 / 300 * .9 would be 1.8, so the value is held at 1.
    EXPECT_FLOAT_EQ(GoalBarValue(600, 300, .9f), 1);
    // A goal of 0 counts as reached and must not lead to a division by zero.
    EXPECT_FLOAT_EQ(GoalBarValue(0, 0, .9f), .9f);
}

using HUDTest = DisplayTest;

TEST_F(HUDTest, AnyAdditionCountsUpInTwoSecondsBesideOthers) {
    Open();
    Hud().UpdateScoreLabel(-5);
    Hud().UpdateScoreLabel(10);
    EXPECT_EQ(Hud().DisplayedScore(), 1);
    StepSeconds(.5);
    EXPECT_EQ(Hud().DisplayedScore(), 3);
    Hud().UpdateScoreLabel(5000);
    StepSeconds(1);
    // The 10 is 1.5 s into its 2 s and stands near 8, the 5000 is half way at 2500. The tolerance
    // of 45 is about 18 ms of counting at 2500 points a second.
    EXPECT_NEAR(Hud().DisplayedScore(), 2508, 45);
    StepSeconds(1.05);
    // 10 + 5000: the -5 has left no trace.
    EXPECT_EQ(Hud().scoreLabel->GetText(), "5010");
}

TEST_F(HUDTest, BesideALostDaysPopupTheTakingsAreWhole) {
    edition = FREE_TO_PLAY;
    Start("ENDLEVEL");
    Gameplay().AddScore(90, nullptr, false);
    Await("the popup", [] { return M::UI()->paymentPopup->IsListed(); });
    StepSeconds(1);
    EXPECT_EQ(M::UI()->paymentPopup->infoPanelText->GetText(), "90/300");
    EXPECT_EQ(Hud().scoreLabel->GetText(), "90");
}

TEST_F(HUDTest, TheOtherFormGoesOnWithScoreStarsAndClock) {
    Open("ORDER | Baker | Tea | Table1 | 21");
    Hud().clock->Wind(21);
    Hud().clock->StartClock();
    StepSeconds(5);
    Gameplay().AddScore(150, nullptr, false);
    NarrowTheScreen();
    EXPECT_FALSE(LevelMenu().hudVertical->object->IsActiveSelf());
    EXPECT_EQ(Hud().scoreLabel->GetText(), "150");
    EXPECT_FLOAT_EQ(Hud().progressSlider->GetValue(), .675f);
    // 150 lies between the first threshold and the second, so star 1 is the next one to win and
    // the goals of its neighbours stay hidden.
    EXPECT_FALSE(Hud().starGoals[0]->object->IsActiveInHierarchy() ||
                 Hud().starGoals[2]->object->IsActiveInHierarchy());
    EXPECT_TRUE(Hud().starGoals[1]->object->IsActiveInHierarchy());

    StepSeconds(5);
    EXPECT_EQ(Hud().scoreLabel->GetText(), "150") << "nothing is counted twice";
    EXPECT_EQ(Hud().starAnimators[0]->StateName(), "Won");
    EXPECT_EQ(Hud().starAnimators[1]->StateName(), "Empty");
    // One second of what is wound does not count: 21 leaves a span of 20 s, and 5 + 5 s of it have
    // passed, half of them before the change of form.
    EXPECT_NEAR(Hud().clock->Spent(), .5, .01);

    Open();
    EXPECT_EQ(Hud().scoreLabel->GetText(), "0");
    EXPECT_EQ(Hud().starAnimators[0]->StateName(), "Empty");
}

TEST_F(HUDTest, AnnouncedStarsFlyInTheirOrder) {
    Open();
    StarReachedPopup& announcer = *M::UI()->gamePlayMenu->starReachedPopup;
    // Announcements follow the order of the calls, not of the stars. Stars are numbered from 1
    // here and from 0 in starAnimators, so Open(2) ends at animator 1.
    announcer.Open(2);
    announcer.Open(1);
    StepSeconds(2.8);
    EXPECT_EQ(Hud().starAnimators[1]->StateName(), "Won");
    EXPECT_EQ(Hud().starAnimators[0]->StateName(), "Empty");
    StepSeconds(1.5);
    EXPECT_EQ(Hud().starAnimators[0]->StateName(), "Won");
    EXPECT_EQ(Hud().starAnimators[2]->StateName(), "Empty");
}

TEST_F(HUDTest, TheClockStandsInAFreezeAndForAScriptWithoutTime) {
    Open();
    Clock& clock = *Hud().clock;
    // None of these leaves a span to count once the one second is taken off, so the spent part has
    // to stay 0.
    for (const float wholeSeconds : {0.f, .5f, 1.f}) {
        clock.Wind(wholeSeconds);
        clock.StartClock();
        Step(10);
        EXPECT_EQ(clock.Spent(), 0) << wholeSeconds;
    }
    clock.Wind(3);
    clock.FreezeEnter();
    clock.StartClock();
    StepSeconds(1);
    clock.FreezeLeave();
    StepSeconds(1);
    // The frozen second does not count, so 1 s is spent of a span of 3 - 1 = 2 s.
    EXPECT_NEAR(clock.Spent(), .5, .02);
}

TEST_F(HUDTest, PanelsKeepTheirPlacesFromLevelToLevel) {
    layout = R"({"name": "Task", "SideObjectiveServeNItems": {"goal": 5}})";
    Open();
    StepSeconds(1);
    // Taken after the slide has come to rest. A panel that took a place in mid-slide for its home
    // would end up somewhere else after the interrupted Open below.
    const Vec2 objective = LevelMenu().objectives->object->AnchoredPosition();
    const Vec2 booster = At("IngameMenu/Booster").AnchoredPosition();
    Open();  // left in the middle of the slide
    Open();
    StepSeconds(1);
    EXPECT_EQ(LevelMenu().objectives->object->AnchoredPosition(), objective);
    EXPECT_EQ(At("IngameMenu/Booster").AnchoredPosition(), booster);
}

TEST_F(HUDTest, SceneAndPlayTakeTurnsAndTheBannersPass) {
    intro = outro = "TEXT | | | | 3 | | ui_ok";
    Load("INIT_PC | Mara\nORDER | Baker | Tea | Table1 | 2");
    Screen::SetSize(1024, 768);
    Step(2);
    EXPECT_FALSE(Hud().object->IsActiveSelf());
    EXPECT_TRUE(At("Scene/Skip").IsActiveSelf());
    const Popup& lastGuest = *LevelMenu().lastCustomerPopup;

    AwaitPart(TimelineType::Gameplay);
    EXPECT_TRUE(Hud().object->IsActiveSelf());
    EXPECT_FALSE(At("Scene/Skip").IsActiveSelf() || lastGuest.IsVisible());
    Await("the last guest's banner", [&] { return lastGuest.IsVisible(); });
    // The banner passes by itself, so it must not be listed among the open popups even while it is
    // visible.
    EXPECT_THAT(M::UI()->openPopups, testing::Not(testing::Contains(&lastGuest)));

    Gameplay().AddScore(100, nullptr, false);
    Await("the end of the day", [] { return LevelMenu().dayEndPopup->IsVisible(); });
    EXPECT_FALSE(lastGuest.IsVisible());
    Await("the outro's view", [] { return !Hud().object->IsActiveSelf(); });
    EXPECT_FALSE(LevelMenu().dayEndPopup->IsVisible());
    EXPECT_TRUE(At("Scene/Skip").IsActiveSelf());
}

TEST_F(HUDTest, ALevelLeftOnTheWayToItsOutroHidesNothingInTheNext) {
    layout = R"({"name": "Task", "SideObjectiveServeNItems": {"goal": 5}})";
    Open();
    // Set by hand, so that the level passes for one at its outro without being played through. The
    // second Open follows with no frame in between, and whatever the cutscene and the camera move
    // have begun must not reach the new level.
    M::LM()->currentTimeline->type = TimelineType::Outro;
    LevelMenu().StartLevelCutscene(false, true, true);
    M::CM()->MoveCamera(60);
    Open();
    StepSeconds(2);
    EXPECT_TRUE(Hud().IsActiveAndEnabled());
    EXPECT_TRUE(LevelMenu().objectives->IsFullyShown());
}

}  // namespace
