/*
 * Checks how progress is won without playing: by heading straight for an outro, by completing
 * levels up to a target, and by the key for infinite lives. Results are read from the player
 * profile, mostly after a restart, so that they count only if they were saved.
 */
#include "core/debug/DebugTest.h"
#include "data/profile/LevelData.h"
#include "engine/device/Duration.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"

using testing::ElementsAre;

namespace {

using ProgressTest = DebugTest;

// The gameplay is skipped, yet must end up as a won one. The free edition credits the score for
// three stars and marks the episode's unlock animation as played; the premium edition credits one
// star and leaves the animation unmarked. The game is quit after each edition, so the next starts
// afresh.
TEST_F(ProgressTest, AGameplayThatIsPassedOverOnTheWayToTheOutroIsWon) {
    WriteSheet("cafe_story/Outro 2", {{"#event", "#delay"}, {"ENDLEVEL", "1"}});
    WriteContent("resources/Level/1_2.template.json", "{}");  // no table begins dirty, to earn a cleaning
    for (const char* edition : {PREMIUM, FREE_TO_PLAY}) {
        Options::Reset();  // no debug mode
        StartGame(edition);
        M::PP()->SetCurrentDifficulty(1);
        M::MM()->PlayLevel({.level = "1_2", .targetTimelineType = TimelineType::Outro});
        ASSERT_TRUE(StepUntil([] {
            return M::LM()->currentTimeline && M::LM()->currentTimeline->type == TimelineType::Outro;
        })) << edition;

        const MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
        EXPECT_EQ(gameplay.score, C::IF_ENABLE_FREE_TO_PLAY ? gameplay.star3Treshold : gameplay.star1Treshold);
        EXPECT_TRUE(gameplay.critterFound);
        EXPECT_TRUE(gameplay.interrupted);
        EXPECT_FALSE(M::DM()->ForceCompleted());
        EXPECT_EQ(M::PP()->GetEpisodeAnimationUnlockPlayed().Contains("episode_1"), C::IF_ENABLE_FREE_TO_PLAY);
        QuitGame();
    }
}

// A target is a level's id or its place in the story: "3" completes 1_1 to 1_3. The story's order
// is not that of the numbers, as 2_1 follows 4_1. Each case builds on the profile of the last, and
// a level pays its five diamonds once: the second case ends at 15, not at 10 + 15.
TEST_F(ProgressTest, LevelsAreCompletedUpToAnIdOrAnOrder) {
    const struct {
        const char *target, *lastCompleted, *current;
        int diamonds;
    } cases[] = {{"1_2", "1_2", "1_3", 10}, {"3", "1_3", "1_4", 15}, {"4_1", "4_1", "2_1", 30}};

    LayOver(FIXED_STORY);
    StartGame();
    for (const auto& [target, lastCompleted, current, diamonds] : cases) {
        DebugManager::CompleteLevels(target);
        RestartGame();
        EXPECT_TRUE(M::PP()->IsLevelCompleted(lastCompleted)) << target;
        EXPECT_EQ(M::PP()->GetNextLevel(), current);
        EXPECT_TRUE(M::PP()->IsLevelUnlocked(current));
        EXPECT_FALSE(M::PP()->IsLevelCompleted(current));
        EXPECT_EQ(M::PP()->GetPremiumCurrency(), diamonds);
    }
    EXPECT_THAT(M::PP()->GetLevelData("1_1")->stars, ElementsAre(2, 1, 0));
    EXPECT_THAT(M::PP()->GetLevelData("4_1")->stars, ElementsAre(-1, -1, -1));

    // A target that matches no level completes them all.
    DebugManager::CompleteLevels("nowhere");
    for (const auto& [id, level] : M::PP()->GetAllLevels()) EXPECT_TRUE(level->completed) << id;
}

// The restart takes some of the minute, so anything from 40 to 60 seconds left will do.
TEST_F(ProgressTest, AMinuteOfInfiniteLivesOutlastsARestart) {
    StartGame(FREE_TO_PLAY);
    Strike(Key::G);
    RestartGame();
    EXPECT_TRUE(M::PP()->HasInfiniteLifes());
    EXPECT_NEAR(M::PP()->GetInfiniteLivesTimeLeft().TotalSeconds(), 50, 10);
}

}  // namespace
