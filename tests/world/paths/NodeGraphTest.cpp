/*
 * Checks how walkway nodes are linked, lined up and searched for shortest ways. Scenes are written
 * as JSON, either with nodes linked by hand or with walkways whose crossings become nodes. The
 * tests then compare neighbours, positions and the guides, a table that gives for each node the
 * next direction and the distance to one goal. Distances run along the axes, so the expected
 * lengths are sums of horizontal and vertical parts.
 */
#include "world/paths/NodeGraph.h"

#include "core/C.h"
#include "support/EngineTest.h"
#include "world/paths/Node.h"
#include "world/paths/PathTarget.h"

namespace {

class NodeGraphTest : public EngineTest {
protected:
    // Debug mode is static and would carry over into the tests that follow.
    ~NodeGraphTest() override { C::Reset(); }

    // The length from one target's node to another target; -1 stands for no way at all.
    static float Way(std::string_view from, std::string_view to) {
        return At<PathTarget>(to).GuideDistance(*At<PathTarget>(from).node).value_or(-1);
    }
};

TEST_F(NodeGraphTest, LinksGoBothWaysAndCorridorsLineUp) {
    LoadScene(R"([{"NodeGraph": {}, "children": [
        {"name": "A", "Node": {"type": "Corridor", "E": "B", "N": "C"}},
        {"name": "B", "position": [3, 0.4, 1], "Node": {"type": "Corridor"}},
        {"name": "C", "position": [0.3, 2], "Node": {"type": "Corridor"}},
        {"name": "D", "position": [5, 1], "Node": {}}]}])");
    Node &a = At<Node>("A"), &b = At<Node>("B"), &d = At<Node>("D");
    EXPECT_EQ(b.Neighbour(Dir::W), &a);
    // Linked to the east of A, corridor B takes over A's height: y goes from 0.4 to 0, and z
    // follows y. C, to the north, takes over x instead, from 0.3 to 0.
    EXPECT_EQ(b.Position(), Vec3(3, 0, 0));
    EXPECT_EQ(At("C").Position(), Vec3(0, 2, 0));

    // A new neighbour in the east also cuts the old one's link back. D is no corridor and keeps
    // its position.
    a.Link(Dir::E, &d);
    EXPECT_EQ(b.Neighbour(Dir::W), nullptr);
    EXPECT_EQ(d.Position(), Vec3(5, 1, 0));
    // Clearing a link works one way only: D still knows A.
    a.Link(Dir::E, nullptr);
    EXPECT_EQ(d.Neighbour(Dir::W), &a);

    // D lies at x = 5 and so cannot be the western neighbour of A. Validation removes that link on
    // both sides and leaves the sound one to the north alone.
    a.Link(Dir::W, &d);
    a.ValidateNeighbour(Dir::N);
    a.ValidateNeighbour(Dir::W);
    EXPECT_EQ(a.Neighbour(Dir::N), &At<Node>("C"));
    EXPECT_TRUE(!a.Neighbour(Dir::W) && !d.Neighbour(Dir::E)) << "it lies in the east";
}

TEST_F(NodeGraphTest, OfTwoHandPlacedNodesThatTieTheLaterIsLost) {
    C::IF_DEBUG_MODE = true;
    LoadScene(R"([{"NodeGraph": {}, "children": [
        {"name": "Goal", "Node": {"W": "First", "E": "Second"}},
        {"name": "First", "position": [-2, 0], "Node": {"N": "Far"}},
        {"name": "Second", "position": [2, 0], "Node": {}},
        {"name": "Far", "position": [-2.5, 1], "Node": {}}]}])");
    const auto& guides = At<Node>("Goal").Graph()->Guides(At<Node>("Goal"));

    // The goal is in the table, but with an empty guide, as there is nowhere left to go.
    EXPECT_FALSE(guides.at(&At<Node>("Goal")));
    EXPECT_EQ(guides.at(&At<Node>("Far"))->dir, Dir::S);
    // 0.5 across and 1 down to First, then 2 more to Goal. The straight line would be shorter.
    EXPECT_EQ(guides.at(&At<Node>("Far"))->distance, 3.5);
    // First and Second are both 2 away from Goal. The one that comes later gets no entry, which a
    // caller must expect when looking up a node.
    EXPECT_FALSE(guides.contains(&At<Node>("Second")));
    EXPECT_THAT(log.warnings, testing::ElementsAre("Equal path lengths: \nFirst -> Goal | Second -> Goal"));
}

TEST_F(NodeGraphTest, EvenlySpacedWalkwaysLoseNoNode) {
    std::string lines;
    // Eight lines each way, crossing at whole coordinates from 0 to 7, which makes 8 x 8 = 64
    // nodes. Such a grid is full of equally long ways, and here none of them may cost a node its
    // entry.
    for (int i = 0; i < 8; ++i)
        lines += Concat("\"x", i, "\": [[", i, ", 0], [", i, ", 7]], \"y", i, "\": [[0, ", i, "], [7, ", i, "]],");
    LoadScene(Concat(R"([{"name": "Ways", "NodeGraph": {"walkways": {)", lines, "}}}]"));

    const auto nodes = At("Ways").FindAllBelow<Node>();
    ASSERT_EQ(nodes.size(), 64u);
    for (const Node* to : nodes) {
        const auto& guides = At<NodeGraph>("Ways").Guides(*to);
        ASSERT_EQ(guides.size(), nodes.size());
        // On a full grid a shortest way has no detour, so its length equals the distance along the
        // axes. The goal's own guide is empty and counts as 0.
        for (const auto& [from, guide] : guides)
            ASSERT_NEAR(guide ? guide->distance : 0, NodeGraph::Distance(*from, *to), .001);
    }
}

TEST_F(NodeGraphTest, TargetsJoinTheNearestWalkway) {
    LoadScene(R"([{"children": [
        {"name": "Door", "PathTarget": {}},
        {"NodeGraph": {"walkways": {"aisle": [[0, 0], [10, 0]], "across": [[6, -3], [6, 3]], "island": [[20, 0], [22, 0]]}}},
        {"name": "Almost", "position": [2, 0.05], "PathTarget": {}},
        {"name": "Shelf", "position": [3, 3], "PathTarget": {"spot": [0, -1]}},
        {"name": "BeforeShelf", "position": [3, 1], "PathTarget": {}},
        {"name": "RoundTheTable", "position": [2, -2], "PathTarget": {"via": [[-1, 0]]}},
        {"name": "Mirrored", "position": [8, 2.5], "scale": [-1, 1], "active": false, "PathTarget": {"spot": [1, 0]}},
        {"name": "Marooned", "position": [21, 1], "PathTarget": {}}]}])");
    LoadScene(R"([{"name": "Latecomer", "position": [9, -1], "PathTarget": {}}])", "layout");

    // From Door at the origin: Shelf is reached at its spot (3, 2), so 3 + 2 = 5. RoundTheTable
    // goes through x = 1: 1 + 2 + 1 = 4. Mirrored flips its spot to x = 7, giving 7 + 2.5 = 9.5,
    // and counts although inactive. Latecomer comes from a second scene: 9 + 1 = 10.
    const std::pair<const char*, float> WAYS[] = {{"Almost", 2},        {"Shelf", 5},       {"BeforeShelf", 4},
                                                  {"RoundTheTable", 4}, {"Mirrored", 9.5f}, {"Latecomer", 10},
                                                  {"Marooned", -1}};
    for (const auto& [target, length] : WAYS) EXPECT_NEAR(Way("Door", target), length, .001) << target;
    // Both hang on the same branch off the aisle, so the way between them does not go back down to
    // it.
    EXPECT_NEAR(Way("BeforeShelf", "Shelf"), 1, .001);
    EXPECT_EQ(At<PathTarget>("Shelf").node->Position(), Vec3(3, 2, 2));
}

}  // namespace
