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

using CrowdTest = FigureTest;

TEST_F(CrowdTest, WhoeverMeetsIsDrawnBesideTheOtherAndThenOnTheirOwnWayAgain) {
    for (const Meeting& meeting : MEETINGS) {
        SCOPED_TRACE(meeting.what);
        LoadScene(R"([{"name": "Mara", "from": "Figure", "SkeletonRenderer": {}, "Movement": {"gameplaySpeed": 3}},
                      {"name": "Tam", "from": "Figure", "SkeletonRenderer": {}}])");
        const std::vector<Ref<Actor>> actors{&At<Actor>("Mara"), &At<Actor>("Tam")};
        const auto send = [](Actor& actor, Vec2 from, Vec2 to) {
            actor.Init("", "");
            actor.object->SetPosition({from, from.y});
            if (from != to) actor.object->Get<Movement>()->GoTo({to, to.y}, {}, false, "walk");
        };
        send(*actors[0], meeting.from, meeting.to);
        send(*actors[1], meeting.otherFrom, meeting.otherTo);

        const auto shift = [&](int index) { return actors[index]->object->Get<SkeletonRenderer>()->shift; };
        float nearest = 9, nearestDrawn = 9;
        for (int frame = 0; frame < 60 * 4; ++frame) {
            Frame::Run(1. / 60);
            for (Actor* actor : actors) actor->object->Get<Movement>()->OnUpdate();
            Crowd::KeepApart(actors);
            const Vec2 between = (actors[0]->object->Position() - actors[1]->object->Position()).XY();
            nearest = std::min(nearest, between.Length());
            nearestDrawn = std::min(nearestDrawn, (between + shift(0) - shift(1)).Length());
        }
        EXPECT_LT(nearest, .1f);
        EXPECT_GT(nearestDrawn, .4f);
        EXPECT_EQ(shift(0), Vec2());
        EXPECT_EQ(shift(1), Vec2());
    }
}

}  // namespace
