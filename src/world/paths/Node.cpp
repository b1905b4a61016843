/*
 * Keeps links between neighbouring nodes the same at both ends, and corridor nodes in line with
 * each other. Link writes the slot of a node and the opposite slot of its new neighbour, then
 * lines the two up if both are corridors. ValidateNeighbour lines them up again and drops a link
 * that points backwards. Links in the described table are set through Link, so naming one end
 * there fills both.
 */
#include "world/paths/Node.h"

#include "core/debug/MaterialManager.h"
#include "engine/data/Class.h"
#include "world/paths/NodeGraph.h"

template class Registered<Node>;

namespace {

constexpr Color TYPE_COLORS[] = {MaterialManager::RED, MaterialManager::GREEN, MaterialManager::BLUE,
                                 Color::Hex(0xff00ff)};  // by `NodeType`

}  // namespace

void Node::Describe(Class<Node>& table) {
    table.Field<&Node::type>();
    for (const Dir dir : DIRS) {
        table.Field(
            EnumName(dir), [dir](Node& node) { return node.Slot(dir); },
            [dir](Node& node, Ref<Node> other) { node.Link(dir, other); });
    }
}

void Node::Link(Dir dir, Node* other) {
    Node* const former = Neighbour(dir);
    if (former == other) return;
    Slot(dir) = other;
    if (!other) return;

    const Dir back = Opposite(dir);
    if (former && former->Neighbour(back) == this) former->Slot(back) = nullptr;
    other->Slot(back) = this;
    AlignWithCorridor(*other);
}

void Node::ValidateNeighbour(Dir dir) {
    Node* const other = Neighbour(dir);
    if (!other) return;
    AlignWithCorridor(*other);
    const Vec3 offset = other->Position() - Position();
    const float ahead = IsHorizontal(dir) ? offset.x : offset.y;  // to the north or the east
    if (dir == Dir::N || dir == Dir::E ? ahead >= 0 : ahead <= 0) return;
    // Cleared before the call below, which comes back here for a two-way link and ends on the
    // empty slot. With a link to the north and an offset of -1 in y, both ends are cut.
    Slot(dir) = nullptr;
    other->ValidateNeighbour(Opposite(dir));
}

// A file may link two nodes before it tells the type of the second.
void Node::OnCreated() {
    for (Node* other : _neighbours)
        if (other) AlignWithCorridor(*other);
}

void Node::AlignWithCorridor(Node& other) const {
    if (type != NodeType::Corridor || other.type != NodeType::Corridor) return;
    const Vec3 here = Position(), there = other.Position();
    const bool level = IsHorizontal(DirOf(there.x - here.x, there.y - here.y));
    // z goes along with y: a shared row takes both from here, and a shared column changes x alone.
    other.object->SetPosition(level ? Vec3{there.x, here.y, here.z} : Vec3{here.x, there.y, there.z});
}

NodeGraph* Node::Graph() const { return object->Parent() ? object->Parent()->Get<NodeGraph>() : nullptr; }
Vec3 Node::Position() const { return object->Position(); }
Color Node::GetTypeColor() const { return TYPE_COLORS[static_cast<int>(type)]; }
