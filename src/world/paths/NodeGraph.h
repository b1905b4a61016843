#pragma once

#include <map>
#include <optional>
#include <unordered_map>

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"
#include "world/paths/Spot.h"

class Node;

// Where people can walk in a place. Its nodes are its children: those made from `walkways`, and any placed by hand.
class NodeGraph : public Component {
public:
    struct Guide {
        Dir dir = Dir::N;  // of the first step
        double distance = 0;
    };
    // The destination is in it without a guide; a node that is not in it cannot get there.
    using GuideTree = std::unordered_map<const Node*, std::optional<Guide>>;

    // Lays the walkways and joins every path target around that has no node. Only the first call does anything.
    void Init();

    // The node at a spot of `owner`, joined to the nearest walkway of the graph under the same root, or else of any.
    // None where there are no walkways.
    static Node* NodeFor(Object& owner, const Spot& spot);
    Node* Join(const Object& owner, const Spot& spot);  // on this graph

    // Spread on the first request, and kept until the graph changes.
    const GuideTree& Guides(const Node& destination);
    void CollectEdges();  // after nodes were linked by hand

    static float Distance(const Node& a, const Node& b);  // along the axes

    // Lines through points, by name. They are joined wherever they touch or cross.
    std::map<std::string, std::vector<Vec2>> walkways;

    static void Describe(Class<NodeGraph>& table);

protected:
    void OnCreated() override { Init(); }

private:
    struct Edge {
        const Node* from;
        const Node* to;
        Dir dir;
        double length;
    };

    GuideTree SpreadGuideTree(const Node& destination) const;

    // NodeGraph.Walkways.cpp, in the world's space.
    Node* Lay(const std::vector<Vec2>& line);  // answers the node at its end
    void LayStraight(Vec2 from, Vec2 to);
    Node& NodeAt(Vec2 point);
    void Connect(Node& a, Node& b);
    std::vector<std::pair<Node*, Dir>> Links() const;  // each once
    static std::vector<Vec2> InWorld(const Object& owner, std::vector<Vec2> points);
    Vec2 NearestOnWalkways(Vec2 point) const;

    bool _initialized = false;
    std::vector<Ref<Node>> _laid;
    std::unordered_map<const Node*, std::vector<Edge>> _incomingEdges;  // empty: to be collected
    std::unordered_map<const Node*, GuideTree> _guideTrees;
};
