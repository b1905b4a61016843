#include "data/profile/PlayerProfile.h"
#include "data/sheets/LevelSheet.h"
#include "level/LevelManager.h"
#include "plays/Length.h"
#include "plays/player/Journey.h"

namespace {

struct Way {
    std::string edition;
    bool readsScenes;
};

// From a fresh profile through every level to the credits, by input alone, with the game closed now and then.
class WholeGameTest : public Journey, public testing::WithParamInterface<Way> {
protected:
    void StartAgain() {
        QuitGame();
        Launch(GetParam().edition);
        ReturnToTheMap();
    }

    // The last level leads on to the outro and the credits, and these to the main menu.
    void WatchTheEnding() {
        LeaveSummary();
        PassScenesUntil(ContentType::CutsceneOutro);
        PassScenesUntil(ContentType::CutsceneCredits);
        PassScenesUntil(ContentType::MainMenu);
    }
};

TEST_P(WholeGameTest, IsPlayedFromTheFirstStartToTheCredits) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
    readsScenes = GetParam().readsScenes;
    ArriveAtTheMap(GetParam().edition);
    int lost = 0;
    for (std::string level = "1_1"; level != "3_6"; level = M::PP()->GetNextLevel()) {
        SCOPED_TRACE(level);
        const std::string episode = PlayerProfile::GetEpisodeIdFromLevelName(level);
        if (C::IF_ENABLE_FREE_TO_PLAY && episode != M::PP()->GetCurrentEpisodeName()) OpenEpisode(episode);
        if (C::IF_ENABLE_FREE_TO_PLAY && !PlayerProfile::IsLevelML(level)) BuyUpgrades(level);
        const bool won = Win(level);
        lost += !won;
        std::cout << level << " won " << won << " lives " << M::PP()->GetLifes() << " coins "
                  << M::PP()->GetVirtualCurrency() << " diamonds " << M::PP()->GetPremiumCurrency() << std::endl;
        ASSERT_LE(lost, 3);
        if (level.ends_with("_3")) StartAgain();
        EXPECT_THAT(DebugManager::warningLog, testing::IsEmpty());
    }
    if (C::IF_ENABLE_FREE_TO_PLAY) BuyUpgrades("3_6");
    Enter("3_6");
    ASSERT_EQ(PlayOut(Effort::Full), Ending::Summary);
    WatchTheEnding();

    StartAgain();
    for (const auto& [level, data] : M::PP()->GetSingleplayerLevels())
        EXPECT_TRUE(M::PP()->IsLevelCompleted(level)) << level;
    OpenBriefing("3_6");
    EXPECT_THAT(DebugManager::warningLog, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Ways, WholeGameTest,
                         testing::Values(Way{"premium", true}, Way{"f2p", true}, Way{"premium", false},
                                         Way{"f2p", false}),
                         [](const auto& info) {
                             return info.param.edition + (info.param.readsScenes ? "_read" : "_skipped");
                         });

}  // namespace
