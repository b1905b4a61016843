#include "data/language/LangManager.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/ColorButton.h"
#include "minigames/kinds/MinigameCorrectColorOrder.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

namespace {

TEST(JudgeColorsTest, TellsEachColourAtItsPlace) {
    using enum ColorType;
    using enum CodePeg;
    const std::vector<ColorType> CODE = {Red, Blue, Green, Yellow};
    const struct {
        std::vector<ColorType> chosen;
        std::vector<CodePeg> pegs;
    } CASES[] = {
        {{Blue, Blue, Green, Black}, {Question, Correct, Correct, Incorrect}},
        {{Red, Red, Red, Red}, {Correct, Question, Question, Question}},
        {{Yellow, Green, Blue, Red}, {Question, Question, Question, Question}},
        {{Cyan, Brown, Grey, Magenta}, {Incorrect, Incorrect, Incorrect, Incorrect}},
    };
    for (const auto& [chosen, pegs] : CASES) EXPECT_EQ(JudgeColors(chosen, CODE), pegs);
    EXPECT_EQ(JudgeColors({Purple}, {Cyan}), std::vector{Incorrect});
}

// The padlock of the lighthouse's cellar.
class ColorCodeTest : public PlaceTest {
protected:
    void Begin(std::string_view fields = "") {
        layout = Concat(R"({"name": "Lock", "from": "Minigames/SignalLock")", fields, "}");
        Open();
        game = dynamic_cast<MinigameCorrectColorOrder*>(M::MGM()->Find("Lock"));
        game->Init(MinigameSetup());
    }

    static void Pick(std::string_view flags) {
        for (const char flag : flags)
            At<ClickCallback>(Concat("Flag", flag)).Click(ActionButtonEventType::ButtonUp, {});
    }

    static bool IsTold(std::string_view text) {
        return M::UI()->minigamePopup1024x768->instruction->GetText() == M::LANG()->Item(text);
    }

    std::vector<Vec2> Rows() const {
        std::vector<Vec2> places;
        for (const Object* child : game->row->Parent()->Children())
            if (child->name == game->row->name)
                places.push_back((child->LocalPosition() - game->row->LocalPosition()).XY());
        return places;
    }

    Ref<MinigameCorrectColorOrder> game;
};

TEST_F(ColorCodeTest, FillsRowsUntilTheTriesAreUsedUpAndThenStartsOver) {
    Begin();
    for (int round = 0; round < 2; ++round) {
        for (int row = 0; row < 7; ++row) Pick("OOOO");
        EXPECT_TRUE(IsTold("signal_lock_what_to_do"));
        const std::vector<Vec2> rows = Rows();
        ASSERT_EQ(rows.size(), 8);
        EXPECT_EQ(rows[3].x, 0);
        EXPECT_EQ(rows[4], (Vec2{game->distanceToRightColumn, 0})) << "a second column";
        Pick("OOOOW");
        EXPECT_EQ(Rows().size(), 8) << "the last row can still be read";
        StepSeconds(3);
        EXPECT_EQ(Rows().size(), 1);
        EXPECT_TRUE(IsTold("signal_lock_full"));
    }

    Pick("OOOORE");
    game->OnMinigameRestart();
    EXPECT_EQ(Rows().size(), 1);
    Pick("WRENO");
    game->OnMinigameRestart();
    EXPECT_TRUE(game->row->Child(0)->IsActiveSelf()) << "what is solved stays so";
    EXPECT_TRUE(StepUntil([&] { return !game->IsActive(); }, 5));
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());

    game->Init(MinigameSetup());
    EXPECT_EQ(Rows().size(), 1) << "a later launch starts clean";
    Pick("WREN");
    EXPECT_TRUE(StepUntil([&] { return !game->IsActive(); }, 5));
}

TEST_F(ColorCodeTest, WithoutALimitAllRowsStandInOneColumn) {
    Begin(R"(, "MinigameCorrectColorOrder": {"maxRowCountPerColumn": 0})");
    for (int row = 0; row < 7; ++row) Pick("OOOO");
    EXPECT_EQ(Rows().back(), (Vec2{0, -7 * game->distanceBetweenRows}));
}

TEST_F(ColorCodeTest, WithoutACodeItSaysSoAndTheLevelGoesOn) {
    Begin(R"(, "MinigameCorrectColorOrder": {"correctColors": ["Red", "Blue", "Green"]})");
    EXPECT_FALSE(game->IsActive());
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());
    EXPECT_TRUE(M::UI()->confirmationPopup->isOpen);
}

}  // namespace
