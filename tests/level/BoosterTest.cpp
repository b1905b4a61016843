/*
 * Checks how a booster changes a running level: which values and flags it alters and for whom,
 * what it does at once to guests, tables and minigames, and when it stops. The tests bring up a
 * level, set off the fixture's one booster through SetOff with the effects they need, and compare
 * the game before, during or after it. They act on the manager the game itself uses, so a booster
 * left in force would carry on into later steps.
 */
#include "level/BoosterManager.h"

#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "support/PlaceTest.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"

namespace {

class BoosterTest : public PlaceTest {
protected:
    BoosterTest() {
        edition = FREE_TO_PLAY;
        _booster.id = "lantern";
    }
    // The manager would otherwise go on pointing at _booster, which dies with this fixture.
    ~BoosterTest() override { Boosters().currentBooster = nullptr; }

    static BoosterManager& Boosters() { return *M::BoosterManager(); }

    // The previous booster is ended before its effects are overwritten, because currentBooster may
    // already point at this same _booster. One is put into the profile since the activation uses
    // one up.
    void SetOff(std::vector<BoosterData::ParameterValuePair> effects) {
        Boosters().RemoveBoosterFromGame(false);
        _booster.parameterValuePairs = std::move(effects);
        M::PP()->AddBooster(_booster.id, 1);
        Boosters().currentBooster = &_booster;
        Boosters().ActivateCurrentBooster();
    }

private:
    BoosterData _booster;
};

TEST_F(BoosterTest, CountsOnlyWhileActiveAndIsUsedUp) {
    Open();
    const auto speedOf = [](const Component& walker) { return Boosters().GetValue("gameplaySpeed", *walker.object); };
    const float usualSpeed = speedOf(Mara());
    const int owned = M::PP()->GetBoosterCount("lantern");
    // Effects on the same parameter add up: 2 + 1 makes Mara faster by 3, while the table keeps
    // its usual value.
    SetOff({{Parameter::gameplaySpeed, 2},
            {Parameter::gameplaySpeed, 1},
            {Parameter::spawnActive},
            {Parameter::simpleServiceDropSpeed, .01f}});
    EXPECT_EQ(M::PP()->GetBoosterCount("lantern"), owned);
    EXPECT_EQ(speedOf(Mara()), usualSpeed + 3);
    EXPECT_EQ(speedOf(Part<OrderTarget>("Table1")), usualSpeed);
    EXPECT_FALSE(Boosters().GetBoolValue(Parameter::spawnActive));
    EXPECT_TRUE(Boosters().GetBoolValue(Parameter::satisfactionDropFrozen));
    EXPECT_EQ(Boosters().ManageValue(Parameter::simpleServiceDropSpeed, 1), .01f);

    Boosters().EndBoosterEffect();
    while (M::PP()->GetBoosterCount("lantern") > 0) M::PP()->RemoveBooster("lantern");
    // With none left in the profile the activation changes nothing, although a booster was set
    // before.
    Boosters().ActivateCurrentBooster();
    EXPECT_EQ(speedOf(Mara()), usualSpeed);
    EXPECT_TRUE(Boosters().GetBoolValue(Parameter::spawnActive));
}

TEST_F(BoosterTest, GivesHeartsDoublesTheTillAndCleans) {
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    guest.SetSatisfaction(2.5f);
    SetOff({{Parameter::addHart}, {Parameter::checkoutCoinMultiplier, 2.9f}});
    EXPECT_EQ(guest.satisfaction, 4);
    // Taken with the multiplier already in force, which counts only once the guest goes to pay.
    // There 2.9 works as 2, its fraction dropped. The hearts are set back to 4 below so that both
    // values rest on the same satisfaction.
    const int atTheTable = MinigameTimeManagement::GetCustomerValue(guest);

    Work({"Tea", "Table1"});
    AwaitPayer();
    guest.SetSatisfaction(4);
    EXPECT_EQ(MinigameTimeManagement::GetCustomerValue(guest), 2 * atTheTable);

    ASSERT_TRUE(Part<OrderTarget>("Table1").isDirty);
    SetOff({{Parameter::cleanAll}});
    EXPECT_FALSE(Part<OrderTarget>("Table1").isDirty);
}

TEST_F(BoosterTest, AFreezeHoldsTheGuestsAndNotMara) {
    Open("ORDER | Baker | Tea | Table1");
    // Long enough for the guest to have Table1 assigned, but he is still on his way, so a freeze
    // can be seen in his position.
    StepSeconds(.3);
    const Object& guest = *Part<OrderTarget>("Table1").customer->object;
    SetOff({{Parameter::freeze}});
    const Vec3 frozenAt = guest.Position();
    Work({"Tea"});
    EXPECT_EQ(guest.Position(), frozenAt);
    EXPECT_EQ(Mara().InventoryCount(), 1);

    Boosters().EndBoosterEffect();
    AwaitOrderAt("Table1");
}

TEST_F(BoosterTest, WinsAMinigameOfTheStoryAndNotTheDay) {
    layout = R"({"name": "Riddle", "Minigame": {"minigameWithoutPopup": true}})";
    Open("QTE | | Riddle");
    ASSERT_TRUE(M::LM()->minigameIsActive);
    // The first round ends the minigame. The second finds none to win and must still leave the day
    // running.
    for (int boosters = 0; boosters < 2; ++boosters) {
        SetOff({{Parameter::nextLevel}});
        EXPECT_FALSE(M::LM()->minigameIsActive);
        EXPECT_TRUE(Gameplay().IsActive());
    }
}

TEST_F(BoosterTest, EndsWithTheGameplaySoThatTheOutroPlays) {
    difficulty = 1;
    outro = "SPAWN | Odo | | Door\nACT | Odo | | Table1";
    Start("INIT_PC... | Mara\nORDER | Baker | Tea | Table1");
    Gameplay().AddScore(300, nullptr, false);
    AwaitOrderAt("Table1");
    SetOff({{Parameter::spawnActive}});
    EXPECT_TRUE(AwaitResult());
    EXPECT_EQ(Boosters().currentBooster, nullptr);
}

}  // namespace
