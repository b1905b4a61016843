/*
 * Gives each tracked object a slot holding a generation number, and raises that number when its
 * lifetime ends, so that copies of the old `Lifetime` read as dead.
 */
#include "engine/base/Ref.h"

#include <deque>
#include <stdexcept>
#include <vector>

namespace {

struct Slots {
    // A deque grows without moving its elements, so pointers to slots stay valid.
    std::deque<uint64_t> generations;
    std::vector<uint64_t*> unused;
};

// Never freed: statics may hold references until the very end.
Slots& AllSlots() {
    static auto* slots = new Slots;
    return *slots;
}

}  // namespace

Tracked::Tracked() {
    Slots& slots = AllSlots();
    if (slots.unused.empty()) slots.unused.push_back(&slots.generations.emplace_back());
    _lifetime._slot = slots.unused.back();
    _lifetime._generation = *_lifetime._slot;
    slots.unused.pop_back();
}

void Tracked::EndLifetime() {
    if (IsDestroyed()) return;
    ++*_lifetime._slot;
    AllSlots().unused.push_back(_lifetime._slot);
}

void ThrowEmptyRef() { throw std::logic_error("used a reference that is empty or whose target was destroyed"); }
