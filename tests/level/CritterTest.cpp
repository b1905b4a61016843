/*
 * Checks the critter that peeks out of hiding places during a level and pays when found. The tests
 * move the clock by fixed steps and count who is out at moments well inside a hiding or a showing
 * phase. SkipperUnlisted stands in the place but takes no part in the usual turns, so a test has
 * to name him in CritterSetup.
 */
#include "level/Critter.h"

#include "engine/queries/Collider.h"
#include "support/PlaceTest.h"

namespace {

// In the yard he hides for three seconds and shows for two.
class CritterTest : public PlaceTest {
protected:
    CritterTest() {
        layout =
            R"({"name": "SkipperA", "from": "Locations/Critter"}, {"name": "SkipperB", "from": "Locations/Critter"},
                    {"name": "SkipperUnlisted", "from": "Locations/Critter"})";
    }

    // A critter counts as out only if its flag, its picture and its collider agree, so one that is
    // seen but cannot be clicked is not counted.
    static int CountOut() {
        return std::ranges::count_if(Scenes::FindAll<Critter>(), [](const Critter* critter) {
            return critter->visible && critter->critter->IsActiveSelf() &&
                   critter->object->Get<Collider>()->IsEnabled();
        });
    }
};

TEST_F(CritterTest, PeeksOutInTurnsUntilHeIsFoundWhichPaysOnce) {
    Open();
    std::set<std::string> places;
    int found = 0;
    M::EM()->CritterShowed.Subscribe(&listener, [&](Critter* critter) { places.insert(critter->object->name); });
    M::EM()->CritterFound.Subscribe(&listener, [&] { ++found; });
    for (int turn = 0; turn < 8; ++turn) {
        // A turn lasts five seconds, so the checks fall at 2 and 4, then 7 and 9, and so on: a
        // second before he comes out and a second after.
        StepSeconds(turn == 0 ? 2 : 3);
        EXPECT_EQ(CountOut(), 0) << turn;
        StepSeconds(2);
        EXPECT_EQ(CountOut(), 1) << turn;
    }
    EXPECT_THAT(places, testing::ElementsAre("SkipperA", "SkipperB"));

    Gameplay().OnCritterClicked();
    Gameplay().OnCritterClicked();
    StepSeconds(4);
    EXPECT_EQ(CountOut(), 0);
    EXPECT_EQ(Gameplay().score, 50);
    EXPECT_EQ(found, 1);
}

TEST_F(CritterTest, ABlockedOneComesOutOnlyAtOnceAndStaysUntilTheDayEnds) {
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 8");
    Gameplay().CritterSetup({"SkipperUnlisted"}, false, false);
    Gameplay().SetCritterShowBlocker();
    StepSeconds(4);
    EXPECT_EQ(CountOut(), 0);

    // This setup overrides the blocker. He is still out after three seconds, longer than a usual
    // showing, and the last step reaches second 9, past the 8 of ENDLEVEL.
    Gameplay().CritterSetup({"SkipperUnlisted"}, true, true);
    StepSeconds(3);
    EXPECT_TRUE(At<Critter>("SkipperUnlisted").visible);
    StepSeconds(2);
    EXPECT_EQ(CountOut(), 0);
}

TEST_F(CritterTest, CannotBeFoundWhereHeIsNot) {
    edition = FREE_TO_PLAY;
    Open();
    StepSeconds(4);
    EXPECT_EQ(CountOut(), 0);
    Gameplay().OnCritterClicked();
    EXPECT_FALSE(Gameplay().critterFound);

    // At this difficulty 300 points alone do not complete the level, and a click in a place
    // without critters must not do it either.
    difficulty = 2;
    layout.clear();
    Open();
    Gameplay().AddScore(300, nullptr, false);
    Gameplay().OnCritterClicked();
    EXPECT_FALSE(M::LM()->IsLevelCompleted());
}

}  // namespace
