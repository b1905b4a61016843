/*
 * Checks what PlayerProfile answers about levels, episodes, seasons, cutscenes and upgrades. The
 * fixture lays a fixed story over the content before the game starts, so ids and counts are known.
 * Static lookups read the content; those on Profile also use the progress in the current slot.
 * Tests edit the loaded rows, the configuration or the slot directly, and the next lookup already
 * sees the change.
 */
#include "core/config/MainConfig.h"
#include "data/profile/ProfileTest.h"
#include "data/records/SeasonData.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/UpgradesSheet.h"

using testing::ElementsAre;
using testing::Pair;
using PP = PlayerProfile;

namespace {

TEST(LevelIdTest, IdsAreTakenApartAndOddOnesGiveNothing) {
    EXPECT_EQ(PP::GetLevelLetter("3_7a"), "a");
    EXPECT_EQ(PP::GetLevelLetter("3_7"), "");
    EXPECT_EQ(PP::LevelNameToInt("3_17"), 17);
    EXPECT_EQ(PP::GetLocationNameFromLevelName("12_4"), "location_name_12");
    EXPECT_EQ(PP::GetLocationTwoDigitNumberFromName("location_name_3"), "03");
    EXPECT_EQ(PP::GetLocationTwoDigitNumberFromName("location_name_12"), "12");
    for (const char* odd : {"", "_", "quay", "x_y"}) {
        // Joined by a bitwise or, the result is 0 just when both numbers are 0.
        EXPECT_EQ(PP::GetLocationFromLevelName(odd) | PP::LevelNameToInt(odd), 0) << odd;
        EXPECT_EQ(PP::GetLocationNumberFromName(odd) | PP::GetEpisodeNumberFromName(odd), 0) << odd;
    }
}

class LookupsTest : public ProfileTest {
protected:
    void SetUp() override {
        LayOver(FIXED_STORY);
        StartFreeToPlay();
    }

    // A reference to the loaded rows, so an edit takes effect at once.
    static auto& Offers() { return M::MM()->upgradesSheet->rows; }

    // Stays empty if the routine ends without an answer, which then equals neither true nor false.
    std::optional<bool> OutroHasContent(bool checkOnlyIntroSheet) {
        std::optional<bool> answer;
        // The callback writes to a local, so the routine has to finish before this method returns.
        const auto asking =
            Routines::Start(PP::GameOutroHasAnyContent([&](bool has) { answer = has; }, checkOnlyIntroSheet));
        EXPECT_TRUE(StepUntil([&] { return !asking.IsRunning(); }));
        return answer;
    }
};

TEST_F(LookupsTest, NumbersPassOverCutscenesButNeighboursDoNot) {
    // Leaves five rows in the order 0_1, 1_1, 4_1, 2_1, 1_13.
    LevelRows().RemoveIf([](const auto& row) {
        return !std::set<std::string>{"0_1", "1_1", "4_1", "2_1", "1_13"}.contains(row.first);
    });

    EXPECT_EQ(PP::GetLevelNumber("2_1"), 3);
    // With the second argument 1_1 is passed over, so 2_1 drops from 3 to 2. 0_1 has no number
    // either way, but still counts as a neighbour.
    EXPECT_EQ(PP::GetLevelNumber("2_1", true), 2);
    EXPECT_EQ(PP::GetLevelNumber("4_1", true), 1);
    EXPECT_EQ(PP::GetLevelNumber("0_1"), -1);
    EXPECT_EQ(PP::GetMultiplayerLevelNumber("1_13"), 1);
    EXPECT_EQ(PP::GetLevelByNumber(2), "4_1");
    // The numbers run from 1 to 3 here, and there is one multiplayer level. The sum is empty just
    // when all three answers are.
    EXPECT_EQ(PP::GetLevelByNumber(0) + PP::GetLevelByNumber(5) + PP::GetLevelMultiplayerByNumber(2), "");
    EXPECT_EQ(PP::GetLevelByOrder(1), "1_1");

    EXPECT_EQ(PP::GetPreviousLevel("1_1"), "0_1");
    EXPECT_EQ(PP::GetNextLevel("2_1"), "");
    // An unknown level is followed by the first row.
    EXPECT_EQ(PP::GetNextLevel("9_9"), "0_1");
    M::MM()->gameplayType = GameplayType::Multiplayer;
    // The multiplayer level follows only in this mode; before, 2_1 was the last.
    EXPECT_EQ(PP::GetNextLevel("2_1"), "1_13");
    EXPECT_EQ(PP::GetStartLevelNumber(), 13);
}

TEST_F(LookupsTest, TheOutroHasContentWhenItsScriptsHaveRowsAndNoneWithoutItsLevel) {
    LevelRows()["0_2"].storyDoc = "ending";
    WriteContent("resources/GameSheets/ending/Intro 2.json", R"({"values": [["#event"], ["WAIT"]]})");
    // This script has nothing but its header. Its streaming copy below has a row, which is what
    // tells the two sources apart.
    WriteContent("resources/GameSheets/ending/Outro 2.json", R"({"values": [["#event"]]})");
    WriteContent("streaming/ending/Intro 2.json", R"({"values": [["#event"], ["WAIT"]]})");
    WriteContent("streaming/ending/Outro 2.json", R"({"values": [["#event"], ["WAIT"]]})");
    // With true the Intro alone decides. With false the empty Outro makes the answer false, until
    // online mode turns to the streaming copies.
    EXPECT_EQ(OutroHasContent(true), true);
    EXPECT_EQ(OutroHasContent(false), false);

    C::IF_ONLINE_MODE = true;
    EXPECT_EQ(OutroHasContent(false), true);

    M::MM()->outroLevel.clear();
    // Without an outro level the callback still has to be called, with false.
    EXPECT_EQ(OutroHasContent(true), false);
}

TEST_F(LookupsTest, AnEpisodeIsItsChaptersInSheetOrder) {
    EXPECT_THAT(PP::GetEpisodeLevels("episode_3"),
                ElementsAre("3_1", "3_2", "3_2a", "3_3", "3_4", "3_4a", "3_5", "4_3", "3_6"));
    EXPECT_THAT(PP::GetEpisodeLocations("episode_3"), ElementsAre("location_name_3", "location_name_4"));
    // An episode appears more than once here, so a caller must not count the entries as different
    // episodes.
    EXPECT_THAT(PP::GetEpisodesOnLocation("location_name_3"), ElementsAre("episode_3", "episode_3"));
    EXPECT_EQ(PP::GetLastEpisodeLevel("episode_1"), "4_1");
    EXPECT_TRUE(PP::IsLevelML("4_2"));
    EXPECT_FALSE(PP::IsLevelML("2_6"));
    EXPECT_THAT(Profile().GetLevelsOnLocation("location_name_4"), ElementsAre("4_1", "4_2", "4_3"));
}

TEST_F(LookupsTest, AnEpisodeIsCompletedWithItsLastCrown) {
    for (const char* level : {"1_1", "1_2", "1_2a", "1_3", "1_4", "1_4a", "1_5", "1_5a"})
        Finish(level, {.objective = true});
    Profile().SetCurrentLevel("1_1");  // as the map does for a new player
    // Eight of nine crowns are held; 1_6 brings the ninth.
    EXPECT_THAT(Profile().GetCrownsCountForEpisode("episode_1"), testing::FieldsAre(9, 8));
    EXPECT_FALSE(Profile().isEpisodeCompleted("episode_1"));

    Finish("1_6", {.objective = true});
    EXPECT_TRUE(Profile().isEpisodeCompleted("episode_1"));
    // Completing the episode isn't enough: its last level, 4_1, opens the next one, and needs no
    // crown for that.
    EXPECT_FALSE(Profile().NextEpisodeAvaliable());
    Finish("4_1", {});
    EXPECT_TRUE(Profile().NextEpisodeAvaliable());
}

TEST_F(LookupsTest, ALocationOfSeveralEpisodesOffersTheCurrentOneAndElseTheEarliestUnfinished) {
    const auto offered = [] { return Profile().GetEarliestUnfinishedEpisodeOnLocation("location_name_4"); };
    for (const char* level : {"1_1", "2_1"}) Profile().SetCurrentLevel(level);
    // The current level 2_1 belongs to episode_2, which goes before the unfinished episode_1.
    EXPECT_EQ(offered(), "episode_2");

    Slot().currentLevel.clear();
    EXPECT_EQ(offered(), "episode_1");
    // A diamond of 0 on each stored level makes episode_1 count as finished, so the search moves
    // on.
    for (const auto& [id, level] : Slot().levels) level->diamond = 0;
    EXPECT_EQ(offered(), "episode_2");
}

TEST_F(LookupsTest, EpisodesCountOnAcrossSeasons) {
    auto& seasons = MainManager::Config->seasons;
    // A copy, since the seasons that hold these episodes are replaced next. It also keeps the
    // compared pointers alive.
    const auto episodes = seasons.front()->episodes;
    seasons = {
        std::make_shared<SeasonData>(SeasonData{.id = "tide_1", .episodes = {episodes[0], nullptr, episodes[1]}}),
        nullptr, std::make_shared<SeasonData>(SeasonData{.id = "tide_2", .episodes = {episodes[2]}})};

    Profile().SetCurrentEpisode("episode_2");
    // The search passes over the empty season and goes on in "tide_2". The way back from episode_3
    // crosses the same gap.
    EXPECT_EQ(Profile().GetNextEpisodeData(), episodes[2].get());
    Profile().SetCurrentEpisode("episode_3");
    EXPECT_EQ(Profile().GetNextEpisodeData(), nullptr);
    EXPECT_EQ(Profile().GetPreviousEpisodeData(), episodes[1].get());
    Profile().SetCurrentEpisode("episode_9");
    EXPECT_EQ(Profile().GetNextEpisodeData(), nullptr);
    // An unknown episode acts as if it stood just before the first, so an offset of 1 gives
    // episode_1.
    EXPECT_EQ(PP::GetOffsetEpisode("episode_9", 1), "episode_1");
    EXPECT_EQ(PP::GetOffsetEpisode("episode_1", -1), "");

    Profile().SetCurrentLevel("3_2");
    EXPECT_EQ(Profile().GetLastUnlockedSeason(), "tide_2");
}

TEST_F(LookupsTest, WhatTheContentLacksGivesEmptyAnswers) {
    MainManager::Config->seasons.clear();
    // 7_7 adds no crown to the episode, which leaves a maximum of 1.
    M::MM()->chapterSheet->rows["cafe"].levels = {"1_1", "7_7"};
    // Done after the content is changed, so the new profile starts from the reduced content.
    Profile().ResetAll();

    EXPECT_EQ(Profile().GetCurrentSeason() + Profile().GetLastUnlockedSeason(), "");
    EXPECT_EQ(Profile().GetCrownsCountForEpisode("episode_1").max, 1);
    EXPECT_EQ(Profile().GetLastLevelUnlockedOnLocation("location_name_2"), "");
    EXPECT_EQ(Profile().GetLastLevelUnlockedOnEpisode("episode_9"), "");
    EXPECT_EQ(Profile().GetLastLevelUnlockedOnEpisode("episode_2"), "2_1");
    EXPECT_FALSE(Profile().isEpisodeUnlocked("episode_9") || Profile().isEpisodeCompleted("episode_9"));
    EXPECT_TRUE(Profile().IsEpisodeDownloaded("episode_1"));
    EXPECT_FALSE(Profile().IsEpisodeDownloaded("episode_2"));
}

TEST_F(LookupsTest, WatchedStatesOnlyRiseAndEveryCallIsTold) {
    std::vector<int> told;
    M::EM()->CutsceneWatched.Subscribe(M::EM().Get(),
                                       [&](std::string, TimelineType, int state, int) { told.push_back(state); });
    // The higher state comes first, so the second pass tries to lower it.
    for (const int state : {2, 1}) {
        Profile().SetCutsceneAsWatched("0_1", TimelineType::Intro, state, 0);
        Profile().SetCutsceneAsWatched("1_2", TimelineType::Outro, state, 0);
    }
    Profile().SetCutsceneAsWatched("0_2", TimelineType::Intro, 1, 0);
    Profile().SetCutsceneAsWatched("7_7", TimelineType::Intro, 2, 0);

    // Reads the profile again, so the checks below see what was saved.
    Reread();
    // 0_1 and 0_2 are kept in the slot itself, as intro and outro of the game, while other levels
    // keep their own states.
    EXPECT_EQ(std::pair(Slot().introIsWatched, Slot().outroIsWatched), std::pair(2, 1));
    EXPECT_EQ(std::pair(Level("1_2").introWatched, Level("1_2").outroWatched), std::pair(0, 2));
    // Two calls with 2, two with 1, then those for 0_2 and 7_7: even calls that raise nothing are
    // announced.
    EXPECT_THAT(told, ElementsAre(2, 2, 1, 1, 1, 2));
}

TEST_F(LookupsTest, AnUpgradeIsBoughtLevelByLevelUpToItsLast) {
    // Levels count from 0. The third purchase finds no further level and leaves 1.
    for (const int level : {0, 1, 1}) {
        Profile().BuyUpgrade("cafe_tray");
        EXPECT_THAT(Profile().GetBoughtUpgrades(), ElementsAre(Pair("cafe_tray", level)));
    }
}

TEST_F(LookupsTest, UpgradesWithoutARowAreForgotten) {
    Profile().BuyUpgrade("cafe_tray");
    Profile().BuyUpgrade("cafe_oven");
    Offers().Remove("cafe_oven");
    // Compares the purchases with the rows: the oven has just lost its row and goes, the tray
    // stays.
    Profile().ValidateUpgrades();
    EXPECT_THAT(Profile().GetBoughtUpgrades(), ElementsAre(Pair("cafe_tray", 0)));
}

TEST_F(LookupsTest, AGatedPlaceOpensWithItsUpgrade) {
    // The oven is open before anything is bought, while the window table waits for its own
    // upgrade.
    EXPECT_TRUE(Profile().UnlockingUpgradeBought("Oven", "1_5"));
    EXPECT_FALSE(Profile().UnlockingUpgradeBought("CafeWindowTable", "1_5"));
    Profile().BuyUpgrade("cafe_window_table");
    EXPECT_TRUE(Profile().UnlockingUpgradeBought("CafeWindowTable", "1_5"));
    // Another upgrade doesn't open the attic.
    EXPECT_FALSE(Profile().UnlockingUpgradeBought("InnAtticRoom", "2_5"));
}

TEST_F(LookupsTest, PremiumHasEveryOfferAtTheHighestLevelThatHasACost) {
    Offers().RemoveIf(
        [](const auto& offer) { return !offer.first.starts_with("cafe_t") && offer.first != "cafe_oven"; });
    // The oven keeps costs for two levels, so its highest is 1, counted from 0. The tray loses its
    // costs and the tea its known upgrade, so neither is listed.
    Offers()["cafe_oven"].costLevel3 = "";
    Offers()["cafe_tray"].costLevel1 = Offers()["cafe_tray"].costLevel2 = "";
    Offers()["cafe_tea"].upgradeId = "unheard_of";
    EXPECT_THAT(PP::GetUpgradesForPremium(), ElementsAre(Pair("cafe_oven", 1)));
}

TEST_F(LookupsTest, AnUpgradeLevelIsAStarOfItsOwnEpisodeOrElseOfItsOffers) {
    Offers().RemoveIf([](const auto& offer) { return offer.first != "cafe_oven" && offer.first != "inn_stove"; });
    // Moves the oven's third level to another episode: 2 stars stay with the current one and 1
    // goes to episode_2.
    Offers()["cafe_oven"].episodeLevel3 = "episode_2";
    EXPECT_EQ(Profile().GetMaxUpgradeStarForCurrentEpisode("cafe_oven"), 2);
    EXPECT_EQ(PP::GetMaxUpgradeStarsForEpisode("episode_2", "location_name_1"), 1);
    // The stove at the second location has its three levels in this episode, so the location
    // matters as well as the episode.
    EXPECT_EQ(PP::GetMaxUpgradeStarsForEpisode("episode_2", "location_name_2"), 3);
    EXPECT_EQ(PP::GetMaxUpgradeStarsForEpisode("episode_3", "location_name_1"), 0);
}

}  // namespace
