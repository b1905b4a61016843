#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTaskGift.h"
#include "meta/daily/DailyTaskPanel.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/DailyTasksPopup.h"
#include "meta/economy/RewardPopup.h"
#include "support/InterfaceTest.h"
#include "ui/widgets/Text.h"

namespace {

class DailyTasksPopupTest : public InterfaceTest {
protected:
    void SetUp() override {
        StartAtRest(FREE_TO_PLAY);
        Play(ContentType::MapMenu);
        using enum DailyTaskDifficulty;
        M::PP()->SetNewDailyTasks({"task_serve_guests", "task_win_levels", "task_play_levels"}, {Medium, Easy, Easy});
        M::PP()->Save();
        Popup().Open();
        Settle();
    }

    static DailyTasksPopup& Popup() { return *M::UI()->dailyTasksPopup; }
    static DailyTaskPanel& Panel(int number) { return *Popup().dailyTaskPanels[number]; }
    static bool CanOpen(const DailyTaskGift& gift) { return gift.object->IsActiveSelf() && gift.button->interactable; }

    void FinishTask() {
        DailyTask& task = *M::DailyTasksManager()->CurrentDailyTask();
        task.IncreaseProgressByValue(task.Goal());
        Popup().Refresh();
    }

    void OpenGift(std::string_view path) {
        Tap(path);
        Tap(path);
        StepSeconds(1.5);
        EXPECT_TRUE(M::UI()->rewardPopup->IsListed());
        PressEscape();
        Settle();
    }
};

TEST_F(DailyTasksPopupTest, ShowsOneTaskAtATimeAndPaysEachOnce) {
    M::DailyTasksManager()->CurrentDailyTask()->IncreaseProgressByValue(3);
    Popup().Refresh();
    EXPECT_EQ(Panel(0).progressText->GetText(), "3 / 30");
    EXPECT_FALSE(CanOpen(*Panel(0).gift));
    EXPECT_TRUE(Panel(1).lockIcon->object->IsActiveSelf());

    FinishTask();
    const int coins = M::PP()->GetVirtualCurrency(), diamonds = M::PP()->GetPremiumCurrency();
    OpenGift("Task1/Gift");
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds + 2);
    EXPECT_FALSE(Panel(0).gift->object->IsActiveSelf());
    EXPECT_EQ(Panel(1).progressText->GetText(), "0 / 1");
    EXPECT_NEAR(Popup().allCompletedProgressSlider->Fraction(), 1 / 3., .01);
}

TEST_F(DailyTasksPopupTest, TheGiftForAllThreeOpensOnceAndNoNewTasksComeThatDay) {
    for (const char* gift : {"Task1/Gift", "Task2/Gift", "Task3/Gift"}) {
        EXPECT_FALSE(CanOpen(*Popup().allCompletedGift));
        FinishTask();
        OpenGift(gift);
    }
    Popup().Close();
    Settle();
    Popup().Open();
    Settle();
    const int diamonds = M::PP()->GetPremiumCurrency(), coins = M::PP()->GetVirtualCurrency();
    OpenGift("All/Gift");
    EXPECT_GT(M::PP()->GetPremiumCurrency() + M::PP()->GetVirtualCurrency(), diamonds + coins);

    RestartGame();
    Play(ContentType::MapMenu);
    Popup().Open();
    EXPECT_FALSE(Popup().allCompletedGift->object->IsActiveSelf());
    EXPECT_EQ(M::DailyTasksManager()->CurrentDailyTask(), nullptr);
}

TEST_F(DailyTasksPopupTest, WhatAGiftHeldIsShownAlsoWhenTheTasksAreClosedAtOnce) {
    FinishTask();
    Tap("Task1/Gift");
    PressEscape();
    Popup().Open();
    StepSeconds(1.5);
    EXPECT_TRUE(M::UI()->rewardPopup->IsListed());
}

TEST_F(DailyTasksPopupTest, PastMidnightItShowsTheNewDaysTasksAndTheOldOnesArePaid) {
    M::PP()->SetCurrentLevel("2_3");
    FinishTask();
    const int coins = M::PP()->GetVirtualCurrency();
    Time::Sleep(24 * 3600);
    StepSeconds(1);
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins + 300);
    EXPECT_THAT(Panel(0).progressText->GetText(), testing::StartsWith("0 / "));
    EXPECT_TRUE(Panel(1).lockIcon->object->IsActiveSelf());
}

TEST_F(DailyTasksPopupTest, AnAdvertSwapsAnUnfinishedTaskOnce) {
    Tap("Task1/Swap");
    ASSERT_TRUE(StepUntil([] { return M::PP()->IsDailyTaskChanged(); }));
    Settle();
    EXPECT_NE(M::PP()->GetCurrentDailyTaskId(), "task_serve_guests");
    EXPECT_EQ(M::PP()->GetCurrentDailyTaskDifficulty(), DailyTaskDifficulty::Medium);
    EXPECT_FALSE(Panel(0).ADButton->object->IsActiveSelf());

    FinishTask();
    OpenGift("Task1/Gift");
    EXPECT_TRUE(Panel(1).ADButton->object->IsActiveSelf());
    FinishTask();
    EXPECT_FALSE(Panel(1).ADButton->object->IsActiveSelf()) << "its gift would go with it";
}

TEST_F(DailyTasksPopupTest, ATaskThatIsFinishedDuringTheAdvertStays) {
    Tap("Task1/Swap");
    FinishTask();
    StepSeconds(10);
    EXPECT_EQ(M::PP()->GetCurrentDailyTaskId(), "task_serve_guests");
    OpenGift("Task1/Gift");
}

TEST_F(DailyTasksPopupTest, AnotherPlayersEventsCountForTheirOwnTasks) {
    M::PP()->AddSlot("Ben");
    M::PP()->SelectSlot(1);
    M::EM()->OnOrderComplete(nullptr, true);
    M::PP()->SelectSlot(0);
    EXPECT_EQ(M::PP()->GetDailyTasks()->currentProgress, 0);
    M::EM()->OnOrderComplete(nullptr, true);
    EXPECT_EQ(M::PP()->GetDailyTasks()->currentProgress, 1) << "without a visit to the map";
}

}  // namespace
