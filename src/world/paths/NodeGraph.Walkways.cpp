/*
 * Turns lines of points into a net of linked nodes. Init lays the walkways through Lay, and Join
 * adds a branch from the nearest walkway to a spot. Each straight stretch first gets nodes at its
 * ends and where it crosses a link; then the nodes that lie on it are linked in a row. NodeAt
 * looks for a node close by before it makes one, so lines that meet share nodes.
 */
#include "world/paths/NodeGraph.h"

#include <random>

#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "world/paths/Node.h"

namespace {

constexpr float TOUCH = .02f;  // points this near to each other are one
constexpr float SNAP = .1f;    // a spot this near to a walkway lies on it

// Far below anything that could change a choice of way, and far above what a sum of lengths can tell apart.
constexpr double MAX_UNEVENNESS = 1e-5;

Vec2 PointOf(const Node* node) { return node->Position().XY(); }

Vec2 NearestOnLine(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 along = to - from;
    // The share of the stretch at which the point lies, held between 0 and 1: for (3, 2) and a
    // stretch from (0, 0) to (4, 0) it is 12 / 16, which gives (3, 0). The two ends must differ,
    // or this divides by zero.
    return Lerp(from, to, Clamp01(Dot(point - from, along) / Dot(along, along)));
}

bool LiesOn(Vec2 point, Vec2 from, Vec2 to) { return (NearestOnLine(point, from, to) - point).Length() <= TOUCH; }

std::optional<Vec2> Crossing(Vec2 from, Vec2 to, Vec2 otherFrom, Vec2 otherTo) {
    const Vec2 along = to - from, across = otherTo - otherFrom;
    // For vectors of length 1 this is the sine of the angle between them. Lines that are nearly
    // parallel give no point; where they overlap, the nodes that lie on them join them.
    if (std::abs(Cross(along.Normalized(), across.Normalized())) < TOUCH) return {};
    const Vec2 point = from + along * (Cross(otherFrom - from, across) / Cross(along, across));
    if (!LiesOn(point, from, to) || !LiesOn(point, otherFrom, otherTo)) return {};
    return point;
}

// The same in every run, and unrelated to that of any other index.
double UnevennessOf(size_t index) { return MAX_UNEVENNESS * std::ldexp(std::mt19937_64(index)(), -64); }

}  // namespace

Node* NodeGraph::Join(const Object& owner, const Spot& spot) {
    Init();
    if (_laid.empty()) return nullptr;

    std::vector<Vec2> way = spot.via;
    way.push_back(spot.at);
    way = InWorld(owner, way);
    const Vec2 junction = NearestOnWalkways(way.front());
    // A spot without `via` that is .05 off a walkway leaves only the junction in the line, so its
    // node is on the walkway itself.
    if ((junction - way.front()).Length() <= SNAP) way.erase(way.begin());
    way.insert(way.begin(), junction);
    return Lay(way);
}

Node* NodeGraph::Lay(const std::vector<Vec2>& line) {
    // Makes the next call of Guides collect the edges again and drop its trees, which lack the new
    // nodes.
    _incomingEdges.clear();
    for (size_t i = 1; i < line.size(); ++i) LayStraight(line[i - 1], line[i]);
    return line.empty() ? nullptr : &NodeAt(line.back());
}

void NodeGraph::LayStraight(Vec2 from, Vec2 to) {
    // This also makes the nodes at both ends if they are lacking, and the row below relies on
    // them.
    if (&NodeAt(from) == &NodeAt(to)) return;
    // Links() gives a copy, so NodeAt may split links during the loop, and the neighbour is read
    // afresh for each entry.
    for (const auto& [node, dir] : Links())
        if (const auto point = Crossing(from, to, PointOf(node), PointOf(node->Neighbour(dir)))) NodeAt(*point);

    std::vector<Node*> row;
    for (Node* node : _laid)
        if (LiesOn(PointOf(node), from, to)) row.push_back(node);
    std::ranges::sort(row, {}, [&](const Node* node) { return Dot(PointOf(node) - from, to - from); });
    for (size_t i = 1; i < row.size(); ++i) Connect(*row[i - 1], *row[i]);
}

// A new one takes its place in the link that it lies on.
Node& NodeGraph::NodeAt(Vec2 point) {
    for (Node* node : _laid)
        if ((PointOf(node) - point).Length() <= TOUCH) return *node;

    const auto rounded = [](float value) { return std::round(value * 100) / 100 + 0.f; };
    Object* const made = Object::Create(Concat("Node(", rounded(point.x), ", ", rounded(point.y), ")"), object);
    made->SetPosition({point, point.y});
    Node& added = *made->Add<Node>();
    added.type = NodeType::Flexible;
    added.unevenness = UnevennessOf(_laid.size());

    for (const auto& [node, dir] : Links()) {
        Node* const beyond = node->Neighbour(dir);
        if (!LiesOn(point, PointOf(node), PointOf(beyond))) continue;
        node->Link(dir, &added);
        added.Link(dir, beyond);
        break;
    }
    _laid.push_back(&added);
    return added;
}

// Steps between these nodes are straight, so a slanted link may take any direction that is free at both ends.
void NodeGraph::Connect(Node& a, Node& b) {
    if (std::ranges::any_of(DIRS, [&](Dir dir) { return a.Neighbour(dir) == &b; })) return;
    const Vec2 offset = PointOf(&b) - PointOf(&a);
    // The direction of the whole offset comes first, then that of its x part, then of its y part,
    // then whichever is free. The direction of a link may thus differ from where it really leads.
    for (const Dir dir :
         {DirOf(offset.x, offset.y), DirOf(offset.x, 0), DirOf(0, offset.y), Dir::N, Dir::E, Dir::S, Dir::W})
        if (!a.Neighbour(dir) && !b.Neighbour(Opposite(dir))) return a.Link(dir, &b);
    Log::Error(Path(), ": too many ways meet at ", a.object->name, " or ", b.object->name, "; a node takes four");
}

std::vector<std::pair<Node*, Dir>> NodeGraph::Links() const {
    std::vector<std::pair<Node*, Dir>> links;
    for (Node* node : _laid)
        for (const Dir dir : {Dir::N, Dir::E})
            if (node->Neighbour(dir)) links.emplace_back(node, dir);
    return links;
}

std::vector<Vec2> NodeGraph::InWorld(const Object& owner, std::vector<Vec2> points) {
    for (Vec2& point : points) point = owner.WorldMatrix() * point;
    return points;
}

Vec2 NodeGraph::NearestOnWalkways(Vec2 point) const {
    Vec2 nearest = PointOf(_laid.front());
    for (const auto& [name, corners] : walkways) {
        const std::vector<Vec2> line = InWorld(*object, corners);
        for (size_t i = 1; i < line.size(); ++i) {
            const Vec2 candidate = NearestOnLine(point, line[i - 1], line[i]);
            if ((candidate - point).Length() < (nearest - point).Length()) nearest = candidate;
        }
    }
    return nearest;
}
