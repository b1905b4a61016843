/*
 * Drives props that show, hide or step through their child objects, and reads the outcome from
 * which children are active or which stage is current. The scenes come from JSON, on top of a hub
 * with the EventManager that the fixture loads first. Togglable and Stageable get an explicit
 * Init() before their first state is read.
 */
#include "level/props/ObjectTogglable.h"
#include "level/props/Stageable.h"
#include "support/EngineTest.h"

namespace {

class PropsTest : public EngineTest {
protected:
    PropsTest() { LoadScene(R"([{"name": "Hub", "EventManager": {}}])", "hub"); }

    // Joins the names of the active direct children in child order, so "AB" means A and B, and an
    // empty string means that none is shown.
    static std::string Shown(std::string_view parent) {
        std::string names;
        for (const Object* child : At(parent).Children())
            if (child->IsActiveSelf()) names += child->name;
        return names;
    }
};

TEST_F(PropsTest, ATogglableShowsOneChildByTurnOrName) {
    LoadScene(R"([{"name": "Sign", "Togglable": {}, "children": [{"name": "A"}, {"name": "B"}, {"name": "C"}]}])");
    auto& sign = At<Togglable>("Sign");
    sign.Init();
    EXPECT_EQ(Shown("Sign"), "A");
    // An empty state moves on by one and wraps after C. A name jumps straight to that child, and
    // the turn goes on from there, so C is followed by A. A name without a child, such as D, hides
    // them all.
    const std::pair<const char*, const char*> STEPS[] = {{"", "B"},  {"", "C"}, {"", "A"},
                                                         {"C", "C"}, {"", "A"}, {"D", ""}};
    for (const auto& [state, shown] : STEPS) {
        sign.Toggle(state);
        EXPECT_EQ(Shown("Sign"), shown);
    }
}

TEST_F(PropsTest, AnObjectTogglableIsOnOnlyForOne) {
    LoadScene(
        R"([{"name": "Lamps", "ObjectTogglable": {"objectsToToggle": ["A", "B"]}, "children": [{"name": "A"}, {"name": "B"}]}])");
    // Only "1" switches the lamps on. The empty state is no turn here, as it is for Togglable: it
    // switches them off.
    const std::pair<const char*, const char*> STEPS[] = {{"2", ""}, {"1", "AB"}, {"", ""}, {"1", "AB"}, {"0", ""}};
    for (const auto& [state, shown] : STEPS) {
        At<ObjectTogglable>("Lamps").Toggle(state);
        EXPECT_EQ(Shown("Lamps"), shown) << state;
    }
}

TEST_F(PropsTest, ASlaveMovesItsMasterAndEverySlaveOnce) {
    LoadScene(R"([{"name": "Pot", "Stageable": {"initialStageIndex": 5, "slaveStageables": ["Lid", "Fire"], "stages": [
                     {"stageGameObject": "A"}, {"stageGameObject": "B", "stageObjectsAction": "Disable"}, {"stageGameObject": "C"}]},
                   "children": [{"name": "A"}, {"name": "B"}, {"name": "C", "active": false}]},
                  {"name": "Lid", "SlaveStageable": {"actionType": "Loop", "stages": [{}, {}]}},
                  {"name": "Fire", "SlaveStageable": {"stages": [{}, {}, {}, {}]}}])");
    for (Stageable* prop : Scenes::FindAll<Stageable>()) prop->Init();
    EXPECT_EQ(At<Stageable>("Pot").GetSlaveStageablesNames(), (std::vector<std::string>{"Lid", "Fire"}));
    EXPECT_EQ(At<SlaveStageable>("Fire").GetMasterName(), "Pot");
    // The start index 5 ends at the last stage, 2, where C is on. B is off only during its own
    // stage, because of Disable, so it shows beside C here and beside A at stage 0.
    EXPECT_EQ(Shown("Pot"), "BC");
    for (const char* shown : {"AB", "", "BC"}) {
        At<Stageable>("Lid").Interact();
        EXPECT_EQ(Shown("Pot"), shown);
    }
    // Three interactions take the looping Lid 0, 1, 0, 1 and Fire 0, 1, 2, 3. A second move per
    // interaction would leave Lid at 0.
    EXPECT_EQ(At<Stageable>("Lid").CurrentStageIndex(), 1);
    EXPECT_EQ(At<Stageable>("Fire").CurrentStageIndex(), 3);
}

TEST_F(PropsTest, APropGoesOnByItselfAfterItsFirstInteractionWhichRestartsTheTime) {
    LoadScene(R"([{"name": "Fire", "Stageable": {"stages": [{}, {}, {}], "actionType": "PreviousStage",
                   "autoActionType": "NextStage", "autoActionTimeout": 4, "haltAutoActionUntilFirstAction": true}}])");
    auto& fire = At<Stageable>("Fire");
    const auto stageAfter = [&](double seconds) {
        StepSeconds(seconds);
        return fire.CurrentStageIndex();
    };
    fire.Init();
    EXPECT_EQ(stageAfter(5), 0);
    fire.Interact();
    EXPECT_EQ(stageAfter(3), 0);
    fire.Interact();
    // Six seconds after the first interaction the stage is still 0, since the second one restarted
    // the 4 seconds. The next 1.1 make 4.1 and pass the limit.
    EXPECT_EQ(stageAfter(3), 0);
    EXPECT_EQ(stageAfter(1.1), 1);
    // Twelve seconds hold more timeouts than there are stages left, and the prop stays at its last
    // one.
    EXPECT_EQ(stageAfter(12), 2);
}

}  // namespace
