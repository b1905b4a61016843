/*
 * Checks a minigame whose fill object grows with presses and shrinks over time. One test uses its
 * own numbers to follow the scale through two launches, the other presses a ready-made template
 * once a second until it ends.
 */
#include "minigames/MinigameManager.h"
#include "minigames/kinds/MinigamePUMP.h"
#include "support/PlaceTest.h"

namespace {

using PumpTest = PlaceTest;

TEST_F(PumpTest, GrowsWithEveryPressShrinksMeanwhileAndEndsWhenItIsFull) {
    layout =
        R"({"name": "Bellows", "MinigamePUMP": {"fillObject": "Fire", "fillPercentPerPush": 25, "dropPercentPerSecond": 50, "finishDelay": 0.5},
                 "children": [{"name": "Fire", "scale": [2, 1]}]})";
    Open();
    auto& game = dynamic_cast<MinigamePUMP&>(*M::MGM()->Find("Bellows"));
    const auto launch = [&] {
        M::LM()->Pause();
        game.Init(MinigameSetup());
    };
    const auto fill = [&] { return game.fillObject->Scale(); };

    launch();
    // Full size is the layout's scale of 2, so a push of 25 percent adds .5, and a quarter second
    // at 50 percent per second takes .25 away.
    EXPECT_EQ(fill().x, 0);
    game.OnButtonDown(nullptr);
    EXPECT_NEAR(fill().x, .5, 1e-4);
    StepSeconds(.25f);
    EXPECT_NEAR(fill().x, .25, .03);
    StepSeconds(1);
    EXPECT_EQ(fill().x, 0);
    game.OnButtonDown(nullptr);
    game.OnMinigameSkip();

    launch();  // what it was left with is not taken for its full size
    // Three pushes make 75 percent, which is not enough. Three more would pass 100, but the scale
    // stops at 2.
    for (int press = 0; press < 3; ++press) game.OnButtonDown(nullptr);
    StepSeconds(.1f);
    EXPECT_TRUE(game.IsActive());
    for (int press = 0; press < 3; ++press) game.OnButtonDown(nullptr);
    EXPECT_NEAR(fill().x, 2, 1e-4);
    // Outlasts the finishDelay of .5.
    StepSeconds(.6f);
    EXPECT_FALSE(game.IsActive());
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());
}

TEST_F(PumpTest, TheBathsFireRoarsForSlowHandsToo) {
    layout = R"({"name": "Bellows", "from": "Minigames/PUMP"})";
    Open();
    Minigame& game = *M::MGM()->Find("Bellows");
    M::LM()->Pause();
    game.Init(MinigameSetup());
    for (int press = 0; press < 30 && game.IsActive(); ++press) {
        game.OnButtonDown(nullptr);
        StepSeconds(1);
    }
    EXPECT_FALSE(game.IsActive());
}

}  // namespace
