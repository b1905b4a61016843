#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"
#include "world/paths/Spot.h"

class Chair;
class Node;
class PathWalker;

using Callback = std::function<void()>;

// Something that can be walked to.
class PathTarget : public Component {
public:
    // The first step from a node towards here, and the length of the whole way. Nothing when there is no way; on the
    // target's own node there is no step, and the distance is 0.
    std::optional<Dir> Guide(const Node& from) const;
    std::optional<float> GuideDistance(const Node& from) const;

    void JoinWalkways();                  // gives it a node at its spot, unless it has one
    virtual Color DebugMaterial() const;  // in which `PathDrawing` shows it

    // The walker has arrived. Here it only idles, and `onFinish` is not called.
    virtual void Interact(PathWalker& walker, Callback onFinish = {});

    Ref<Node> node;  // where a walker stands; may be set to another at any time
    Spot spot;       // "spot" and "via" in files
    Dir workDirection = Dir::S;
    Ref<Chair> seat;
    std::string defaultAnimation = "walk";  // of walks to here

    static void Describe(Class<PathTarget>& table);

protected:
    void OnCreated() override { JoinWalkways(); }  // an override calls this one
};
