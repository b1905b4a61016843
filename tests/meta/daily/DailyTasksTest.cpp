/*
 * Runs the daily tasks and the daily reward inside a started game. A test puts a task into the
 * profile, activates it and raises game events, then reads the progress back from the profile and
 * the completed ids from a listener. That listener is subscribed in SetUp after the game has
 * started, since it hangs on the running game's event manager. Later tests change content files,
 * the player's level or the clock's date instead, and check how the tasks and the reward index
 * follow.
 */
#include "core/EventManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "level/BonusType.h"
#include "level/LevelManager.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/DailyTasksSheet.h"
#include "meta/daily/TimeManager.h"
#include "support/GameTest.h"
#include "world/items/Item.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

using testing::ElementsAre;
using testing::SizeIs;

namespace {

class DailyTasksTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGame(FREE_TO_PLAY);
        M::EM()->DailyTaskCompleted.Subscribe(&listener,
                                              [this](const std::string& id, int) { completed.push_back(id); });
    }

    static DailyTasksManager& Tasks() { return *M::DailyTasksManager(); }
    static int Progress() { return M::PP()->GetDailyTasks()->currentProgress; }

    // As if it had been drawn first.
    static void Assign(const std::string& id, DailyTaskDifficulty difficulty = DailyTaskDifficulty::Easy) {
        using enum DailyTaskDifficulty;
        // Two fixed easy tasks fill up the day's three, so after id come task_play_levels and then
        // task_win_levels. The profile must hold all three before the activation, which takes the
        // current task from there.
        M::PP()->SetNewDailyTasks({id, "task_play_levels", "task_win_levels"}, {difficulty, Easy, Easy});
        Tasks().ActivateCurrentDailyTask(true);
    }

    Tracked listener;
    std::vector<std::string> completed;
};

TEST_F(DailyTasksTest, EachKindCountsWhatItAsksForAndNothingElse) {
    EventManager& events = *M::EM();
    Order order;
    Object* const thing = Object::Create("Thing");
    auto& place = *thing->Add<OrderTarget>();
    auto& item = *thing->Add<Item>();
    const std::string cafe = PlayerProfile::GetLocationNameFromLocationNumber(1);
    const std::string inn = PlayerProfile::GetLocationNameFromLocationNumber(2);
    struct Case {
        const char* task;
        std::function<void()> counts, doesNot;
    };
    // The two events of a case differ in little more than the thing under test. A boat counts even
    // with the flag false, while a table with the flag true does not, so for task_serve_boats the
    // target's type decides and not the flag.
    const Case cases[] = {
        {"task_serve_guests", [&] { events.OnOrderComplete(&order, true); },
         [&] { events.OnOrderComplete(&order, false); }},
        {"task_serve_at_cafe", [&] { events.OnOrderCompleteOnLocation(&order, true, &place, cafe); },
         [&] { events.OnOrderCompleteOnLocation(&order, true, &place, inn); }},
        {"task_serve_boats",
         [&] { place.type = OrderTargetType::Boat, events.OnOrderCompleteOnLocation(&order, false, &place, inn); },
         [&] { place.type = OrderTargetType::Table, events.OnOrderCompleteOnLocation(&order, true, &place, inn); }},
        {"task_quick_service", [&] { events.OnBonusEarned(BonusType::QuickService, 1, 5); },
         [&] { events.OnBonusEarned(BonusType::Combo, 1, 5); }},
        {"task_cook_food", [&] { item.type = ItemType::Food, events.OnCookerItemPicked(nullptr, &item); },
         [&] { item.type = ItemType::Default, events.OnCookerItemPicked(nullptr, &item); }},
        {"task_play_levels", [&] { events.OnLevelStarted("1_1"); },
         [&] {
             // Neither level 0_1 nor a run with cutsceneOnJournal counts as played. The last
             // BeginRun puts an ordinary run back, because counts starts the same 1_1 right
             // afterwards and has to reach 1.
             events.OnLevelStarted("0_1");
             M::LM()->BeginRun({.cutsceneOnJournal = true});
             events.OnLevelStarted("1_1");
             M::LM()->BeginRun({});
         }},
    };
    for (const auto& [task, counts, doesNot] : cases) {
        Assign(task);
        // The event that must not count goes first, from the 0 of a fresh assignment, so a wrong
        // count shows at once and is not hidden in the sum.
        doesNot();
        EXPECT_EQ(Progress(), 0) << task;
        counts();
        EXPECT_EQ(Progress(), 1) << task;
    }
}

TEST_F(DailyTasksTest, ATaskIsCompletedOnceAndTheNextBeginsAtNothing) {
    Assign("task_earn_coins");
    M::PP()->AddVirtualCurrency(700, "", "");
    Tasks().ActivateCurrentDailyTask(false);  // the same day's next visit to the map
    M::PP()->AddVirtualCurrency(700, "", "");
    M::PP()->AddVirtualCurrency(700, "", "");
    EXPECT_THAT(completed, ElementsAre("task_earn_coins"));
    // Three payments make 2100 coins, yet the progress is 1400: activating again in between does
    // not count a payment twice, and the payment after the completion is not added.
    EXPECT_EQ(Progress(), 1400);

    Tasks().ChangeCurrentDailyTaskToNext();
    EXPECT_EQ(Tasks().CurrentDailyTask()->Id(), "task_play_levels");
    EXPECT_EQ(Progress(), 0);
    // Coins mean nothing to task_play_levels, and the finished coin task no longer listens, so the
    // progress stays at 0.
    M::PP()->AddVirtualCurrency(700, "", "");
    EXPECT_EQ(Progress(), 0);
}

TEST_F(DailyTasksTest, AGoalIsReadAsASpreadsheetWritesIt) {
    // The goal is text in the sheet, here with a thousands separator and a decimal part. Assign
    // uses the easy difficulty by default, which is why paramsEasy is the column to change.
    M::MM()->dailyTasksSheet->rows["task_earn_coins"].paramsEasy = {"1,500.0"};
    Assign("task_earn_coins");
    EXPECT_EQ(Tasks().CurrentDailyTask()->Goal(), 1500);
}

TEST_F(DailyTasksTest, ARowOfWinsBeginsAnewAfterALoss) {
    Assign("task_win_in_a_row", DailyTaskDifficulty::Medium);
    // The loss on 1_2 ends the row that 1_1 began. The win on 1_2 is then the first of a new row
    // and completes nothing, and the win on 1_3 is the second and completes the task.
    M::EM()->OnLevelComplete("1_1", true, std::array<bool, 5>());
    M::EM()->OnLevelFailed("1_2");
    M::EM()->OnLevelComplete("1_2", true, std::array<bool, 5>());
    EXPECT_THAT(completed, SizeIs(0));
    M::EM()->OnLevelComplete("1_3", true, std::array<bool, 5>());
    EXPECT_THAT(completed, SizeIs(1));
}

TEST_F(DailyTasksTest, ASwapBringsATaskThatIsNotAmongTheDaysThree) {
    bool isSorted = true;
    for (int round = 0; round < 10; ++round) {
        Tasks().RandomizeAndActivateNewDailyTasks();
        // This has to be a copy: ChangeDailyTask replaces an id in the profile, and the new one is
        // compared with all three old ones, including the one it replaced.
        const PlayerProfile::Ids before = M::PP()->GetDailyTasks()->ids;
        EXPECT_THAT(std::set(before.begin(), before.end()), SizeIs(3));
        // One draw may come out sorted by chance, so the flag is gathered over ten rounds and a
        // single unsorted one is enough.
        isSorted &= std::ranges::is_sorted(M::PP()->GetDailyTasks()->difficulties);
        Tasks().ChangeDailyTask(0);
        const PlayerProfile::Ids& after = M::PP()->GetDailyTasks()->ids;
        EXPECT_EQ(std::ranges::count(before, after[0]), 0);
        EXPECT_TRUE(M::PP()->IsDailyTaskChanged());
    }
    EXPECT_FALSE(isSorted) << "they come as they were drawn";
}

TEST_F(DailyTasksTest, ARecordWithoutAnIdIsNoFourthTask) {
    WriteContent("resources/Records/DailyTasks/task_cook_food.json", R"({"taskType": "DailyTaskPrepareFood"})");
    // Drops what is already loaded, so that the restarted game reads the record just written.
    Resources::ForgetAll();
    RestartGame();
    Assign("task_earn_coins");
    // The day holds three tasks, so the third step goes past the last one. A record without an id
    // must not turn up there as a fourth.
    for (int task = 0; task < 3; ++task) Tasks().ChangeCurrentDailyTaskToNext();
    EXPECT_EQ(Tasks().CurrentDailyTask(), nullptr);
}

TEST_F(DailyTasksTest, WaitForAConfigurationThatCannotBeRead) {
    Assign("task_play_levels");
    M::PP()->Save();
    // Copied before the restart, so that the ids read afterwards are compared with the ones that
    // were saved.
    const PlayerProfile::Ids ids = M::PP()->GetDailyTasks()->ids;
    WriteContent("resources/Config/Balance.template.json", "{");
    Resources::ForgetAll();
    RestartGame();
    EXPECT_EQ(M::PP()->GetDailyTasks()->ids, ids);
    TakeErrors();
}

TEST_F(DailyTasksTest, OnceTheStoryHasBroughtThemTheyStay) {
    // Listed in the order the story takes, which is not the order of the numbers: 4_1 is still
    // locked while 2_3 is unlocked. Comparing episode numbers would get this wrong.
    const std::pair<const char*, bool> way[] = {{"1_6", false}, {"4_1", false}, {"2_2", false},
                                                {"2_3", true},  {"4_2", true},  {"4_3", true}};
    for (const auto& [level, unlocked] : way) {
        M::PP()->SetCurrentLevel(level);
        EXPECT_EQ(DailyTasksManager::DailyTasksUnlocked(), unlocked) << level;
    }
}

TEST_F(DailyTasksTest, DaysInARowAdvanceTheRewardAndAGapOrAClockTurnedBackBeginsItAnew) {
    std::vector<bool> away;
    M::EM()->NewDay.Subscribe(&listener, [&](bool wasAway) { away.push_back(wasAway); });
    MainManager::Config->rewardedDaysCap = 7;
    TimeManager& clock = *M::TimeManager();
    const auto indexOn = [&](const char* date) {
        // The date is written day first, so 01/05 and 02/05 are neighbouring days.
        clock.testDateNow = date;
        clock.DailyCheck();
        M::PP()->SetDailyRewardWaiting(false);  // the player takes it
        return M::PP()->GetCurrentRewardIndex();
    };
    EXPECT_EQ(indexOn("01/05/2030"), 1);
    EXPECT_EQ(indexOn("02/05/2030"), 2);
    EXPECT_EQ(indexOn("02/05/2030"), 2);
    EXPECT_EQ(indexOn("04/05/2030"), 1);
    EXPECT_EQ(indexOn("05/05/2030"), 2);
    EXPECT_EQ(indexOn("04/05/2030"), 1);
    // Six checks raise five events, as the second check on 02/05 begins no new day. The jump to
    // 04/05 and the step back from 05/05 to 04/05 report true, the others false.
    EXPECT_THAT(away, ElementsAre(false, false, true, false, true));

    const int coins = M::PP()->GetVirtualCurrency();
    // From 04/05 to 09/05 is a gap again, and this time the coins are compared, which is why they
    // are read just before.
    indexOn("09/05/2030");
    EXPECT_GT(M::PP()->GetVirtualCurrency(), coins) << "the present for who comes back";
}

}  // namespace
