#include "engine/queries/Queries.h"

#include "support/EngineTest.h"

class QueriesTest : public EngineTest {
protected:
    static std::string Names(const std::vector<Collider*>& colliders) {
        std::vector<std::string> names;
        for (const Collider* collider : colliders) names.push_back(collider->object->name);
        return Join(names, " ");
    }
};

TEST_F(QueriesTest, ShapesFollowTurnScaleAndMirror) {
    LoadScene(R"([
        {"name": "Plank", "rotation": 45, "BoxCollider": {"size": [4, 0.2]}},
        {"name": "Mirrored", "position": [10, 0], "scale": [-2, 1], "BoxCollider": {"offset": [1, 0]}},
        {"name": "Ball", "position": [20, 0], "scale": [1, -3], "CircleCollider": {"radius": 1}},
        {"name": "Flat", "position": [30, 0], "scale": [0, 1], "BoxCollider": {}}])");
    const struct {
        Vec2 center;
        float radius;
        const char* found;
    } cases[] = {
        {{1, 1}, 0, "Plank"},       {{1, -1}, 0, ""}, {{1, -1}, 1.25f, ""},    {{1, -1}, 1.35f, "Plank"},
        {{7.1f, 0}, 0, "Mirrored"}, {{12, 0}, 0, ""}, {{6, 1.5f}, 1.4f, ""},   {{6, 1.5f}, 1.42f, "Mirrored"},
        {{22.9f, 0}, 0, "Ball"},    {{23, 3}, 1, ""}, {{23, 3}, 1.3f, "Ball"}, {{30, 0}, 1, ""},
    };
    for (const auto& [center, radius, found] : cases)
        EXPECT_EQ(Names(Queries::InCircle(center, radius)), found) << center.x << ", " << center.y << " by " << radius;

    EXPECT_EQ(At<Collider>("Mirrored").Bounds(), (Rect{{7, -.5f}, {9, .5f}}));
    EXPECT_EQ(At<Collider>("Ball").ClosestPointOfBounds({0, 9}), (Vec2{17, 3}));
    At("Mirrored").SetPosition({3.5f, -1, 0});
    EXPECT_FALSE(At<Collider>("Plank").Overlaps(At<Collider>("Mirrored")));
    At("Mirrored").SetPosition({3.5f, .5f, 0});
    EXPECT_TRUE(At<Collider>("Plank").Overlaps(At<Collider>("Mirrored")));
}

TEST_F(QueriesTest, AnswersNearestTheViewerFirstAndOnlyWhatIsSwitchedOn) {
    LoadScene(R"([
        {"name": "Far", "position": [0, 0, 2], "BoxCollider": {}},
        {"name": "First", "BoxCollider": {}},
        {"name": "Second", "layer": "Accessors", "CircleCollider": {}},
        {"name": "Near", "position": [0, 0, -1], "BoxCollider": {}}])");
    EXPECT_EQ(Names(Queries::AtPoint({})), "Near First Second Far");
    EXPECT_EQ(Names(Queries::AtPoint({}, {Layer::Accessors})), "Second");

    At("Near").SetActive(false);
    At<Collider>("First").SetEnabled(false);
    At("Second").Destroy();
    EXPECT_EQ(Names(Queries::AtPoint({})), "Far");
    EXPECT_TRUE(At<Collider>("Near").Bounds().IsEmpty());
}

TEST_F(QueriesTest, TellsOnceOfEnteringAndOfLeaving) {
    LoadScene(R"([
        {"name": "Area", "BoxCollider": {"notices": ["Default"]}, "CircleCollider": {}},
        {"name": "Ghost", "layer": "UI", "BoxCollider": {}},
        {"name": "Piece", "position": [5, 0], "CircleCollider": {}}])");
    auto& area = At<Collider>("Area");
    std::vector<std::string> notices;
    area.entered.Subscribe(&area, [&](Collider* other) { notices.push_back("+" + other->object->name); });
    area.left.Subscribe(&area, [&](Collider* other) { notices.push_back("-" + other->object->name); });
    const auto after = [&](auto change) {
        change();
        Step(2);
        return Join(std::exchange(notices, {}), " ");
    };

    EXPECT_EQ(after([] { At("Piece").SetPosition({.9f, 0, 0}); }), "+Piece");
    EXPECT_EQ(after([] { At("Piece").SetActive(false); }), "-Piece");
    EXPECT_EQ(after([] { At("Piece").SetActive(true); }), "+Piece");
    EXPECT_EQ(after([&] { area.SetEnabled(false); }), "-Piece");
    EXPECT_EQ(after([&] { area.SetEnabled(true); }), "+Piece");
    EXPECT_EQ(after([] { At("Piece").Destroy(); }), "");
}

TEST_F(QueriesTest, APlaceThatIsNoNumberMeetsNothing) {
    LoadScene(R"([{"name": "Lost", "BoxCollider": {}}, {"name": "Here", "BoxCollider": {}}])");
    At("Lost").SetPosition({NAN, 0, 0});
    EXPECT_EQ(Names(Queries::AtPoint({0, 0})), "Here");
    EXPECT_EQ(Names(Queries::AtPoint({NAN, 0})), "");
}
