#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/widgets/controls/Button.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/RewardPopup.h"
#include "support/InterfaceTest.h"
#include "ui/popups/SettingsPopup.h"

namespace {

class DailyRewardTest : public InterfaceTest {
protected:
    void SetUp() override {
        StartAtRest(FREE_TO_PLAY);
        MainManager::Config->rewardedDaysCap = 7;
    }

    static const Popup& Days() { return *M::UI()->dailyRewardPopup; }
    static const Popup& Present() { return *M::UI()->rewardPopup; }

    void VisitTheMapOn(std::string_view date) {
        M::TimeManager()->testDateNow = date;
        Play(ContentType::MainMenu);
        Play(ContentType::MapMenu);
        Settle();
    }

    void RestartOnTheMapOn(std::string_view date) {
        RestartGame();
        MainManager::Config->rewardedDaysCap = 7;
        VisitTheMapOn(date);
    }

    // The number of the tile that can be pressed; 0 when there is none.
    static int OfferedDay() {
        for (int day = 1; Days().IsListed() && day <= 7; ++day)
            if (At<Button>(Concat("Days/Day", day)).interactable) return day;
        return 0;
    }

    void TakeTodays() {
        Tap(Concat("Days/Day", OfferedDay()));
        StepSeconds(1.5);
        PressEscape();
        StepSeconds(1);
    }
};

TEST_F(DailyRewardTest, SevenDaysInARowBringSevenRewardsAndTheEighthBeginsAnew) {
    struct Day {
        const char* date;
        int tile, coins, diamonds, teabreaks;
    };
    const Day days[] = {
        {"28/02/2030", 1, 300, 20, 0},  // a newcomer's own
        {"01/03/2030", 2, 0, 5, 0},    {"02/03/2030", 3, 0, 0, 1},  {"03/03/2030", 4, 400, 0, 0},
        {"04/03/2030", 5, 0, 0, 0},    {"05/03/2030", 6, 0, 10, 0}, {"06/03/2030", 7, 800, 20, 0},
        {"07/03/2030", 1, 150, 0, 0},
    };
    for (const auto& [date, tile, coins, diamonds, teabreaks] : days) {
        SCOPED_TRACE(date);
        const int hadCoins = M::PP()->GetVirtualCurrency(), hadDiamonds = M::PP()->GetPremiumCurrency();
        const int hadTeabreaks = M::PP()->GetBoosterCount("teabreak");
        VisitTheMapOn(date);
        EXPECT_EQ(OfferedDay(), tile);
        TakeTodays();
        EXPECT_FALSE(Days().IsListed());
        VisitTheMapOn(date);
        EXPECT_EQ(OfferedDay(), 0) << "it has been taken";
        EXPECT_EQ(M::PP()->GetVirtualCurrency(), hadCoins + coins);
        EXPECT_EQ(M::PP()->GetPremiumCurrency(), hadDiamonds + diamonds);
        EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), hadTeabreaks + teabreaks);
    }
}

TEST_F(DailyRewardTest, WhatWasNotTakenIsOfferedAgainAndWhatWasTakenIsNot) {
    VisitTheMapOn("01/03/2030");
    RestartOnTheMapOn("01/03/2030");
    EXPECT_EQ(OfferedDay(), 1);
    RestartOnTheMapOn("02/03/2030");
    EXPECT_EQ(OfferedDay(), 1) << "the week waits";

    const int coins = M::PP()->GetVirtualCurrency();
    Tap("Days/Day1");
    Tap("Days/Day1");
    RestartOnTheMapOn("02/03/2030");  // before the present was seen
    EXPECT_EQ(OfferedDay(), 0);
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
    RestartOnTheMapOn("03/03/2030");
    EXPECT_EQ(OfferedDay(), 2);
}

TEST_F(DailyRewardTest, TheBackKeyTakesItToo) {
    const int coins = M::PP()->GetVirtualCurrency();
    VisitTheMapOn("01/03/2030");
    PressEscape();
    PressEscape();
    StepSeconds(1.5);
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
    EXPECT_TRUE(Present().IsListed());
    EXPECT_EQ(M::MM()->GetContentType(), ContentType::MapMenu);
}

TEST_F(DailyRewardTest, WhoComesBackAfterAWeekIsWelcomedAndBeginsAnew) {
    VisitTheMapOn("01/03/2030");
    TakeTodays();
    VisitTheMapOn("02/03/2030");
    TakeTodays();
    const int coins = M::PP()->GetVirtualCurrency();

    VisitTheMapOn("09/03/2030");
    EXPECT_TRUE(Present().IsListed());
    EXPECT_FALSE(Days().IsListed());
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 500);
    PressEscape();
    StepSeconds(1);
    EXPECT_EQ(OfferedDay(), 1);
}

TEST_F(DailyRewardTest, WhatYesterdaysTasksHadEarnedIsHandedOverBeforeTheDaysPresent) {
    using enum DailyTaskDifficulty;
    const auto wealth = [] { return M::PP()->GetVirtualCurrency() + M::PP()->GetPremiumCurrency(); };
    M::PP()->SetCurrentLevel("2_3");
    VisitTheMapOn("01/03/2030");
    TakeTodays();

    struct Case {
        const char* nextDay;
        int tasksTaken, tile, award;
    };
    for (const auto& [nextDay, tasksTaken, tile, award] : {Case{"02/03/2030", 0, 2, 150}, {"03/03/2030", 2, 3, 3}}) {
        SCOPED_TRACE(nextDay);
        DailyTasksManager& tasks = *M::DailyTasksManager();
        M::PP()->SetNewDailyTasks({"task_serve_guests", "task_play_levels", "task_win_levels"}, {Easy, Easy, Easy});
        tasks.ActivateCurrentDailyTask(true);
        for (int taken = 0; taken < tasksTaken; ++taken) tasks.ChangeCurrentDailyTaskToNext();
        tasks.CurrentDailyTask()->IncreaseProgressByValue(tasks.CurrentDailyTask()->Goal());

        const int before = wealth();
        RestartOnTheMapOn(nextDay);
        EXPECT_TRUE(Present().IsListed());
        EXPECT_GE(wealth(), before + award);
        EXPECT_EQ(wealth() > before + award, tasksTaken == 2) << "the gift for all three";
        EXPECT_FALSE(M::DailyTasksManager()->HasGift());
        EXPECT_EQ(M::PP()->GetDailyTasks()->currentIndex, 0);

        PressEscape();
        StepSeconds(1);
        EXPECT_EQ(OfferedDay(), tile);
        TakeTodays();
    }
}

TEST_F(DailyRewardTest, AWelcomeThatFoundTheMapBusyComesAtTheNextVisit) {
    VisitTheMapOn("01/03/2030");
    TakeTodays();
    M::TimeManager()->testDateNow = "09/03/2030";
    Play(ContentType::MainMenu);
    Play(ContentType::MapMenu);
    M::UI()->settingsPopup->Open();
    StepSeconds(3);
    EXPECT_FALSE(Present().IsListed());
    const int coins = M::PP()->GetVirtualCurrency();
    RestartOnTheMapOn("09/03/2030");  // the player has given up meanwhile
    EXPECT_TRUE(Present().IsListed());
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins);
    RestartOnTheMapOn("09/03/2030");
    EXPECT_FALSE(Present().IsListed());
}

}  // namespace
