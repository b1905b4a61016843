#pragma once

#include <array>

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"

class NodeGraph;

// A step between two flexible nodes is a straight line; linking two corridor nodes puts them on one axis.
enum class NodeType { Normal, Corridor, Flexible, Special };

// A point that people walk through, with at most one neighbour in each direction.
class Node : public Component {
public:
    Node* Neighbour(Dir dir) const { return _neighbours[static_cast<int>(dir)]; }
    void Link(Dir dir, Node* other);  // both ways; none cuts this side of the link only
    void ValidateNeighbour(Dir dir);  // lines up two corridors, and cuts a link that does not lead the way it says

    NodeGraph* Graph() const;  // that of its parent
    Vec3 Position() const;
    Color GetTypeColor() const;  // in which `PathDrawing` shows it

    NodeType type = NodeType::Normal;
    double unevenness = 0;  // added to the length of each step from here, so that routes do not tie

    static void Describe(Class<Node>& table);

protected:
    void OnCreated() override;

private:
    Ref<Node>& Slot(Dir dir) { return _neighbours[static_cast<int>(dir)]; }
    void AlignWithCorridor(Node& other) const;

    std::array<Ref<Node>, DIR_COUNT> _neighbours;
};
