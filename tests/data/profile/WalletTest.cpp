/*
 * Pins down the rules by which the profile counts money, lives, boosters, daily tasks and
 * achievement rewards. The tests change values through Profile(), or through Slot() where a state
 * has to be forced, and often call Reread() before checking, so that the stored form is tested
 * along with the one in memory. Time is steered by moving stored timestamps back or by setting
 * testDateNow, so no test has to wait.
 */
#include "core/config/MainConfig.h"
#include "data/profile/ProfileTest.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"

using testing::ElementsAre;

namespace {

class WalletTest : public ProfileTest {
protected:
    void SetUp() override { StartFreeToPlay(); }

    static DateTime Now() { return M::TimeManager()->CurrentDateTime(); }
    static double MinutesLeft() { return Profile().GetInfiniteLivesTimeLeft().TotalMinutes(); }
};

// The handlers note the balance at the moment of the event: gold is still 0 when 50 is earned, and
// coins are still 4 when 10 are spent.
TEST_F(WalletTest, TheEventComesBeforeTheBalanceAndTheSaveAfterIt) {
    std::vector<int> balancesSeen;
    M::EM()->VirtualCurrencyEarned.Subscribe(M::EM().Get(), [&] { balancesSeen.push_back(Slot().gold); });
    M::EM()->PremiumCurrencySpent.Subscribe(M::EM().Get(), [&] { balancesSeen.push_back(Slot().coins); });

    Profile().AddVirtualCurrency(50, "Ad", "DoubleCoins");
    // An amount of 0 is reported as spent, not earned, which is why the earned handler adds just
    // one entry to balancesSeen.
    Profile().AddVirtualCurrency(0, "Ad", "Nothing");
    Profile().SpendVirtualCurrency(20, "Upgrade", "oven");
    Profile().AddPremiumCurrency(4, "DailyTask", "serve");
    Profile().SpendPremiumCurrency(10, "Booster", "lantern");

    EXPECT_THAT(TakeEvents(), ElementsAre("+50 gold Ad DoubleCoins", "-0 gold Ad Nothing", "-20 gold Upgrade oven",
                                          "+4 coins DailyTask serve", "-10 coins Booster lantern"));
    EXPECT_THAT(balancesSeen, ElementsAre(0, 4));
    Reread();
    EXPECT_EQ(Profile().GetVirtualCurrency(), 30);
    // Spending does not stop at zero: 4 - 10 leaves -6.
    EXPECT_EQ(Profile().GetPremiumCurrency(), -6);
}

TEST_F(WalletTest, LargeBalancesComeBackExactlyAndNeverWrapRound) {
    // This is 2^24 + 1, the first whole number a float cannot hold; a balance that passed through
    // one would come back as 16,777,216.
    Profile().AddVirtualCurrency(16'777'217, "", "");
    Reread();
    EXPECT_EQ(Profile().GetVirtualCurrency(), 16'777'217);

    // The sum would overflow an int, so the balance has to stop at INT_MAX.
    Profile().AddVirtualCurrency(INT_MAX, "", "");
    Reread();
    EXPECT_EQ(Profile().GetVirtualCurrency(), INT_MAX);
}

// A loss stamps the time if the count was at or above full before it, even when it is still above
// full afterwards. Below full the refill is already running and keeps its old stamp, and at 0
// there is nothing left to take.
TEST_F(WalletTest, TheRefillCountsFromTheFirstLifeThatIsLost) {
    const int full = MainManager::Config->startLivesCount;
    const struct {
        int before, after;
        bool stamped;
    } cases[] = {{full + 2, full + 1, true}, {full, full - 1, true}, {full - 1, full - 2, false}, {0, 0, false}};

    for (const auto& [before, after, stamped] : cases) {
        Slot().lives = before;
        // An old date, so that a new stamp can be told from one left alone.
        Profile().SetLiveRetrieveTimestamp("01/02/2020 03:04:05");
        Profile().RemoveLife();
        Reread();
        EXPECT_EQ(Profile().GetLifes(), after);
        EXPECT_EQ(Profile().GetLiveRetrieveTimestamp(), stamped ? M::TimeManager()->Stamp() : "01/02/2020 03:04:05")
            << before;
    }
}

TEST_F(WalletTest, NoLifeIsLostDuringInfiniteLivesOrInThePremiumEdition) {
    const int full = Profile().GetLifes();
    Profile().SetInfiniteLivesTrigger(true);
    Profile().RemoveLife();
    // Switched off again so that the edition alone has to protect the life below.
    Profile().SetInfiniteLivesTrigger(false);
    C::IF_ENABLE_FREE_TO_PLAY = false;
    Profile().RemoveLife();
    EXPECT_EQ(Profile().GetLifes(), full);
}

TEST_F(WalletTest, AGrantOfInfiniteLivesAddsToWhatIsLeft) {
    EXPECT_EQ(MinutesLeft(), 0);
    Profile().GrantInfiniteLives(60);
    // Moving the start back stands in for 15 minutes of play: 60 - 15 = 45. The next grant adds
    // 1440 to that and gives 1485.
    Profile().SetLastInfiniteLivesTiestamp((Now() - Duration::FromMinutes(15)).Text());
    EXPECT_NEAR(MinutesLeft(), 45, .05);
    Profile().GrantInfiniteLives(24 * 60);
    Reread();
    EXPECT_NEAR(MinutesLeft(), 24 * 60 + 45, .05);

    // Two days are 2880 minutes, more than was granted, and the rest is 0 rather than negative.
    Profile().SetLastInfiniteLivesTiestamp((Now() - Duration::FromDays(2)).Text());
    EXPECT_EQ(MinutesLeft(), 0);
}

// Counting the negative time since the grant would add more than a century to the 30 minutes.
TEST_F(WalletTest, AClockThatFallsBackDoesNotLengthenInfiniteLives) {
    Profile().GrantInfiniteLives(30);
    M::TimeManager()->testDateNow = "01/01/1900";
    EXPECT_EQ(MinutesLeft(), 30);
}

TEST_F(WalletTest, TheDailyRewardCountsUpToItsCapAndBeginsAgain) {
    MainManager::Config->rewardedDaysCap = 2;
    // With a cap of 2 the index takes the values 0, 1 and 2, so the third step returns to 0.
    for (const int expected : {1, 2, 0, 1}) {
        Profile().NextCurrentRewardIndex();
        EXPECT_EQ(Profile().GetCurrentRewardIndex(), expected);
    }
}

TEST_F(WalletTest, BoostersAreCountedOnlyWhenTheGameHasThem) {
    Profile().AddBooster("lantern", 3);
    Profile().RemoveBooster("lantern");
    // The 9 go to a separate count, so the total below is 3 - 1 = 2.
    Profile().AddCurrentBooster("lantern", 9);
    Profile().AddBooster("anchor", 3);
    EXPECT_EQ(Profile().GetBoosterCount("lantern"), 2);
    EXPECT_EQ(Profile().GetBoosterCount("anchor"), 0);
}

TEST_F(WalletTest, BoostersUnlockWithTheirLevelAndForTheirLevelType) {
    EXPECT_FALSE(Profile().AnyBoosterUnlocked(""));
    Profile().SetCurrentLevel("1_6");
    EXPECT_TRUE(Profile().AnyBoosterUnlocked("") && Profile().AnyBoosterUnlocked("TM"));
    EXPECT_FALSE(Profile().AnyBoosterUnlocked("ML"));
    Profile().SetCurrentLevel("4_1");
    EXPECT_TRUE(Profile().AnyBoosterUnlocked("ML"));
}

TEST_F(WalletTest, ADaysTasksAreTakenUpAgainWhereTheyWereLeft) {
    using enum DailyTaskDifficulty;
    // A set of two is turned down, and no tasks are stored.
    Profile().SetNewDailyTasks({"serve", "clean"}, {Easy, Hard});
    EXPECT_FALSE(Profile().GetDailyTasks());

    Profile().SetAllCompletedRewardTaken(true);
    Profile().SetCurrentDailyTaskChanged(true);
    Profile().SetNewDailyTasks({"serve", "clean", "find"}, {Easy, Hard, Medium});
    // A new set clears the mark for the reward taken but keeps the one for a changed task.
    EXPECT_FALSE(Profile().IsAllCompletedRewardTaken());
    EXPECT_TRUE(Profile().IsDailyTaskChanged());

    Profile().IncrementDailyTaskIndex();
    // Replaces just the id; the task at index 1 keeps its difficulty, Hard.
    Profile().ChangeDailyTask(1, "bake");
    Profile().SetDailyTaskProgress(4);
    Profile().Save();
    Reread();
    const auto tasks = Profile().GetDailyTasks().value();
    EXPECT_THAT(tasks.difficulties, ElementsAre(Easy, Hard, Medium));
    EXPECT_EQ(tasks.currentProgress, 4);
    EXPECT_EQ(Profile().GetCurrentDailyTaskId(), "bake");
    EXPECT_EQ(Profile().GetCurrentDailyTaskDifficulty(), Hard);

    // The indexes just outside the three tasks give an empty id and Easy instead of reading past
    // the list.
    for (const int outside : {3, -1}) {
        Slot().currentDailyTaskIndex = outside;
        EXPECT_EQ(Profile().GetCurrentDailyTaskId(), "");
        EXPECT_EQ(Profile().GetCurrentDailyTaskDifficulty(), Easy);
    }
}

TEST_F(WalletTest, StageRewardsCountFromTheFirstStageAndStoryAchievementsCanBeLeftOut) {
    // -1 means that no stage has been taken, since 0 is already the first stage.
    EXPECT_EQ(Profile().GetStageRewardTakenOfAchievement("Tips"), -1);
    for (const int stage : {0, 1}) {
        Profile().IncreaseStageRewardTakenOfAchievement("Tips");
        EXPECT_EQ(Profile().GetStageRewardTakenOfAchievement("Tips"), stage);
    }

    // The result for true follows later unlocks and includes story achievements. The one for false
    // is a snapshot without them, so the copy taken here stays empty.
    const auto live = Profile().GetUnlockedAchievements(true), copy = Profile().GetUnlockedAchievements(false);
    Profile().UnlockAchievement("StoryAchievementLetter");
    Profile().UnlockAchievement("Tips");
    EXPECT_THAT(Profile().GetUnlockedAchievements(false), ElementsAre("Tips"));
    EXPECT_THAT(live, ElementsAre("StoryAchievementLetter", "Tips"));
    EXPECT_TRUE(copy.empty());
}

}  // namespace
