#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "level/LevelManager.h"
#include "plays/Length.h"
#include "plays/player/Finger.h"
#include "plays/player/Journey.h"

namespace {

class CampaignTest : public Journey, public testing::WithParamInterface<const char*> {
protected:
    void FailAndTryAgain(const std::string& level);
    void WatchAgain(const std::string& level);
};

// Free-to-play offers another go for diamonds, which a new player lacks: the way leads over the map, and costs a life.
void CampaignTest::FailAndTryAgain(const std::string& level) {
    Enter(level);
    ASSERT_EQ(PlayOut(Effort::None), Ending::Failure);
    EXPECT_EQ(Stars(level), 0);
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        Drive({"wait 1.1", "tap No"});
        RestOnTheMap();
        EXPECT_EQ(M::PP()->GetLifes(), MainManager::Config->startLivesCount - !M::PP()->HasInfiniteLifes());
        EXPECT_TRUE(Win(level));
        return;
    }
    Drive({"wait 1", "tap Answers/Yes", "wait 1"});
    ASSERT_EQ(PlayOut(Effort::ForOneStar), Ending::Summary);
    LeaveSummary();
    RestOnTheMap();
}

void CampaignTest::WatchAgain(const std::string& level) {
    const int coins = M::PP()->GetVirtualCurrency(), lives = M::PP()->GetLifes();
    FollowHints();
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        Drive({"tap Corner/Chapters", "wait 2", "tap Story"});
    } else {
        Drive({"tap Corner/Journal"});
    }
    Drive({"wait 1", "tap " + level + "/Buttons/Outro"});
    ASSERT_TRUE(StepUntil([] { return IsPlaying(TimelineType::Outro); }));
    EXPECT_EQ(M::LM()->levelId, level);
    Drive({"gone Curtain", "wait 2", "tap Scene/Skip", "until StoryJournalPopup", "gone Curtain", "wait 1",
           "tap StoryJournalPopup/Window/Close", "wait 1"});
    if (Sees("ChapterPopup")) Drive({"tap Close", "wait 1"});
    EXPECT_EQ(M::PP()->GetVirtualCurrency(), coins);
    EXPECT_EQ(M::PP()->GetLifes(), lives);
    RestOnTheMap();
}

TEST_P(CampaignTest, ANewPlayerGetsThroughTheFirstEpisodeByTapsAlone) {
    ArriveAtTheMap(GetParam());
    EXPECT_TRUE(Win("1_1"));
    EXPECT_EQ(M::PP()->GetNextLevel(), "1_2");
    if (!LONG_PLAYS) return;

    ASSERT_NO_FATAL_FAILURE(FailAndTryAgain("1_2"));
    const int stars = Stars("1_2"), diamonds = M::PP()->GetPremiumCurrency();
    EXPECT_TRUE(Win("1_2"));
    EXPECT_GT(Stars("1_2"), stars);
    EXPECT_GT(M::PP()->GetPremiumCurrency(), diamonds);
    ASSERT_NO_FATAL_FAILURE(WatchAgain("1_1"));

    for (std::string level; (level = M::PP()->GetNextLevel()) != "4_1";) {
        ASSERT_FALSE(M::PP()->IsLevelCompleted(level)) << level;
        ASSERT_TRUE(Win(level)) << level;
    }
    EXPECT_TRUE(Win("4_1"));
    if (C::IF_ENABLE_FREE_TO_PLAY) OpenEpisode("episode_2");
    OpenBriefing("2_1");

    RestartGame();
    EXPECT_EQ(M::PP()->GetNextLevel(), "2_1");
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        EXPECT_EQ(M::PP()->GetBoosterCount("kindword"), 3);
    }
}

TEST_P(CampaignTest, ANewPlayerGetsThroughTheFirstDayByTouch) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
    Finger::touchesTheScreen = true;
    ArriveAtTheMap(GetParam());
    EXPECT_TRUE(Win("1_1"));
}

INSTANTIATE_TEST_SUITE_P(Editions, CampaignTest, testing::Values("premium", "f2p"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
