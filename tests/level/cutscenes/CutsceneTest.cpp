/*
 * Plays a skeleton cutscene twice and checks that its object is shown for one round of animation,
 * hidden again and reported as ended once each time.
 */
#include "level/cutscenes/Cutscene.h"

#include "support/EngineTest.h"

using CutsceneTest = EngineTest;

TEST_F(CutsceneTest, ShowsItsSkeletonForOneRoundAndEndsOnceEachTime) {
    LoadScene(R"([{"name": "Film", "SkeletonCutscene": {"skeletonAnimation": "Gull"}},
                  {"name": "Gull", "active": false, "Skeleton": {"rig": "Rigs/Skipper", "animation": "hop"}},
                  {"name": "Blank", "SkeletonCutscene": {}}])");
    int ends = 0;
    for (const int round : {1, 2}) {
        At<SkeletonCutscene>("Film").Play([&] { ++ends; });
        StepSeconds(.5);
        EXPECT_TRUE(At("Gull").IsActiveSelf());
        StepSeconds(3);
        EXPECT_FALSE(At("Gull").IsActiveSelf());
        EXPECT_EQ(ends, round);
    }
    // Without a skeletonAnimation there is nothing to wait for, so the callback has run by the
    // time Play returns.
    At<SkeletonCutscene>("Blank").Play([&] { ++ends; });
    EXPECT_EQ(ends, 3);
}
