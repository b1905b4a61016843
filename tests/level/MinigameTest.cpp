/*
 * Checks minigames from launch to reward: the slider that turns time into stars, the popup around
 * the game, and the ways a round can end. A launch pauses the level, the round ends in success or
 * failure, and the matching callback reports back before the level goes on. The reward depends on
 * the stars left and goes to the score, a station or the profile. The fixture's Launch plays the
 * part of the station, so most tests need no launcher.
 */
#include "level/Minigame.h"

#include "data/profile/PlayerProfile.h"
#include "level/timeline/Timeline.h"
#include "minigames/MinigameGameplayRewardPopup.h"
#include "minigames/MinigameLauncher.h"
#include "minigames/MinigameManager.h"
#include "minigames/MinigamePopup.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"
#include "world/stations/ItemMaker.h"

namespace {

TEST(TimeSliderTest, PassesItsMarksAtTheirSecondsWhateverTheFrames) {
    // The slider falls from 1 to .75 in 10 seconds, to .5 by 20 and to 0 by 30. After 15 seconds
    // it is at .75 - 5 * .025 = .625 and after 26 at .5 - 6 * .05 = .2. That is below the .25
    // mark, so no star is left although time remains.
    const struct {
        float seconds, value;
        int stars;
    } MOMENTS[] = {{9, .775f, 3}, {15, .625f, 2}, {20.5f, .475f, 1}, {26, .2f, 0}, {31, 0, 0}};
    for (const auto& [seconds, value, stars] : MOMENTS) {
        // A single step of 26 seconds crosses several marks and must end where a hundred small
        // ones do.
        for (const int frames : {1, 100}) {
            TimeSlider slider({.25f, .5f, .75f}, {30, 20, 10});
            for (int frame = 0; frame < frames; ++frame) slider.Run(seconds / frames);
            EXPECT_NEAR(slider.Value(), value, 1e-4) << seconds;
            EXPECT_EQ(slider.Stars(), stars) << seconds;
        }
    }
    // All marks share one second, so the stretches between them have no length. The slider must
    // still come out at 0.
    TimeSlider withoutTime({.25f, .5f, .75f}, {5, 5, 5});
    withoutTime.Run(6);
    EXPECT_EQ(withoutTime.Value(), 0);
}

class MinigameTest : public PlaceTest {
protected:
    void SetUp() override {
        // With marks at 3, 2 and 1 seconds, three stars last for the first second, and time is up
        // after three.
        layout =
            R"({"name": "Knots", "Minigame": {"star1Treshold": 3, "star2Treshold": 2, "star3Treshold": 1, "finishDelay": 0.5}})";
        Open();
        game = M::MGM()->Find("Knots");
    }

    // As a station does.
    void Launch(RewardMinigameType reward) {
        report.clear();
        // The fraction is dropped for each star and not from the sum: two stars pay 2 * 12 = 24,
        // where 25.4 would give 25.
        game->scorePerStar = 12.7f;
        M::LM()->Pause();
        // The callbacks append to report, so a round that reports twice shows up as a longer text.
        game->Init({.rewardType = reward,
                    .closable = true,
                    .onFail = [this] { report += "fail"; },
                    .onSuccess = [this] { report += "success"; }});
    }

    static void Press(MinigamePad pad) { M::UI()->minigamePopup1024x768->padPressed.Raise(pad); }

    Ref<Minigame> game;
    std::string report;
};

TEST_F(MinigameTest, PaysForTheStarsThatAreLeftAndHandsBack) {
    const struct {
        const char* name;
        std::function<void()> play;
        const char* report;
        int score;
    } CASES[] = {
        // clang-format off
        {"solved", [&] { StepSeconds(1.7); game->StartRoutine(game->OnMinigameFinishWithDelay()); StepSeconds(.6); }, "success", 24},
        {"restarted", [&] { StepSeconds(2.2); Press(MinigamePad::Restart); StepSeconds(.5); game->OnMinigameFinish(false); }, "success", 36},
        {"out of time", [&] { StepSeconds(3.1); }, "fail", 0},
        {"restarted too late", [&] { StepSeconds(3.1); Press(MinigamePad::Restart); }, "fail", 0},
        {"two marks in one penalty", [&] { game->DecreaseProgressBar(.6f); game->OnMinigameFinish(false); }, "success", 12},
        {"emptied by a penalty", [&] { game->DecreaseProgressBar(1); Step(); }, "fail", 0},
        {"closed", [&] { Press(MinigamePad::Close); game->OnMinigameFinish(false); }, "fail", 0},
        {"escaped", [&] { M::MM()->EscapeContent(); }, "fail", 0},
        // clang-format on
    };
    for (const auto& [name, play, expectedReport, score] : CASES) {
        SCOPED_TRACE(name);
        // The cases share one level and its score, so each is measured by its gain.
        const int before = Gameplay().score;
        Launch(RewardMinigameType::coinBasedMinigame);
        EXPECT_TRUE(M::LM()->minigameIsActive && !M::LM()->IsMainGameplayCurrent());
        play();
        EXPECT_EQ(report, expectedReport);
        EXPECT_EQ(Gameplay().score - before, score);
        EXPECT_TRUE(M::LM()->IsMainGameplayCurrent() && !Gameplay().isPaused && !M::LM()->currentTimeline->isPaused);
        EXPECT_FALSE(M::UI()->minigamePopup1024x768->padPressed.HasSubscribers());
    }
}

TEST_F(MinigameTest, NothingIsSolvedOnceTheTimeIsUp) {
    int solved = 0;
    game->onSuccess.Subscribe(&listener, [&] { ++solved; });
    Launch(RewardMinigameType::coinBasedMinigame);
    StepSeconds(3.1);
    game->StartRoutine(game->OnMinigameFinishWithDelay());
    EXPECT_EQ(solved, 0);
    EXPECT_EQ(report, "fail");
}

TEST_F(MinigameTest, DiamondsAreCountedIntoTheBalanceStarByStar) {
    MinigameGameplayRewardPopup& reward = *M::UI()->minigameGameplayRewardPopup;
    // Brings the balance to exactly 40, whatever the profile held.
    M::PP()->AddPremiumCurrency(40 - M::PP()->GetPremiumCurrency(), "", "");
    std::vector<std::string> shown;
    // The 9 diamonds are already in the balance, so the label starts at 40 - 9 = 31 and climbs by
    // 3 for each of the three stars.
    reward.Open(9, 3);
    for (int frame = 0; frame < 120; ++frame, Step())
        if (const std::string& now = reward.coinsLabel->GetText(); shown.empty() || now != shown.back())
            shown.push_back(now);
    EXPECT_THAT(shown, testing::ElementsAre("31", "34", "37", "40"));
    EXPECT_FALSE(reward.IsListed());

    reward.Open(0, 0);
    EXPECT_FALSE(reward.IsListed());
}

TEST_F(MinigameTest, OtherRewardsGoToTheStationOrTheProfileAndWithoutAFrameThereIsNone) {
    game->restockItemMaker = &Part<ItemMaker>("Bun");
    Launch(RewardMinigameType::restockBasedMinigame);
    // One and a half seconds leave two stars, and the station gets that number.
    StepSeconds(1.5);
    game->OnMinigameFinish(false);
    EXPECT_EQ(report, "success");
    EXPECT_EQ(game->restockItemMaker->minigameIncrementValue, 2);

    const int coins = M::PP()->GetPremiumCurrency();
    Launch(RewardMinigameType::premiumCurrencyBasedMinigame);
    game->OnMinigameFinish(false);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), coins + 36);
    StepSeconds(2);
    EXPECT_THAT(M::UI()->openPopups, testing::IsEmpty());

    for (const bool closed : {false, true}) {
        Launch(RewardMinigameType::storyBasedMinigame);
        game->OnMinigameFinish(closed);
        EXPECT_EQ(report, closed ? "fail" : "success") << "it has no time to beat";
    }

    game->minigameWithoutPopup = true;
    // Without the popup no stars are counted, so even a coin round pays nothing, but the level
    // must still be resumed.
    Launch(RewardMinigameType::coinBasedMinigame);
    game->OnMinigameFinish(false);
    EXPECT_EQ(Gameplay().score, 0);
    EXPECT_FALSE(Gameplay().isPaused);
}

TEST_F(MinigameTest, ALaunchThatWaitsForItsTurnEndsWithTheLevel) {
    things =
        R"({"name": "PuzzleDesk", "MinigameLauncher": {"minigameOfLevel": "Knots", "minigameType": "storyBasedMinigame"}})";
    Open();
    // The first launch opens the popup and the second waits for it to close. The restart removes
    // the first, and the waiting one must not open in the new level.
    for (int launch = 0; launch < 2; ++launch) At<MinigameLauncher>("PuzzleDesk").OnActionStart(&Mara(), {}, {});
    StepSeconds(.5);
    EXPECT_TRUE(M::UI()->minigamePopup1024x768->IsListed());

    M::LM()->Restart(false);
    Await("the level", [] { return !M::MM()->IsLoadingScene(); });
    AwaitPart(TimelineType::Gameplay);
    StepSeconds(.5);
    EXPECT_FALSE(M::UI()->minigamePopup1024x768->IsListed());
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent() && !Gameplay().isPaused);
}

}  // namespace
