/*
 * Tells which way leads to a target and how long it is. Both answers come from the guide tree that
 * the graph of the target's node holds for that node, looked up on each call, so a target that is
 * given another node is at once led to there. A target without a node gets one when it is created,
 * or when a graph first lays its walkways.
 */
#include "world/paths/PathTarget.h"

#include "core/debug/DebugManager.h"
#include "core/debug/MaterialManager.h"
#include "engine/data/Class.h"
#include "world/paths/FollowerTarget.h"
#include "world/paths/Node.h"
#include "world/paths/NodeGraph.h"
#include "world/paths/PathWalker.h"
#include "world/places/Chair.h"

template class Registered<PathTarget>;
template class Registered<FollowerTarget>;

namespace {

std::optional<NodeGraph::Guide> GuideTowards(const PathTarget& target, const Node& from) {
    NodeGraph* const graph = target.node ? target.node->Graph() : nullptr;
    if (!graph) {
        DebugManager::Log(Concat("Guides for path target: ", target.Path(), " are null"));
        return {};
    }
    const NodeGraph::GuideTree& guides = graph->Guides(*target.node);
    // The target's own node is found too, but its entry holds no guide, so the answer is empty
    // without a message.
    if (const auto found = guides.find(&from); found != guides.end()) return found->second;
    DebugManager::Log(Concat("Node: ", from.object->name, "not found in the guides : ", target.Path()));
    return {};
}

}  // namespace

void PathTarget::Describe(Class<PathTarget>& table) {
    table.Field<&PathTarget::node>();
    DescribeSpot(table);
    table.Field<&PathTarget::workDirection>();
    table.Field<&PathTarget::seat>();
    table.Field<&PathTarget::defaultAnimation>();
}

std::optional<Dir> PathTarget::Guide(const Node& from) const {
    const auto guide = GuideTowards(*this, from);
    return guide ? std::optional(guide->dir) : std::nullopt;
}

std::optional<float> PathTarget::GuideDistance(const Node& from) const {
    // Has to come before the lookup, which gives nothing for the target's own node.
    if (&from == node) return 0;
    const auto guide = GuideTowards(*this, from);
    return guide ? std::optional<float>(guide->distance) : std::nullopt;
}

void PathTarget::JoinWalkways() {
    if (!node) node = NodeGraph::NodeFor(*object, spot);
}

Color PathTarget::DebugMaterial() const { return MaterialManager::BLACK; }
Color FollowerTarget::DebugMaterial() const { return MaterialManager::GREY; }

void PathTarget::Interact(PathWalker& walker, Callback) { walker.Idle(); }
