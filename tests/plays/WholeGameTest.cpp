/*
 * Plays the game from its first start until the last level is completed, once for each Way.
 * PlayNextLevel asks the profile what comes next, so a level that was not completed is simply
 * played again on another day. StartAgain closes the game and comes back to the map, which shows
 * whether the progress was kept. The loop has to stop at the first failure, as later days build on
 * the earlier ones.
 */
#include "core/config/ConfigManager.h"
#include "data/profile/PlayerProfile.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "plays/Length.h"
#include "plays/player/Journey.h"

namespace {

struct Way {
    std::string edition;
    bool readsScenes;
    Pace pace;
};

// From a fresh profile through every level to the credits, by input alone, with the game closed now and then.
class WholeGameTest : public Journey, public testing::WithParamInterface<Way> {
protected:
    void StartAgain() {
        QuitGame();
        Launch(GetParam().edition);
        ReturnToTheMap();
    }

    void PlayNextLevel() {
        const std::string level = M::PP()->GetNextLevel(), episode = PlayerProfile::GetEpisodeIdFromLevelName(level);
        SCOPED_TRACE(level);
        if (C::IF_ENABLE_FREE_TO_PLAY) {
            // The level has to lie in the open episode before upgrades are bought for it and it is
            // played.
            if (episode != M::PP()->GetCurrentEpisodeName()) OpenEpisode(episode);
            if (!PlayerProfile::IsLevelML(level)) BuyUpgrades(level);
            EXPECT_GT(M::PP()->GetLifes(), 0);
        }
        Win(level);
        // Once in each place, after a level such as 1_3. If that level was not completed, the new
        // start waits until it is.
        if (level.ends_with("_3") && M::PP()->IsLevelCompleted(level)) StartAgain();
        EXPECT_THAT(DebugManager::warningLog, testing::IsEmpty());
    }
};

TEST_P(WholeGameTest, IsPlayedFromTheFirstStartToTheCredits) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
    // Both are set before the arrival at the map, since the way there is already played with them.
    readsScenes = GetParam().readsScenes;
    pace = GetParam().pace;
    ArriveAtTheMap(GetParam().edition);
    constexpr int MOST_DAYS = 36;  // with those that free-to-play asks for again, for their crowns
    int days = 0;
    const std::string last = M::PP()->GetSingleplayerLastLevel();
    while (!M::PP()->IsLevelCompleted(last)) {
        // The count is compared before it rises, so 36 days are allowed and the next one fails.
        ASSERT_LT(days++, MOST_DAYS);
        PlayNextLevel();
        ASSERT_FALSE(HasFailure());
    }

    // The checks below read a profile that has gone through one more closing and starting of the
    // game.
    StartAgain();
    for (const auto& [level, data] : M::PP()->GetSingleplayerLevels())
        EXPECT_TRUE(M::PP()->IsLevelCompleted(level)) << level;
    EXPECT_TRUE(M::CFG()->storyAchievementsConfig->AllStoryAchievementsUnlocked());
    if (C::IF_ENABLE_FREE_TO_PLAY) OpenEpisode(M::PP()->GetCurrentEpisodeName());  // for its present
    OpenBriefing(last);
    EXPECT_THAT(DebugManager::warningLog, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Ways, WholeGameTest,
                         testing::Values(Way{"premium", true, PRACTISED}, Way{"f2p", true, PRACTISED},
                                         Way{"premium", false, EXPERT}, Way{"f2p", false, EXPERT}),
                         [](const auto& info) {
                             return info.param.edition + (info.param.readsScenes ? "_read" : "_skipped");
                         });

}  // namespace
