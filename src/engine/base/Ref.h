#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>

// Tells whether something still exists, without touching its memory. For the game's thread only.
class Lifetime {
public:
    bool IsAlive() const { return _slot && *_slot == _generation; }
    bool operator==(const Lifetime&) const = default;

private:
    friend class Tracked;

    uint64_t* _slot = nullptr;  // slots are reused, never freed
    uint64_t _generation = 0;
};

// Base of everything that a `Ref` can point at and that can own a subscription.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { EndLifetime(); }

    Lifetime GetLifetime() const { return _lifetime; }
    bool IsDestroyed() const { return !_lifetime.IsAlive(); }

protected:
    void EndLifetime();

private:
    Lifetime _lifetime;
};

[[noreturn]] void ThrowEmptyRef();

// For what a search through a file's objects has found, or not if the file is damaged: it throws then, as a `Ref` does.
template <class T>
T& Needed(T* found) {
    if (!found) ThrowEmptyRef();
    return *found;
}

// Points at an object, a component or an interface of one, and reads as nothing once that is destroyed.
// It converts to a plain pointer; `->` on an empty one throws, which ends the call and is logged.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* target) : _target(target) {
        if (!target) return;
        if constexpr (std::is_base_of_v<Tracked, U>) {
            _lifetime = target->GetLifetime();
        } else {
            _lifetime = dynamic_cast<const Tracked&>(*target).GetLifetime();
        }
    }

    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : _target(other.Get()), _lifetime(other.GetLifetime()) {}

    // A loan: it ends with `lease`, which must not outlive the target. A plain pointer taken from it forgets that.
    Ref(T* target, const Tracked& lease) : _target(target), _lifetime(lease.GetLifetime()) {}

    T* Get() const { return _lifetime.IsAlive() ? _target : nullptr; }
    operator T*() const { return Get(); }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!_lifetime.IsAlive()) ThrowEmptyRef();
        return _target;
    }

    template <class U>
    U* As() const {
        return dynamic_cast<U*>(Get());
    }

    Lifetime GetLifetime() const { return _lifetime; }

private:
    T* _target = nullptr;
    Lifetime _lifetime;
};
