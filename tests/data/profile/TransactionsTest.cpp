/*
 * Checks that a save made in the middle of a payment already holds the finished payment. The
 * fixture subscribes a handler that saves on money, task and day events, so saves fall inside the
 * calls under test. Each case then runs through SlotsAfterEachSave, and the slots it returns are
 * compared with what the store holds at the end.
 */
#include "core/EventManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/files/Store.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardManager.h"
#include "support/GameTest.h"
#include "support/KillAtEachSave.h"

namespace {

// A rich player, and somebody who saves whenever money moves, a task is done or a day begins.
class TransactionsTest : public GameTest {
protected:
    void SetUp() override {
        StartGame(FREE_TO_PLAY);
        PlayerProfile::Slot& slot = M::PP()->GetSelectedSlot();
        // Ample balances, since the cases run one after another on this same slot and none begins
        // with a fresh one.
        slot.gold = slot.coins = 5000;
        EventManager& events = *M::EM();
        const auto saveOn = [this](auto&... event) { (event.Subscribe(&saver, [] { M::PP()->Save(); }), ...); };
        saveOn(events.VirtualCurrencyEarned, events.VirtualCurrencySpent, events.PremiumCurrencyEarned,
               events.PremiumCurrencySpent, events.DailyTaskCompleted, events.NewDay);

        using enum DailyTaskDifficulty;
        M::PP()->SetNewDailyTasks({"task_earn_coins", "task_play_levels", "task_win_levels"}, {Easy, Easy, Easy});
        M::DailyTasksManager()->ActivateCurrentDailyTask(true);
    }

    Tracked saver;
};

TEST_F(TransactionsTest, AKillAtAnySaveLeavesAllOfAPaymentOrNothing) {
    PurchaseManager& shop = *M::PurchaseManager();
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"coins that a task counts", [] { M::PP()->AddVirtualCurrency(100, "", ""); }},
        {"coins that complete a task", [] { M::PP()->AddVirtualCurrency(5000, "", ""); }},
        {"a prize in diamonds", [] { M::PP()->AddPremiumCurrency(5, "", ""); }},
        {"a booster", [&] { shop.PurchaseBooster("", "lantern", 1, 10); }},
        {"lives", [&] { shop.PurchaseLives("", 1, 10); }},
        {"an upgrade", [&] { shop.PurchaseUpgrade("", "", 10, [] { M::PP()->BuyUpgrade("cafe_oven"); }); }},
        {"a reward of several things",
         [] {
             RewardManager::GrantContent({"CC_40", "PC_7", "lantern_1", "InfiniteLHearts_30"}, "", "");
         }},
        {"a new day",
         [] {
             // The date stays changed afterwards, so this case stands last and the ones before it
             // run on the ordinary day.
             M::TimeManager()->testDateNow = "01/01/2100";
             M::TimeManager()->DailyCheck();
         }},
    };
    for (const auto& [what, pay] : cases) {
        const std::vector<std::string> found = SlotsAfterEachSave(pay);
        // Without this a payment that saved nothing would pass, as the loop below would have
        // nothing to compare.
        EXPECT_THAT(found, testing::Not(testing::IsEmpty())) << what;
        for (const std::string& slot : found) EXPECT_EQ(slot, Store::GetText("PlayerProfile0")) << what;
    }
}

}  // namespace
