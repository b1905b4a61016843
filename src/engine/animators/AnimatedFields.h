#pragma once

#include <deque>

#include "engine/animators/AnimatorController.h"

// Joins the tracks of a controller to the fields below one animator, each when it is first needed, and remembers
// what those held.
class AnimatedFields {
public:
    using Track = AnimatorController::Track;

    explicit AnimatedFields(Animator& animator);

    void Bind(const Track& track);  // logs one that finds nothing, once
    void Write(const Track& track, float time);
    void Restore();  // only what was written

private:
    struct Field {
        Lifetime owner;
        BoundField bound;
        Value rest;
        bool restores = true;
        unsigned written = 0;  // a bit an axis
    };
    struct Link {
        bool tried = false;
        Field* field = nullptr;
        std::vector<Value> switches;  // the track's, with assets in place of their paths
    };

    const char* Connect(const Track& track, Link& link);  // answers what is wrong, if anything
    Field& FieldOf(const Tracked& owner, BoundField bound);
    static void Glide(const Track& track, float time, Field& field);

    Animator& _animator;
    Asset<AnimatorController> _controller;
    std::deque<Field> _fields;
    std::vector<Link> _links;  // by the index of the track
};
