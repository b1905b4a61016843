#pragma once

#include <vector>

#include "engine/base/Ref.h"

// The components of one kind in order of creation, for a step of the frame that visits them all.
// They join in `OnCreated`, and leave by being destroyed.
template <class T>
class Roster {
public:
    void Join(T* member) { _members.push_back(member); }

    // Visits those that are active and enabled. The visit may make, switch and destroy members, and walk the roster
    // again; an exception that leaves it is logged.
    void ForEach(auto&& visit) {
        bool anyGone = false;
        ++_walks;
        for (size_t i = 0; i < _members.size(); ++i) {
            T* const member = _members[i];
            anyGone |= !member;
            if (member && member->IsActiveAndEnabled()) member->Guard([&] { visit(*member); });
        }
        if (--_walks == 0 && anyGone) std::erase(_members, nullptr);
    }

private:
    std::vector<Ref<T>> _members;
    int _walks = 0;
};
