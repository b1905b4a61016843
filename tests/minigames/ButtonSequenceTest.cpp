#include "engine/queries/Collider.h"
#include "engine/widgets/Text.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/ButtonSequenceObjectPlacer.h"
#include "minigames/kinds/MinigameButtonSequence.h"
#include "support/PlaceTest.h"

namespace {

TEST(ButtonSequenceObjectPlacerTest, GivesEveryButtonAPlaceOfItsOwnWithinTheField) {
    const ButtonSequenceObjectPlacer five(5, {8, 6});
    EXPECT_EQ(five.columns, 4);
    EXPECT_EQ(five.rows, 3);
    for (int buttons = 1; buttons <= 12; ++buttons) {
        SCOPED_TRACE(buttons);
        const ButtonSequenceObjectPlacer placer(buttons, {8, 6});
        const Vec2 size = {placer.chunk.x * .9f, placer.chunk.y * .8f};
        for (int round = 0; round < 50; ++round) {
            const std::vector<Vec2> spots = placer.GetPositionsToPlace(size);
            ASSERT_EQ(spots.size(), buttons);
            for (const Vec2& spot : spots) {
                EXPECT_LE(std::abs(spot.x), 4 - size.x / 2 + 1e-3);
                EXPECT_LE(std::abs(spot.y), 3 - size.y / 2 + 1e-3);
                for (const Vec2& other : spots) {
                    const Vec2 gap = spot - other;
                    EXPECT_TRUE(&spot == &other || std::abs(gap.x) >= size.x - 1e-3 ||
                                std::abs(gap.y) >= size.y - 1e-3);
                }
            }
        }
    }
}

class ButtonSequenceTest : public PlaceTest {
protected:
    void Begin(std::string_view fields) {
        layout = Concat(R"({"name": "Dough", "MinigameButtonSequence": {
          "objectsToSpawnCount": 3, "playfield": "Board", "buttonToSpawnTemplate": "Bakery/Ball", "finishDelay": 0.5, )",
                        fields, R"(}, "children": [
            {"name": "Board", "size": [8, 6]},
            {"name": "Bakery", "active": false, "children": [
              {"name": "Ball", "BoxCollider": {}, "ClickCallback": {}, "MinigameElementButton": {}, "children": [{"name": "Number", "Text": {}}]}]}]})");
        Open();
        game = dynamic_cast<MinigameButtonSequence*>(M::MGM()->Find("Dough"));
        game->onMiss.Subscribe(&listener, [this] { report += "miss "; });
        Launch();
    }

    void Launch() {
        report.clear();
        M::LM()->Pause();
        game->scorePerStar = 10;
        game->Init({.rewardType = RewardMinigameType::coinBasedMinigame, .onSuccess = [this] { report += "won"; }});
    }

    Object& Button(int index) const { return *game->playfield->Child(index); }
    void Press(int index) const { Button(index).Get<ClickCallback>()->Click(ActionButtonEventType::ButtonUp, {}); }

    // Whose colliders are on, by number.
    std::string OpenOnes() const {
        std::string open;
        for (int index = 0; index < 3; ++index)
            if (Button(index).IsActiveSelf() && Button(index).Get<Collider>()->IsEnabled())
                open += std::to_string(index + 1);
        return open;
    }

    Ref<MinigameButtonSequence> game;
    std::string report;
};

TEST_F(ButtonSequenceTest, InOrderOnlyTheNextCanBePressedAlsoTheSecondTime) {
    Begin(R"("minigameMode": "requireClickOrder")");
    for (const std::string_view round : {"first", "again"}) {
        SCOPED_TRACE(round);
        EXPECT_EQ(OpenOnes(), "1");
        EXPECT_EQ(Button(2).FindBelow<Text>()->GetText(), "3");
        Press(1);
        Press(0);
        EXPECT_FALSE(Button(0).Child(0)->IsActiveSelf());
        Press(0);
        EXPECT_EQ(OpenOnes(), "2");
        Press(1);
        Press(2);
        EXPECT_EQ(OpenOnes(), "");
        Press(2);  // it is over, and there is no next one
        game->OnButtonUp(nullptr);
        StepSeconds(.6f);
        EXPECT_EQ(report, "miss miss won");
        Launch();
    }
    EXPECT_EQ(game->playfield->Children().size(), 3);
}

TEST_F(ButtonSequenceTest, OtherwiseInAnyOrderOrOneByOne) {
    Begin(R"("minigameMode": "noClickOrder")");
    EXPECT_EQ(OpenOnes(), "123");
    for (const int button : {2, 0, 1}) Press(button);
    StepSeconds(.6f);
    EXPECT_EQ(report, "won");

    Begin(R"("minigameMode": "ClickAndShowNextMode", "onClickEvent": "ShowNextButton")");
    EXPECT_EQ(OpenOnes(), "1");
    Press(0);
    EXPECT_EQ(OpenOnes(), "2");
    Press(1);
    Press(2);
    StepSeconds(.6f);
    EXPECT_EQ(report, "won");
}

}  // namespace
