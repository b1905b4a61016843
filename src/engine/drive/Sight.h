#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/widgets/VisibleObjects.h"

// What is on the screen at one moment: widgets, what the screen's cameras draw, the colliders in their view, and the
// objects above all these. It must not be kept across a frame.
class Sight {
public:
    Sight();

    // Those whose path ends so, the topmost first.
    std::vector<VisibleObject> Named(std::string_view name) const;
    std::string SuggestionFor(std::string_view name) const;
    bool HasText(std::string_view part) const;

    // The widget that would take a tap in the middle of this one in its place, or none.
    Object* CoverOf(const VisibleObject& target) const;

    // A line an object, indented by its depth: name, x, y, width and height in the pixels of a shot, text, picture.
    std::string Tree() const;
    std::string Tree(const Object& root, int depth = 0) const;

private:
    void AddWorld();
    void AddAncestors();
    void Add(VisibleObject visible);

    std::vector<VisibleObject> _objects;  // from back to front
    std::unordered_map<const Object*, size_t> _indices;
};
