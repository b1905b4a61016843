/*
 * Builds achievements from short text lines, raises game events by hand and checks how far each
 * count moves. Start writes the lines as the game's configuration and launches it, so the
 * achievements under test are created and subscribed as in the real game. Changes then reports the
 * difference since its last call, which also catches counts that should have stayed still. The
 * other tests cover repairing counts from saved results, unlocking, claiming, resets, player slots
 * and scenes that are watched again.
 */
#include "meta/achievements/Achievement.h"

#include "core/config/ConfigManager.h"
#include "data/profile/ProfileTest.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "level/BonusType.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

using testing::ElementsAre;

// Start has to come first in a test: the achievements belong to the configuration that it loads.
class AchievementTest : public ProfileTest {
protected:
    // A line each: "Tea = AchievementServeNItems 10 50, "itemNames": ["Tea"]".
    void Start(std::string_view edition, const Texts& achievements) {
        std::string list;
        for (const std::string& line : achievements) {
            // A line without a comma yields its full length here, so the goals run to its end and
            // the part pasted in below is empty.
            const size_t comma = std::min(line.find(','), line.size());
            // Split at the spaces, "Tea = AchievementServeNItems 10 50" gives the title at 0, the
            // equals sign at 1, the kind at 2 and the goals from 3 on.
            const Texts words = Split(line.substr(0, comma), ' ');
            Texts stages;
            for (size_t word = 3; word < words.size(); ++word)
                stages.push_back(Concat(R"({"goal": )", words[word], '}'));
            // The example above Start becomes {"name": "Tea", "AchievementServeNItems": {"title":
            // "Tea", "stages": [{"goal": 10}, {"goal": 50}], "itemNames": ["Tea"]}}. The rest of
            // the line is pasted in with its leading comma, so it must be valid JSON.
            list += Concat(R"({"name": ")", words[0], R"(", ")", words[2], R"(": {"title": ")", words[0],
                           R"(", "stages": [)", Join(stages, ", "), ']', line.substr(comma), "}},\n");
        }
        // Has to be written before the game starts, which is when the configuration is read.
        WriteContent("resources/Config/Achievements.template.json",
                     Concat(R"({"AchievementsConfig": {}, "children": [)", list, "]}"));
        edition == PREMIUM ? StartPremium() : StartFreeToPlay();
        // Takes the counts at the start as the base, so that the first real call reports only what
        // the test has done.
        Changes();
    }

    static const std::vector<Ref<Achievement>>& All() { return M::CFG()->achievementConfig->achievements; }
    // The title must be one that was given to Start, since the result of the search is used
    // without a check.
    static Achievement& Get(std::string_view title) {
        return **std::ranges::find(All(), title, [](const Achievement* achievement) { return achievement->title; });
    }

    // "Tea +2", for each whose count has changed since the last call.
    Texts Changes() {
        Texts changes;
        // Follows the order of the configuration, so expected texts must list the titles in the
        // order they were given to Start.
        for (Achievement* achievement : All()) {
            // Stores the new count and subtracts the old one in one go; a title seen for the first
            // time counts from 0. From 10 to 13 gives "Tea +3", and a fall from 2 to 0 gives "Tea
            // -2", the minus coming from the number itself.
            const int change = achievement->count - std::exchange(_counts[achievement->title], achievement->count);
            if (change) changes.push_back(Concat(achievement->title, change > 0 ? " +" : " ", change));
        }
        return changes;
    }

private:
    // The counts at the last call of Changes, by title, so titles must be unique within a test.
    std::map<std::string, int> _counts;
};

// Everything in the game that an achievement may count, beside those that then do.
TEST_F(AchievementTest, EachKindCountsWhatItAsksForAndNothingElse) {
    // The goals lie beyond what the rows add up to, so no stage is reached on the way. Workshop,
    // for example, gets 500 + 900 + 800 = 2200 of 9999.
    Start(
        PREMIUM,
        {
            "Items = AchievementPickUpNItems 99",
            "Buns = AchievementPickUpNItems 99, \"itemNames\": [\"Bun\"]",
            "Teas = AchievementServeNItems 99, \"itemNames\": [\"Tea\", \"Tea\", \"Cake\"]",
            "NoItems = AchievementServeNItems 99",
            "Orders = AchievementServeItemsToOrderTarget 99, \"countAllOrderTargets\": true",
            "BoatOrders = AchievementServeItemsToOrderTarget 99, \"orderTargetType\": \"Boat\"",
            "Boats = AchievementServeOrderTargetsOfType 99, \"orderTargetType\": \"Boat\"",
            "Rooms = AchievementServeOrderTargetsOfType 99, \"orderTargetType\": \"HotelRoom\"",
            "Content = AchievementServeSatisfied 99",
            "Lost = AchievementDontServeCustomers 99",
            "Carts = AchievementSpawnOrderTargets 99",
            "Combos = AchievementGetBonuses 99, \"bonusType\": \"Combo\"",
            "BonusScore = AchievementEarnCoinsForBonuses 99",
            "Gulls = AchievementGetCritters 99",
            "Objectives = AchievementBeatSideObjectives 99",
            "GullLevels = AchievementCrittersOnAllLevels 99",
            "ObjectiveLevels = AchievementUniqueSideObjectives 99",
            "TwoStars = AchievementGetStars 99, \"requiredStars\": 2",
            "Results = AchievementEarnDiamonds 99",
            "First = AchievementCompleteLevel 99, \"levelTypes\": [\"TM\"]",
            "Again = AchievementCompleteLevel 99, \"levelTypes\": [\"TM\", \"ML\"], \"completeCondition\": \"Replay\"",
            "Named = AchievementCompleteLevel 99, \"levelNames\": [\"4_1\"], \"levelTypes\": [\"TM\"], "
            "\"completeCondition\": \"Any\"",
            "NoLevels = AchievementCompleteLevel 99",
            "InRow = AchievementWinLevelsInRow 99",
            "InDay = AchievementWinLevelsInDay 99",
            "Boosted = AchievementWinLevelAfterUsingBooster 99, \"boosterId\": \"lantern\"",
            "Taught = AchievementCompleteTutorial 99",
            "Scenes = AchievementWatchCutscenes 99, \"levelTypes\": [\"CS\"]",
            "Days = AchievementPlayConsecutiveDays 99",
            "Tasks = AchievementCompleteDailyTasks 99",
            "Earned = AchievementEarnCoins 99",
            "Diamonds = AchievementGetDiamonds 99",
            "Spent = AchievementSpendPremiumCurrency 99",
            "Workshop = AchievementSpendCoinsOnUpgrades 9999",
            "Episodes = AchievementBuyAllUpgradesForEpisodes 99",
            "Parlour = AchievementPurchaseAllCollectibles 99",
            "Posters = AchievementUnlockAllStoryAchievements 99",
        });

    EventManager& events = *M::EM();
    LevelManager& level = *M::LM();
    Item *tea = Object::Create("Tea")->Add<Item>(), *bun = Object::Create("Bun")->Add<Item>();
    Operative* const mara = Object::Create("Mara")->Add<Operative>();
    Customer* const guest = Object::Create("Fisher")->Add<Customer>();
    // Boats and BoatOrders can count this guest, while Rooms, which asks for a hotel room, must
    // stay at zero throughout.
    guest->visitedTargetsTypes = {OrderTargetType::Table, OrderTargetType::Boat};
    Order order;
    order.customer = guest;
    // The two rows that use this mark the border: a satisfaction of exactly 4 is not enough for
    // Content, 4.1 is.
    const auto paysWith = [&](float hearts) {
        guest->satisfaction = hearts;
        events.OnCustomerPaid(guest);
    };
    // The array holds three stars, then the critter, then the side objective. The star is put into
    // the record before the event is raised, because the listeners must find the level won.
    const auto ends = [&](const char* id, bool first, std::array<bool, 5> earned) {
        events.OnLevelStarted(id);
        Level(id).stars[0] = 0;
        events.OnLevelComplete(id, first, earned);
    };
    // Changes the slot without raising an event, so Episodes moves only with the next purchase
    // that is reported.
    const auto buyAllOfTheCafe = [] {
        for (const auto& [id, offer] : M::MM()->upgradesSheet->rows)
            if (offer.locationNumber == "1") Slot().upgrades.Set(id, offer.MaxLevel());
    };
    // Loads the stories as unlocked without a notice; Posters looks at them when the next unlock
    // is reported, which is why the same event stands in the table before and after this.
    const auto unlockStories = [] {
        for (StoryAchievement* story : M::CFG()->storyAchievementsConfig->storyAchievements) story->LoadState(1, false);
    };

    // A step and the changes expected from it, as Changes joined by commas; an empty text means
    // that nothing may move.
    struct Happening {
        std::function<void()> happens;
        std::string counts;
    };
    // The rows build on one another and cannot be reordered. InDay, for example, collects six wins
    // before the new day takes 6 away, and Days goes 1, 2 and, when the row of days is broken,
    // back to 1. A booster that was used adds nothing to Boosted until lantern is the chosen one.
    const Happening happenings[] = {
        {[&] { events.OnItemPicked(mara, tea); }, "Items +1"},
        {[&] { events.OnItemPicked(mara, bun); }, "Items +1, Buns +1"},
        {[&] {
             // Teas names Tea twice, and each mention counts, so a single tea gives 2. The bun is
             // not on its list, and NoItems, which names nothing, does not move.
             events.OnOrderService(mara, &order, Items{tea, bun});
         },
         "Teas +2"},
        {[&] { events.OnOrderComplete(&order, true); }, "Orders +1, BoatOrders +1"},
        {[&] { events.OnOrderComplete(&order, false); }, "Lost +1"},
        {[&] { paysWith(4); }, "Boats +1"},
        {[&] { paysWith(4.1f); }, "Boats +1, Content +1"},
        {[&] { events.OnOrderTargetSpawned(nullptr, nullptr); }, "Carts +1"},
        {[&] { events.OnBonusEarned(BonusType::Combo, 2, 20); }, "Combos +1, BonusScore +20"},
        {[&] { events.OnBonusEarned(BonusType::AllClean, 1, 25); }, "BonusScore +25"},
        {[&] { events.OnCritterFound("1_2"); }, "Gulls +1"},
        {[&] { events.OnSideObjectiveComplete(nullptr, true); }, "Objectives +1"},
        {[&] { events.OnSideObjectiveComplete(nullptr, false); }, ""},
        {[&] { events.OnTutorialFinished(true); }, ""},
        {[&] { events.OnTutorialFinished(false); }, "Taught +1"},
        {[&] { events.OnCutsceneWatchedFirstTime("1_2", TimelineType::Intro, "TM"); }, ""},
        {[&] { events.OnCutsceneWatchedFirstTime("0_1", TimelineType::Intro, "CS"); }, "Scenes +1"},

        {[&] {
             // Two stars and the critter are three results. The level is won for the first time,
             // so First counts it and Again does not.
             ends("1_2", true, {true, true, false, true, false});
         },
         "GullLevels +1, TwoStars +1, Results +3, First +1, InRow +1, InDay +1"},
        {[&] { ends("4_1", true, {}); }, "Named +1, InRow +1, InDay +1"},
        {[&] { events.OnLevelFailed("1_3"); }, "InRow -2"},
        {[&] { level.boosterWasUsed = true; }, ""},
        {[&] { ends("1_4", false, {}); }, "InRow +1, InDay +1"},  // won, but without its objective
        {[&] { ends("1_4", true, {}); }, "First +1, Again +1, InRow +1, InDay +1"},
        {[&] {
             // The third star and the objective make two results. The level was won before, so
             // this time Again counts it; one star alone is too few for TwoStars.
             ends("1_2", false, {false, false, true, false, true});
         },
         "ObjectiveLevels +1, Results +2, Again +1, InRow +1, InDay +1"},
        {[&] { M::BoosterManager()->choosenBoosterId = "lantern"; }, ""},
        {[&] { ends("1_13", true, {}); }, "InRow +1, InDay +1, Boosted +1"},
        {[&] { level.gameplayStarted = true; }, ""},
        {[&] { ends("1_3", false, {}); }, ""},  // its gameplay ended below the goal

        {[&] { events.OnNewDay(false); }, "InDay -6, Days +1"},
        {[&] { events.OnNewDay(false); }, "Days +1"},
        {[&] { events.OnNewDay(true); }, "Days -1"},
        {[&] { events.OnDailyTaskCompleted("task", 1); }, "Tasks +1"},
        {[&] { events.OnVirtualCurrencyEarned(30, "", ""); }, "Earned +30"},
        {[&] { events.OnVirtualCurrencySpent(30, "", ""); }, ""},
        {[&] {
             // The same event gave 30 a few rows earlier; once unsubscribed, the achievement must
             // ignore it.
             Get("Earned").UnsubscribeFromEvents();
             events.OnVirtualCurrencyEarned(30, "", "");
         },
         ""},
        {[&] { events.OnPremiumCurrencyEarned(7, "", ""); }, "Diamonds +7"},
        {[&] { events.OnPremiumCurrencySpent(5, "", ""); }, "Spent +5"},
        {[&] { events.OnPremiumCurrencySpent(0, "", ""); }, ""},
        {[&] { events.OnUpgradeBought("cafe_tea", 1); }, "Workshop +500"},
        {[&] { buyAllOfTheCafe(); }, ""},
        {[&] { events.OnUpgradeBought("cafe_tea", 2); }, "Workshop +900, Episodes +1"},
        {[&] { events.OnUpgradeBought("inn_tray", 0); }, "Workshop +800"},
        {[&] { events.OnCollectiblePurchased(nullptr, false); }, ""},
        {[&] { events.OnCollectiblePurchased(nullptr, true); }, "Parlour +1"},
        {[&] { events.OnStoryAchievementUnlocked("story"); }, ""},
        {[&] { unlockStories(); }, ""},
        {[&] { events.OnStoryAchievementUnlocked("story"); }, "Posters +1"},
    };
    // The row number is part of the message because many rows expect similar texts. Changes runs
    // after each row, so a failure does not spill over into the next one.
    for (int row = 0; const auto& [happens, counts] : happenings) {
        happens();
        EXPECT_EQ(Join(Changes(), ", "), counts) << "row " << row;
        ++row;
    }
}

// FixAchievements works out from the saved levels what a count must at least be. What the saves
// cannot tell, such as replays or a finished tutorial, is left out, so Again and Tutorial do not
// appear among the changes.
TEST_F(AchievementTest, ALaggingCountIsRaisedToTheSavedResultsWithoutANotice) {
    Start(PREMIUM,
          {
              "Gulls = AchievementGetCritters 99",
              "GullLevels = AchievementCrittersOnAllLevels 99",
              "Objectives = AchievementBeatSideObjectives 99",
              "ObjectiveLevels = AchievementUniqueSideObjectives 99",
              "ThreeStars = AchievementGetStars 99, \"requiredStars\": 3",
              "Results = AchievementEarnDiamonds 2 3 9 99",
              "Levels = AchievementCompleteLevel 99, \"levelTypes\": [\"TM\", \"ML\"]",
              "Again = AchievementCompleteLevel 99, \"levelTypes\": [\"TM\"], \"completeCondition\": \"Replay\"",
              "Scenes = AchievementWatchCutscenes 99, \"levelTypes\": [\"TM\", \"CS\"]",
              "Tutorial = AchievementCompleteTutorial 99",
          });
    PlayerProfile::LevelData &first = Level("1_1"), &second = Level("1_2"), &lighthouse = Level("4_1");
    // Each of the three values is a star that was won, whatever the number, so 1_1 has three
    // stars. With its critter and objective it gives 5 results, and the star of 1_2 makes the 6 of
    // Results.
    first.stars = {2, 1, 0};
    first.critter = first.diamond = 0;
    first.completed = second.completed = lighthouse.completed = true;
    // A 2 counts as watched and a 1 does not. The intro of 1_1, the outro of 1_2 and the intro of
    // the slot make the 3 of Scenes; the lighthouse is of a type that Scenes does not ask for.
    first.introWatched = second.outroWatched = lighthouse.introWatched = Slot().introIsWatched = 2;
    first.outroWatched = Slot().outroIsWatched = 1;
    second.stars[0] = 0;
    lighthouse.stars[0] = lighthouse.critter = lighthouse.diamond = 0;

    int unlocks = 0;
    Tracked listener;
    M::EM()->AchievementUnlocked.Subscribe(&listener, [&] { ++unlocks; });
    const Texts expected = {"Gulls +1",      "GullLevels +1", "Objectives +2", "ObjectiveLevels +1",
                            "ThreeStars +1", "Results +6",    "Levels +3",     "Scenes +3"};
    M::CFG()->achievementConfig->FixAchievements();
    EXPECT_EQ(Changes(), expected);
    // Results rises to 6 and so passes its goals 2 and 3 but not 9. The other goals are 99 and
    // stay out of reach, which leaves two unlocks, and no popup may announce them.
    EXPECT_EQ(unlocks, 2);
    EXPECT_FALSE(M::UI()->achievementsMessagePopup->isOpen);

    Get("Gulls").Score(5, false);  // replays found it more often than the levels can tell
    // Gulls now stands at 6 while the levels account for 1. The second run must neither lower it
    // nor add to it, so just the 5 scored by hand show up.
    M::CFG()->achievementConfig->FixAchievements();
    EXPECT_THAT(Changes(), ElementsAre("Gulls +5"));
}

// Counts 8, then 13, which passes 10. The 90 leads to 103 and passes 50 and 100 together, with a
// single unlock. After that the achievement is complete and the last 20 are not added.
TEST_F(AchievementTest, OneScoreUnlocksOnceHoweverManyStagesItPasses) {
    Start(PREMIUM, {"Tea = Achievement 10 50 100"});
    Achievement& tea = Get("Tea");
    Texts unlocks;
    Tracked listener;
    M::EM()->AchievementUnlocked.Subscribe(&listener, [&] { unlocks.push_back(ToText(tea.count)); });
    for (const int score : {8, 5, 90, 0, 20}) tea.Score(score, false);
    EXPECT_THAT(unlocks, ElementsAre("13", "103"));
    EXPECT_TRUE(tea.Complete());
    EXPECT_EQ(tea.count, 103);
}

// At a goal the count stops until the reward is claimed, and points above it are lost: 8 + 5 gives
// 10, not 13, and the next 5 add nothing. After the claim, 5 more make 15.
TEST_F(AchievementTest, InFreeToPlayTheCountWaitsForEachClaim) {
    Start(FREE_TO_PLAY, {"Tea = Achievement 10 50"});
    Achievement& tea = Get("Tea");
    const auto claim = [&] { Profile().IncreaseStageRewardTakenOfAchievement(tea.type); };
    Texts steps;
    // Notes the count in memory and the one in the profile side by side, which must agree, with an
    // exclamation mark while a reward waits.
    const auto score = [&](int points) {
        tea.Score(points, false);
        steps.push_back(
            Concat(tea.count, '/', Profile().GetAchievements().Get(tea.type), tea.HasRewardToClaim() ? "!" : ""));
    };
    score(8);
    score(5);
    score(5);
    claim();
    score(5);
    // The repair is held back by the goal as well: 70 is asked for, but the count stops at 50
    // until the second claim.
    tea.ScoreUntilFixed(70);
    score(5);
    claim();
    score(5);
    EXPECT_THAT(steps, ElementsAre("8/8", "10/10!", "10/10!", "15/15", "50/50!", "50/50"));
}

// A lost level ends the row, but takes nothing that was earned.
TEST_F(AchievementTest, AResetSparesWhatIsCompleteOrWaitsForItsClaim) {
    Start(FREE_TO_PLAY, {"Row = AchievementWinLevelsInRow 2 4"});
    Achievement& row = Get("Row");
    // Plays a row of results, w for a win and any other letter for a loss, and returns the count
    // that is left.
    const auto play = [&](std::string_view results) {
        for (const char result : results)
            result == 'w' ? M::EM()->OnLevelComplete("1_1", false, std::array<bool, 5>{})
                          : M::EM()->OnLevelFailed("1_1");
        return row.count;
    };
    // The loss in the middle ends the first win, so the last one leaves 1.
    EXPECT_EQ(play("wlw"), 1);
    // The win reaches the goal of 2, and the loss must leave it there because the reward has not
    // been claimed.
    EXPECT_EQ(play("wl"), 2);
    Profile().IncreaseStageRewardTakenOfAchievement(row.type);
    // With the first reward claimed nothing protects the count: the win makes 3 and the loss takes
    // it to 0.
    EXPECT_EQ(play("wl"), 0);
    // Four wins reach the last goal, so the loss after them changes nothing, and neither does the
    // one after the claim.
    EXPECT_EQ(play("wwwwl"), 4);
    Profile().IncreaseStageRewardTakenOfAchievement(row.type);
    EXPECT_EQ(play("l"), 4);
    // Reading the profile again must give the same count and must not offer the claimed reward a
    // second time.
    Reread();
    EXPECT_EQ(row.count, 4);
    EXPECT_FALSE(row.HasRewardToClaim());
}

// The achievements are shared by the players, so choosing a slot has to load its counts and seen
// marks into them. Ada's 2 must not show for Bo and has to be back on her return, with 9 as the
// next goal because 2 is reached.
TEST_F(AchievementTest, EachPlayerHasCountsOfTheirOwn) {
    Start(PREMIUM, {"Tea = Achievement 2 9"});
    MakeSlots({"Ada", "Bo"});
    Get("Tea").Score(2, false);
    Profile().OnAchievementSeen(Get("Tea").type);
    Profile().SelectSlot(1);
    EXPECT_EQ(Get("Tea").count, 0);
    EXPECT_FALSE(Get("Tea").seen);
    Profile().SelectSlot(0);
    EXPECT_EQ(Get("Tea").count, 2);
    EXPECT_TRUE(Get("Tea").seen);
    EXPECT_EQ(Get("Tea").TargetStage()->goal, 9);
}

TEST_F(AchievementTest, NothingCountsInASceneThatIsWatchedAgainAndAllDoesAfterIt) {
    Start(PREMIUM, {"Keepsakes = AchievementPurchaseAllCollectibles 1"});
    PlayLevel("1_1");
    // A run started from the journal replays a scene, so events raised during it must not count.
    M::LM()->BeginRun({.cutsceneOnJournal = true});
    M::EM()->OnCollectiblePurchased(nullptr, true);
    EXPECT_THAT(Changes(), testing::IsEmpty());
    // Going to the map ends that run. The same event then counts, which shows that the achievement
    // was held back for a time and not cut off.
    Play(ContentType::MapMenu);
    M::EM()->OnCollectiblePurchased(nullptr, true);
    EXPECT_THAT(Changes(), ElementsAre("Keepsakes +1"));
}
