#pragma once

#include "engine/base/Ref.h"

// What objects and components have in common.
class Entity : public Tracked {
public:
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    // Unique and never reused, of at least six digits; negative for what was made while playing.
    int Id() const { return _id; }

protected:
    Entity() : _id(_nextId--) {}

private:
    friend class ObjectFile;

    static inline int _nextId = -100000;
    int _id;
};
