/*
 * Finds which way leads from a node to a destination. CollectEdges sorts the links of the nodes by
 * the node that they lead to, and SpreadGuideTree follows them backwards from the destination, so
 * that one tree serves every start. Guides keeps a tree for each destination; laying a line
 * empties the edges, and the next request then collects them again and drops the trees. Init lays
 * the walkways first, as targets can only join what is there.
 */
#include "world/paths/NodeGraph.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "world/paths/Node.h"
#include "world/paths/PathTarget.h"

template class Registered<NodeGraph>;

void NodeGraph::Describe(Class<NodeGraph>& table) { table.Field<&NodeGraph::walkways>(); }

void NodeGraph::Init() {
    // Set before anything is laid, since a target that joins comes back here through Join.
    if (std::exchange(_initialized, true)) return;
    for (const auto& [name, line] : walkways) Lay(InWorld(*object, line));
    for (PathTarget* target : object->Root()->FindAllBelow<PathTarget>(Reach::Everything)) target->JoinWalkways();
}

Node* NodeGraph::NodeFor(Object& owner, const Spot& spot) {
    NodeGraph* graph = owner.Root()->FindBelow<NodeGraph>();
    if (!graph) graph = Scenes::Find<NodeGraph>();
    return graph ? graph->Join(owner, spot) : nullptr;
}

float NodeGraph::Distance(const Node& a, const Node& b) {
    const Vec3 offset = b.Position() - a.Position();
    // An offset of (3, 4) counts as 7, even where a straight step covers only 5.
    return std::abs(offset.x) + std::abs(offset.y);
}

void NodeGraph::CollectEdges() {
    _incomingEdges.clear();
    _guideTrees.clear();
    const std::vector<Node*> nodes = object->FindAllBelow<Node>();
    // Each node gets an entry, even without edges, so that a missing one means a node outside this
    // graph.
    for (const Node* node : nodes) _incomingEdges[node];

    for (const Node* from : nodes) {
        for (const Dir dir : DIRS) {
            const Node* const to = from->Neighbour(dir);
            if (!to) continue;
            if (const auto edges = _incomingEdges.find(to); edges != _incomingEdges.end()) {
                edges->second.push_back({from, to, dir, Distance(*from, *to) + from->unevenness});
            } else {
                DebugManager::Log(Concat("Node ", to->Path(), " is not in the same graph as ", from->Path()));
            }
        }
    }
}

// The reference lasts only until the edges are collected again.
const NodeGraph::GuideTree& NodeGraph::Guides(const Node& destination) {
    if (_incomingEdges.empty()) CollectEdges();
    const auto [tree, isNew] = _guideTrees.try_emplace(&destination);
    if (isNew) tree->second = SpreadGuideTree(destination);
    return tree->second;
}

// Outwards from the destination, the nearest first. The queue holds one edge for each length of way, so that of two
// that tie the later is lost, and with it perhaps its node: nodes that are placed by hand must be spaced unevenly.
NodeGraph::GuideTree NodeGraph::SpreadGuideTree(const Node& destination) const {
    GuideTree tree{{&destination, std::nullopt}};
    const auto firstRing = _incomingEdges.find(&destination);
    if (firstRing == _incomingEdges.end()) return tree;
    tree.reserve(_incomingEdges.size());

    std::map<double, const Edge*> queue;
    const auto told = [](const Edge& edge) { return Concat(edge.from->object->name, " -> ", edge.to->object->name); };
    for (const Edge& edge : firstRing->second) {
        const auto [queued, isNew] = queue.emplace(edge.length, &edge);
        if (!isNew)
            DebugManager::LogWarning(Concat("Equal path lengths: \n", told(*queued->second), " | ", told(edge)));
    }

    while (!queue.empty()) {
        const auto [key, edge] = *queue.begin();
        queue.erase(queue.begin());
        // An edge is queued only once its end is in the tree, so `at` finds it. With B 2 from the
        // destination and A 3 from B, B gets 2, and A, queued under 5, gets 3 + 2.
        const Guide guide{edge->dir, edge->length + tree.at(edge->to).value_or(Guide{}).distance};
        // An entry that exists is left as it is here. The destination has one without a guide, and
        // a way that leads back to it must not give it one.
        const auto [known, isNew] = tree.emplace(edge->from, guide);
        if (isNew) {
            for (const Edge& further : _incomingEdges.at(edge->from)) queue.emplace(key + further.length, &further);
        } else if (known->second && guide.distance < known->second->distance) {
            known->second = guide;
        }
    }
    return tree;
}
