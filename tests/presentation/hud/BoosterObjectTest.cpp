/*
 * Drives the booster slot of a level's display through its real buttons: choosing in the popup,
 * activation, effect, cooldown and reuse. The fixture lays its own booster record over the
 * content, boots the game and sets the owned count; the tests then move time on by hand. The
 * outcome is read from three places that have to agree: the slot, the booster manager and the
 * player's profile.
 */
#include "presentation/hud/BoosterObject.h"

#include "DisplayTest.h"
#include "data/profile/PlayerProfile.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "level/BoosterManager.h"
#include "meta/shop/BoostersPopup.h"

namespace {

class BoosterObjectTest : public DisplayTest {
protected:
    // The tea break is unlocked from the start, lasts 2 seconds, and the player owns so many.
    void OpenWithBoosters(int owned, int cooldown) {
        // The record and the edition are set before Boot, so that the game starts up with them.
        WriteContent("resources/Records/Boosters/teabreak.json",
                     R"({"id": "teabreak", "displayName": "booster_teabreak", "description": "booster_teabreak_desc",
                         "icon": "Art/Boosters/teabreak", "levelType": "TM", "duration": 2, "cooldown": )" +
                         std::to_string(cooldown) + R"(, "parameterValuePairs": [{"parameter": "freeze"}]})");
        edition = FREE_TO_PLAY;
        Boot();
        while (M::PP()->GetBoosterCount("teabreak") > 0) M::PP()->RemoveBooster("teabreak");
        // The loop before this takes away what the profile already holds, so the count is exactly
        // the owned number.
        M::PP()->AddBooster("teabreak", owned);
        Open();
    }
    void ChooseTeaBreak() {
        Booster().button->Press();
        ASSERT_TRUE(M::UI()->boostersPopup->isOpen);
        EXPECT_FALSE(M::UI()->boostersPopup->confirmButton->interactable);
        At<Button>("Boosters/teabreak").Press();
        ASSERT_TRUE(M::UI()->boostersPopup->confirmButton->interactable);
        M::UI()->boostersPopup->confirmButton->Press();
        StepSeconds(.5);
        ASSERT_EQ(Booster().boosterId, "teabreak");
    }
    static BoosterObject& Booster() { return *LevelMenu().boosterObject; }
};

TEST_F(BoosterObjectTest, WorksThenCoolsDownAndGoesWithTheLastOne) {
    OpenWithBoosters(2, 3);
    ASSERT_TRUE(Booster().object->IsActiveInHierarchy());
    ChooseTeaBreak();
    // The second press comes while the effect runs and must not use up another: of 2 owned, 1 is
    // left.
    Booster().button->Press();
    Booster().button->Press();
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 1);
    EXPECT_FALSE(Booster().countPanel->IsActiveSelf());

    Gameplay().Pause();
    StepSeconds(3);
    Gameplay().Resume();
    StepSeconds(1.9);
    EXPECT_TRUE(M::BoosterManager()->boosterActivated) << "its time stands while the gameplay does";
    // 1.9 + 0.2 = 2.1 s of unpaused play outlast the 2 s effect. The next press falls about 0.1 s
    // into the 3 s cooldown and must do nothing.
    StepSeconds(.2);
    Booster().button->Press();
    EXPECT_FALSE(M::BoosterManager()->boosterActivated);
    EXPECT_EQ(Booster().mainText->GetText(), "3");

    StepSeconds(3);
    Booster().button->Press();
    EXPECT_TRUE(M::BoosterManager()->boosterActivated);
    // Long enough for the 2 s effect and the 3 s cooldown of the last one together.
    StepSeconds(5.2);
    EXPECT_EQ(Booster().boosterId, "");
    EXPECT_EQ(M::PP()->GetBoosterCount("teabreak"), 0);
}

TEST_F(BoosterObjectTest, OneWithoutCooldownLeavesTheLevelAfterItsEffect) {
    OpenWithBoosters(2, 0);
    ChooseTeaBreak();
    Booster().button->Press();
    StepSeconds(2.1);
    EXPECT_EQ(M::BoosterManager()->currentBooster, nullptr);
    EXPECT_TRUE(Booster().object->IsActiveInHierarchy());
    // One of the two is left, so the same choice has to work again.
    ChooseTeaBreak();
}

TEST_F(BoosterObjectTest, ALetterInASceneDoesNotBringItBack) {
    OpenWithBoosters(1, 0);
    LevelMenu().StartLevelCutscene(true, true, false);
    LevelMenu().OnMinigameStart(Gameplay());
    EXPECT_FALSE(Booster().object->IsActiveSelf());
}

TEST_F(BoosterObjectTest, ThePremiumEditionHasNone) {
    Open();
    LevelMenu().OnMinigameStart(Gameplay());
    EXPECT_FALSE(Booster().object->IsActiveSelf());
}

}  // namespace
