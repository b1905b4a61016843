/*
 * Tests a bar that is filled by pressing the button that is due in a sequence. The fixture lays
 * out two sequences, and successive launches take them in turn, staying with the last. Play starts
 * a launch and records which presses raised the bar, so a test reads as one string compared with
 * another.
 */
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/qte/MinigameQTE.h"
#include "support/PlaceTest.h"
#include "ui/widgets/Skinable.h"

namespace {

class QuickTimeTest : public PlaceTest {
protected:
    void SetUp() override {
        layout =
            R"({"name": "Rope", "MinigameQTE": {"progressBar": "Strength", "buttons": ["Zero", "One"], "secondsToCompleteFall": 2, "sequences": ["0", "01"]}, "children": [
          {"name": "Strength", "Slider": {}}, {"name": "Zero", "Root::SkinableButton": {}}, {"name": "One", "Root::SkinableButton": {}}]})";
        Open();
        game = M::MGM()->Find("Rope");
    }

    // Presses buttons until the bar is full; answers which of them moved it.
    std::string Play(std::string_view presses) {
        // The presses follow each other without a step, so the bar has no time to sink between
        // them and a dash means the button was not due or the bar was full.
        M::LM()->Pause();
        game->Init({});
        const auto& bar = At<Slider>("Strength");
        std::string moved;
        for (const char digit : presses) {
            const float before = bar.GetValue();
            At<Root::SkinableButton>(digit == '0' ? "Zero" : "One").Press();
            moved += bar.GetValue() > before ? digit : '-';
        }
        return moved;
    }

    Ref<Minigame> game;
};

TEST_F(QuickTimeTest, TheDueButtonMovesOnAsTheBarRises) {
    int successes = 0;
    game->onSuccess.Subscribe(&listener, [&] { ++successes; });
    EXPECT_EQ(Play("100"), "-00");
    EXPECT_FALSE(At("One").IsActiveSelf());
    EXPECT_TRUE(game->IsActive());
    StepSeconds(.6f);
    EXPECT_FALSE(game->IsActive());

    // Each press is worth .7 of a segment, so the second one reaches the next.
    for (const std::string_view round : {"the second sequence", "the last one goes on"}) {
        SCOPED_TRACE(round);
        // With two segments of .5 a press adds .35. Two of Zero reach .7, where One is due, a
        // third Zero does nothing, one press of One fills the bar, and the last press finds it
        // full.
        EXPECT_EQ(Play("100011"), "-00-1-");
        StepSeconds(.6f);
        EXPECT_FALSE(game->IsActive());
    }
    EXPECT_EQ(successes, 3);
}

TEST_F(QuickTimeTest, ABarThatRoundingLeavesAHairShortIsFull) {
    // Seven segments make a press worth .1, and ten such floating-point additions need not give
    // exactly 1.
    dynamic_cast<MinigameQTE&>(*game).sequences = {"0000000"};
    EXPECT_EQ(Play("0000000000"), "0000000000");
    StepSeconds(.6f);
    EXPECT_FALSE(game->IsActive());
}

TEST_F(QuickTimeTest, ASinkingBarDoesNotMoveTheDueButtonBack) {
    Play("00");
    StepSeconds(.6f);
    // The first launch used up the one-button sequence, so this one plays 01 and stands at .7 with
    // One due.
    EXPECT_EQ(Play("00"), "00");
    StepSeconds(3);
    // The bar comes to rest at .2, inside the first segment, yet Zero stays without effect and One
    // still raises it.
    EXPECT_FLOAT_EQ(At<Slider>("Strength").GetValue(), .2f);
    At<Root::SkinableButton>("Zero").Press();
    EXPECT_FLOAT_EQ(At<Slider>("Strength").GetValue(), .2f);
    At<Root::SkinableButton>("One").Press();
    EXPECT_GT(At<Slider>("Strength").GetValue(), .4f);
}

}  // namespace
