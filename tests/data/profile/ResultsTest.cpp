/*
 * Checks what finishing a level earns, records and unlocks, in the premium game and in
 * free-to-play. Each test plays levels through Finish, then compares the returned flags, the
 * recorded events and the level's record. The flags are the three stars, the critter and the side
 * objective, in that order. In a record, -1 is a mark not yet earned; the premium game otherwise
 * stores the difficulty of the win there, while free-to-play has one star for each difficulty. The
 * tests with fixed level names lay a fixed story over the shipped one before the game starts.
 */
#include "core/config/MainConfig.h"
#include "data/profile/ProfileTest.h"
#include "level/LevelManager.h"

using testing::ElementsAre;

namespace {

constexpr int EASY = C::EASY_DIFFICULTY, MEDIUM = C::MEDIUM_DIFFICULTY, HARD = C::HARD_DIFFICULTY;

class PremiumResultsTest : public ProfileTest {
    void SetUp() override {
        LayOver(FIXED_STORY);
        StartPremium();
    }
};

class FreeToPlayResultsTest : public ProfileTest {
    void SetUp() override {
        LayOver(FIXED_STORY);
        StartFreeToPlay();
    }
};

using ShippedStoryTest = ProfileTest;

TEST_F(PremiumResultsTest, AFirstWinPaysEachNewMarkAndIsSavedWithTheNextLevel) {
    // The objective is left unset, and its mark is still won and paid. The four coins are two
    // stars, the critter and the objective, and the gold equals the score of 270.
    EXPECT_THAT(Finish("1_1", {.difficulty = MEDIUM, .stars = 2, .score = 270, .critter = true}),
                ElementsAre(true, true, false, true, true));
    EXPECT_THAT(TakeEvents(),
                ElementsAre("+270 gold LevelComplete 1_1", "+1 coins LevelComplete NewStarReward_1_1",
                            "+1 coins LevelComplete NewStarReward_1_1", "+1 coins LevelComplete CritterFoundReward_1_1",
                            "+1 coins LevelComplete SideObjectiveReward_1_1", "complete 1_1 first"));
    const auto& animation = LevelManager::currentLevelScoreAnimationData;
    EXPECT_THAT(animation.animatingStars, ElementsAre(true, true, false));
    EXPECT_TRUE(animation.animatingCritter && animation.animatingDiamond);

    // No Save is called before this, so everything below must have been saved by finishing the
    // level.
    Reread();
    EXPECT_THAT(Level("1_1").stars, ElementsAre(MEDIUM, MEDIUM, -1));
    EXPECT_EQ(Level("1_1").critter, MEDIUM);
    EXPECT_EQ(Level("1_1").diamond, MEDIUM);
    EXPECT_EQ(Level("1_1").bestScore, 270);
    EXPECT_EQ(Profile().GetPremiumCurrency(), 4);
    EXPECT_EQ(Profile().GetNextLevel(), "1_2");
    EXPECT_TRUE(Profile().IsLevelUnlocked("1_2"));
}

TEST_F(PremiumResultsTest, MarksOnlyRiseAndPayOnce) {
    Finish("1_1", {.difficulty = MEDIUM, .stars = 2, .score = 270, .critter = true});
    TakeEvents();

    // The first two stars rise from MEDIUM to HARD without a flag or a coin; only the third star
    // is new and pays.
    EXPECT_THAT(Finish("1_1", {.difficulty = HARD, .stars = 3, .score = 400, .critter = true}),
                ElementsAre(false, false, true, false, false));
    EXPECT_THAT(TakeEvents(),
                ElementsAre("+400 gold LevelComplete 1_1", "+1 coins LevelComplete NewStarReward_1_1", "complete 1_1"));

    // A later win on EASY with 300 points must lower neither the marks nor the best score of 400.
    Finish("1_1", {.difficulty = EASY, .stars = 3, .score = 300, .critter = true});
    EXPECT_THAT(Level("1_1").stars, ElementsAre(HARD, HARD, HARD));
    EXPECT_EQ(Level("1_1").critter, HARD);
    EXPECT_EQ(Level("1_1").diamond, HARD);
    EXPECT_EQ(Level("1_1").bestScore, 400);
}

TEST_F(PremiumResultsTest, WithoutAStarALevelIsCompletedOnlyByForce) {
    // The objective has to fail explicitly, because one left unset earns its mark, as the first
    // test shows.
    EXPECT_THAT(Finish("1_1", {.stars = 0, .objective = false}), testing::Each(false));
    EXPECT_FALSE(Profile().IsLevelCompleted("1_1"));
    EXPECT_EQ(Profile().GetNextLevel(), "1_1");

    TakeEvents();
    for (const char* told : {"complete 1_1 first", "complete 1_1"}) {
        Finish("1_1", {.difficulty = HARD, .stars = 0, .forced = true});
        // Only the last event is compared, since a payment may come before the completion.
        EXPECT_EQ(TakeEvents().back(), told);
    }
    // Forcing the level gives its first star, although no threshold was passed.
    EXPECT_THAT(Level("1_1").stars, ElementsAre(HARD, -1, -1));
    EXPECT_EQ(Profile().GetNextLevel(), "1_2");
}

TEST_F(PremiumResultsTest, ALevelWithoutARecordLeavesNoTrace) {
    Finish("0_1", {.forced = true});
    EXPECT_THAT(TakeEvents(), testing::IsEmpty());
    EXPECT_EQ(Profile().GetNextLevel(), "1_1");
}

TEST_F(PremiumResultsTest, TheWholeGameIsPlayedInSheetOrderAndEndsOnItsLastLevel) {
    Texts played, transitions;
    // Ends when the next level offered is one already completed, which happens after the last
    // level of the sheet.
    for (std::string level; (level = Profile().GetNextLevel()), !Profile().IsLevelCompleted(level);) {
        ASSERT_EQ(Profile().GetCurrentEpisodeName(), PlayerProfile::GetEpisodeIdFromLevelName(level));
        // Cleared before each level, so a transition read after Finish belongs to that level and
        // not to an earlier one.
        Profile().ResetLocationTransition();
        Finish(level, {});
        played.push_back(level);
        const auto& [from, to] = Profile().GetLocationTransition();
        if (!from.empty()) transitions.push_back(from + ">" + to);
    }
    EXPECT_EQ(played, Profile().GetSingleplayerLevels().Keys());
    EXPECT_EQ(played.back(), Profile().GetLastLevel());
    // Levels beginning with 4_ lie between the others: after 3_5 the way leads to 4_3 and back to
    // 3_6. Steps within one location, such as 1_1 to 1_2, leave no transition.
    EXPECT_THAT(transitions, ElementsAre("1_6>4_1", "4_1>2_1", "2_6>4_2", "4_2>3_1", "3_5>4_3", "4_3>3_6"));
}

TEST_F(PremiumResultsTest, ReplayingDoesNotTakeAMysteryLevelsPlaceAsTheCurrentOne) {
    for (const char* level : {"1_1", "1_2", "1_3", "1_4", "1_5", "1_6"}) Finish(level, {});
    // The replay is remembered as the last played level but does not move the next one, which
    // stays at the unfinished 4_1.
    Finish("1_3", {});
    EXPECT_EQ(Profile().GetNextLevel(), "4_1");
    EXPECT_EQ(Profile().GetLastPlayedLevel(), "1_3");

    // The uncompleted 2_2 does become the next level and is unlocked, although neither 4_1 nor 2_1
    // was finished.
    Profile().SetLastPlayedLevel("2_2");
    EXPECT_EQ(Profile().GetNextLevel(), "2_2");
    EXPECT_TRUE(Profile().IsLevelUnlocked("2_2"));
}

TEST_F(PremiumResultsTest, MultiplayerHasItsOwnProgressAndPaysNoPremiumCurrency) {
    M::MM()->gameplayType = GameplayType::Multiplayer;
    Finish("1_13", {.stars = 3, .critter = true});
    EXPECT_THAT(Level("1_13").stars, ElementsAre(EASY, EASY, EASY));
    EXPECT_EQ(Profile().GetPremiumCurrency(), 0);

    Finish("1_13", {});
    EXPECT_EQ(Profile().GetNextLevel(), "1_14");
    EXPECT_EQ(Profile().GetCurrentSingleplayerLevel(), "1_1");
    // In this mode GetLevels lists only the multiplayer records, while the singleplayer progress
    // still stands at 1_1.
    EXPECT_THAT(Profile().GetLevels().Keys(), ElementsAre("1_13", "1_14"));
}

TEST_F(PremiumResultsTest, HintsEndWithTheFirstCompletionOfTheirLastLevel) {
    MainManager::Config->disableHintsAfterCertainLevel = true;
    MainManager::Config->lastLevelWithHints = "1_2";
    Finish("1_1", {});
    EXPECT_TRUE(Profile().GetCurrentShowHints());
    Finish("1_2", {});
    EXPECT_FALSE(Profile().GetCurrentShowHints());

    // Switched on again by hand, the hints must survive a second completion of the same level.
    Profile().SetCurrentShowHints(true);
    Finish("1_2", {});
    EXPECT_TRUE(Profile().GetCurrentShowHints());
}

TEST_F(FreeToPlayResultsTest, EachWinEarnsTheStarOfItsDifficultyAndThatRowsReward) {
    LevelRows()["1_1"].premiumCurrencyRewardEasy = "7";
    LevelRows()["1_1"].premiumCurrencyRewardMedium = "9";

    // All five flags are set, yet only the star of EASY is recorded and paid, with the 7 of the
    // easy column.
    EXPECT_THAT(Finish("1_1", {.stars = 3, .critter = true, .objective = true}), testing::Each(true));
    EXPECT_THAT(TakeEvents(), ElementsAre("+100 gold LevelComplete 1_1", "+7 coins LevelComplete NewStarReward_1_1",
                                          "complete 1_1 first"));
    EXPECT_THAT(Level("1_1").stars, ElementsAre(0, -1, -1));
    EXPECT_EQ(Profile().GetNextLevel(), "1_2");

    Finish("1_1", {.difficulty = MEDIUM, .objective = true});
    // The second star holds 0 as well, not MEDIUM, because here its position tells the difficulty.
    // The coins are 7 + 9 = 16, and HARD is the difficulty left to win.
    EXPECT_THAT(Level("1_1").stars, ElementsAre(0, 0, -1));
    EXPECT_EQ(Profile().GetPremiumCurrency(), 16);
    EXPECT_EQ(PlayerProfile::GetDifficultyFromStars(&Level("1_1")), HARD);
}

TEST_F(FreeToPlayResultsTest, ALevelIsNotCompletedBeforeItsObjectiveIsMet) {
    // With this cell in the row, a win with the objective unset earns the star but does not
    // complete the level. The MEDIUM win that meets its objective does.
    LevelRows()["1_1"].easy = "C";
    Finish("1_1", {});
    EXPECT_EQ(Level("1_1").stars[0], 0);
    EXPECT_EQ(Profile().GetNextLevel(), "1_1");

    Finish("1_1", {.difficulty = MEDIUM, .objective = true});
    EXPECT_EQ(Level("1_1").diamond, MEDIUM);
    EXPECT_EQ(Profile().GetNextLevel(), "1_2");
}

TEST_F(FreeToPlayResultsTest, AnObjectiveOfALowerDifficultyCountsAsMet) {
    Finish("1_1", {.objective = false});
    EXPECT_FALSE(Profile().IsLevelCompleted("1_1"));
    // This win misses its objective too, but the one of EASY below it now counts as met, and that
    // completes the level.
    Finish("1_1", {.difficulty = MEDIUM, .objective = false});
    EXPECT_EQ(Level("1_1").diamond, EASY);
    EXPECT_TRUE(Profile().IsLevelCompleted("1_1"));
}

TEST_F(FreeToPlayResultsTest, ALetteredLevelNeedsNoObjective) {
    LevelSheetData& extra = LevelRows().Set("1_1a", LevelRows().Get("1_1"));
    extra.level = "1_1a";
    // The profile makes its records from the sheet when it is read, so the new row has no record
    // until then.
    Reread();
    Finish("1_1a", {.objective = false});
    EXPECT_TRUE(Profile().IsLevelCompleted("1_1a"));
}

TEST_F(FreeToPlayResultsTest, AReplayEarnsItsScoreAndNothingElse) {
    M::LM()->replayingLevelF2P = true;
    // The outcome would win everything on a normal run. As a replay it brings only its 100 gold,
    // and the completion is not announced as the first although the level has no star.
    EXPECT_THAT(Finish("1_1", {.stars = 3, .critter = true, .objective = true}), testing::Each(false));
    EXPECT_THAT(TakeEvents(), ElementsAre("+100 gold LevelComplete 1_1", "complete 1_1"));
    EXPECT_THAT(Level("1_1").stars, testing::Each(-1));
    EXPECT_EQ(Level("1_1").critter, -1);
}

TEST_F(FreeToPlayResultsTest, AMysteryLevelIsCompletedByWhateverEndsIt) {
    for (const char* told : {"complete 4_1 first", "complete 4_1"}) {
        // Neither a star nor force is needed here: the level is completed, gets its first star and
        // leads on to 2_1.
        Finish("4_1", {.stars = 0});
        EXPECT_EQ(TakeEvents().back(), told);
    }
    EXPECT_THAT(Level("4_1").stars, ElementsAre(0, -1, -1));
    EXPECT_EQ(Profile().GetNextLevel(), "2_1");
    EXPECT_EQ(Profile().GetCurrentEpisodeName(), "episode_1");  // here the chapters screen moves it
}

TEST_F(ShippedStoryTest, EveryLevelCanBeCompletedInFreeToPlay) {
    // This suite has no SetUp and lays nothing over the story, so it runs through the levels as
    // they ship.
    StartFreeToPlay();
    for (const std::string& level : Profile().GetSingleplayerLevels().Keys()) {
        // Stops at the first level that the game would not offer next, since the levels after it
        // would only fail as well.
        ASSERT_EQ(Profile().GetNextLevel(), level);
        // Each difficulty earns its own star, so all three must be won before the last one is
        // reached.
        for (int difficulty = EASY; difficulty <= HARD; ++difficulty) Finish(level, {.difficulty = difficulty});
        EXPECT_TRUE(Profile().IsLevelCompleted(level) && Level(level).LastStarReached()) << level;
    }
}

}  // namespace
