/*
 * Checks that two actors who meet are drawn beside each other while their real positions pass
 * through one another. Gather loads the pair, Send places each and starts its walk, and Step runs
 * a frame, moves both and then lets Crowd work on the result. The tests compare the distance
 * between the positions with the distance after adding the shift of each renderer.
 */
#include "world/actors/Crowd.h"

#include "engine/app/Frame.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "world/actors/FigureTest.h"
#include "world/paths/Movement.h"

namespace {

struct Meeting {
    const char* what;
    Vec2 from, to, otherFrom, otherTo;
};

constexpr Meeting MEETINGS[] = {
    {"one overtakes the other", {-1, 0}, {6, 0}, {0, 0}, {4, 0}},
    {"they come towards each other", {0, -3}, {0, 3}, {0, 3}, {0, -3}},
    {"the other stands in the way", {-2, 0}, {2, 0}, {0, 0}, {0, 0}},
};

class CrowdTest : public FigureTest {
protected:
    void Gather(std::string_view marasMovement) {
        LoadScene(Concat(R"([{"name": "Mara", "from": "Figure", "SkeletonRenderer": {}, "Movement": {)", marasMovement,
                         R"(}}, {"name": "Tam", "from": "Figure", "SkeletonRenderer": {}}])"));
        actors = {&At<Actor>("Mara"), &At<Actor>("Tam")};
    }

    static void Send(Actor& actor, Vec2 from, Vec2 to) {
        actor.Init("", "");
        // The height on the floor is also used as depth, here and for the goal below.
        actor.object->SetPosition({from, from.y});
        // Equal points mean someone who stands still, as in the last of the MEETINGS.
        if (from != to) actor.object->Get<Movement>()->GoTo({to, to.y}, {}, false, "walk");
    }

    void Step() {
        Frame::Run(1. / 60);
        for (Actor* actor : actors) actor->object->Get<Movement>()->OnUpdate();
        // Comes after the movement so that the shifts fit the positions of this frame.
        Crowd::KeepApart(actors);
    }

    Vec2 Shift(int index) const { return actors[index]->object->Get<SkeletonRenderer>()->shift; }
    Vec2 Between() const { return (actors[0]->object->Position() - actors[1]->object->Position()).XY(); }

    std::vector<Ref<Actor>> actors;
};

TEST_F(CrowdTest, WhoeverMeetsIsDrawnBesideTheOtherAndThenOnTheirOwnWayAgain) {
    for (const Meeting& meeting : MEETINGS) {
        SCOPED_TRACE(meeting.what);
        // Only Mara gets this speed, which lets her catch up with Tam from one unit behind.
        Gather(R"("gameplaySpeed": 3)");
        Send(*actors[0], meeting.from, meeting.to);
        Send(*actors[1], meeting.otherFrom, meeting.otherTo);

        // Starts above any distance in MEETINGS, the largest being 6, so the first frame replaces
        // it.
        float nearest = 9, nearestDrawn = 9;
        for (int frame = 0; frame < 60 * 4; ++frame) {
            Step();
            nearest = std::min(nearest, Between().Length());
            nearestDrawn = std::min(nearestDrawn, (Between() + Shift(0) - Shift(1)).Length());
        }
        // Proves that the two really met. Without it the check on the drawn distance could pass
        // for actors who never came close.
        EXPECT_LT(nearest, .1f);
        EXPECT_GT(nearestDrawn, .4f);
        // Four seconds are enough for the meeting to be over, and by then the shifts must have
        // gone back to exactly zero.
        EXPECT_EQ(Shift(0), Vec2());
        EXPECT_EQ(Shift(1), Vec2());
    }
}

TEST_F(CrowdTest, WhoWalksDownTheRoomRightBehindAnotherIsDrawnBesideThem) {
    Gather("");
    Send(*actors[0], {0, 3}, {0, -3});
    // Both walk 6 units at the same pace, so the gap of .7 remains and the shift has to last as
    // long as they walk.
    Send(*actors[1], {0, 3.7f}, {0, -2.3f});
    for (int frame = 0; frame < 60; ++frame) Step();
    EXPECT_GT(std::abs(Shift(0).x - Shift(1).x), .7f);
}

}  // namespace
