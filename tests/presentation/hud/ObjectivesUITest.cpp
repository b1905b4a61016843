/*
 * Checks the panel of the side objective and the briefing that shares its class: progress as a bar
 * or in figures, closing by itself, and fades that are interrupted. A goal is written into the
 * layout before the level opens, and progress is made by scoring on the running objective.
 */
#include "presentation/hud/ObjectivesUI.h"

#include "DisplayTest.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "level/objectives/SideObjective.h"

namespace {

class ObjectivesUITest : public DisplayTest {
protected:
    void OpenWithGoal(int goal) {
        layout = R"({"name": "Task", "SideObjectiveServeNItems": {"goal": )" + std::to_string(goal) + "}}";
        Open();
    }
    static ObjectivesUI& Panel() { return *LevelMenu().objectives; }
};

TEST_F(ObjectivesUITest, ShowsProgressInPartsOrForALargeGoalInFigures) {
    OpenWithGoal(5);
    for (int i = 0; i < 2; ++i) Gameplay().currentSideObjective->Score();
    // 2 of 5 parts. At a goal of 12 the figures appear as well.
    EXPECT_FLOAT_EQ(Panel().progressBar->fillAmount, .4f);
    EXPECT_FALSE(Panel().progressTextContainer->IsActiveSelf());

    OpenWithGoal(12);
    EXPECT_TRUE(Panel().progressTextContainer->IsActiveSelf());
    EXPECT_EQ(Panel().progressText->GetText(), "0/12");

    OpenWithGoal(0);
    // 0 of 0 has to give an empty bar and not the result of a division by zero.
    EXPECT_EQ(Panel().progressBar->fillAmount, 0);
}

TEST_F(ObjectivesUITest, ClosesByItselfUnlessItIsHeldOpenAndStaysShutOnceComplete) {
    OpenWithGoal(1);
    StepSeconds(5);
    EXPECT_TRUE(Panel().isOpen);
    StepSeconds(1);
    EXPECT_FALSE(Panel().isOpen);

    // Opened with false the panel stays: 6 s pass, the time after which it had closed by itself
    // before.
    Panel().Open(false);
    StepSeconds(6);
    EXPECT_TRUE(Panel().isOpen);

    // The goal is 1, so a single score completes the objective.
    Gameplay().currentSideObjective->Score();
    Panel().Toggle();
    EXPECT_FALSE(Panel().isOpen);
    EXPECT_TRUE(Panel().iconSuccess->object->IsActiveSelf());
    EXPECT_TRUE(Hud().diamondRawImage->IsEnabled());

    layout = "";
    Open();
    EXPECT_FALSE(Panel().object->IsActiveSelf() || Hud().diamondRawImage->IsEnabled());
    Panel().Open(false);
    EXPECT_TRUE(Panel().isOpen) << "no objective is not a complete one";
}

TEST_F(ObjectivesUITest, AScriptBringsItsBriefingBackWhileItFades) {
    Open();
    ObjectivesUI& briefing = *LevelMenu().ingameBriefing;
    briefing.ShowBriefing("Find the key", 3);
    StepSeconds(1);
    briefing.HideObjective();
    Step(3);
    // The fade begun three frames earlier must not run on and hide the new text. One second later
    // the briefing has to be fully there.
    briefing.ShowBriefing("Open the door", {});
    StepSeconds(1);
    EXPECT_TRUE(briefing.IsFullyShown());
    briefing.HideObjective();
    StepSeconds(1);
    EXPECT_FALSE(briefing.object->IsActiveSelf());
}

}  // namespace
