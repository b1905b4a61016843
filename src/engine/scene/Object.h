#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

class Scene;

// How far a search below an object goes. The object itself always counts.
enum class Reach { ActiveOnly, Everything };

// A named node of a scene, with a place, children and components. It lives until it or an ancestor is destroyed.
class Object final : public Entity {
public:
    // Under the given parent, else in the active scene.
    static Object* Create(std::string name, Object* parent = nullptr);

    // A deep copy whose inner references point into itself. It keeps this one's local placement and active flag, and
    // has had its created and enabled calls on return.
    Object* Copy(Object* parent = nullptr) const;
    Object* CopyInactive(Object* parent = nullptr) const;

    // Gone at once for references, searches and its parent; the memory lasts until the end of the frame.
    void Destroy();
    void DestroyChildren();  // the last first

    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActiveInHierarchy() const { return _activeInHierarchy; }
    void SetActive(bool active);

    std::string name;
    std::string tag;
    Layer layer = Layer::Default;

    // The tree. Copy `Children()` before a walk that destroys or moves them.
    Scene* GetScene() const { return _scene; }  // none for a template
    Object* Parent() const { return _parent; }
    Object* Root();
    const std::vector<Object*>& Children() const { return _children; }
    Object* Child(int index) const;                       // none when out of range
    Object* Child(std::string_view path) const;           // "Yes/Text", inactive ones too
    Object* FindDescendant(std::string_view name) const;  // depth first, inactive ones too, not this one
    bool IsWithin(const Object* ancestor) const;          // also when it is this one
    std::string Path() const;
    bool PathEndsWith(std::string_view names) const;  // whole names: "SettingsPopup/Close"

    void SetParent(Object* parent);              // as last child, keeping the local placement; none: a root
    void SetParentKeepingWorld(Object* parent);  // keeping the place and size on the screen
    void MoveToScene(Scene* scene);              // as a root
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // takes it out, then puts it in; kept within range
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();

    // Components, in order of addition. Subclasses and interfaces count. `Add` needs "engine/data/Class.h".
    const std::vector<Component*>& Components() const { return _components; }
    template <class T>
    T* Add();
    Component* Add(const ClassInfo& type);  // none when the class is no component
    template <class T>
    T* Get() const;
    template <class T>
    T* GetOrAdd() {
        T* const present = Get<T>();
        return present ? present : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* FindBelow(Reach reach = Reach::ActiveOnly);
    template <class T>
    std::vector<T*> FindAllBelow(Reach reach = Reach::ActiveOnly);
    template <class T>
    T* FindAbove() const;  // on this object or the nearest ancestor

    // Depth first, from this object on, to the first for which `test` holds.
    Object* FindFirst(Reach reach, const std::function<bool(Object&)>& test);

    // Operations by name: on every component that has it, and on the object itself ("SetActive").
    bool HasOperation(std::string_view operation);
    bool Call(std::string_view operation, const Value& argument = {});
    Object* NearestWithOperation(std::string_view operation);  // this one or an ancestor
    Instance Data();

    // Placement in the parent's space, whose origin is the parent's pivot. Depths add up and are not scaled.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    float Rotation() const { return _place.rotation; }  // degrees counter-clockwise, from 0 to below 360
    void SetRotation(float degrees);
    Vec2 Scale() const { return _place.scale; }
    void SetScale(Vec2 scale);

    // Placement in the world.
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    float WorldRotation() const;
    Vec2 WorldScale() const;
    const Affine& WorldMatrix() const { return Solved().world; }
    Vec3 ToWorld(Vec3 local) const;
    Vec3 ToLocal(Vec3 world) const;

    // Every object is a rectangle, of size 0 unless it is given one. Anchors are fractions of the parent's rectangle,
    // the pivot a fraction of its own; the anchored position leads from the anchors to the pivot.
    Rect Anchors() const { return _place.anchors; }
    void SetAnchors(Rect anchors);
    Vec2 Pivot() const { return _place.pivot; }
    void SetPivot(Vec2 pivot);
    Vec2 AnchoredPosition() const { return _place.position.XY(); }
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const { return _place.sizeDelta; }  // what the size exceeds the anchors' span by
    void SetSizeDelta(Vec2 delta);
    Rect Offsets() const;  // from the anchors to the lower left and upper right corner
    void SetOffsets(Rect offsets);
    Vec2 Size() const { return Solved().size; }
    void SetSize(Vec2 size);  // at unchanged anchors
    void SetWidth(float width);
    void SetHeight(float height);
    Rect LocalRect() const;
    Rect WorldBounds() const;
    std::array<Vec3, 4> WorldCorners() const;  // bottom left, top left, top right, bottom right

    // Set by any change of placement, also of an ancestor's, and cleared only on request.
    bool HasMoved() const { return _moved; }
    void ClearMoved();

    // Holds an asset for as long as this object and its copies live.
    void Keep(std::shared_ptr<void> asset) { _kept.push_back(std::move(asset)); }

    static void Describe(Class<Object>& table);

private:
    friend class Component;
    friend class ObjectFile;
    friend class Scene;

    struct Placement {
        Vec3 position;  // anchored
        float rotation = 0;
        Vec2 scale{1, 1};
        Rect anchors{{.5f, .5f}, {.5f, .5f}};
        Vec2 pivot{.5f, .5f};
        Vec2 sizeDelta;
    };
    struct Solution {
        Affine world;
        float depth = 0;
        Vec2 size;
    };

    Object() = default;

    Object* Clone() const;  // outside any scene
    Object* CloneTree(Redirection& redirection) const;
    void CopyFieldsTo(Object& copy, const Redirection& redirection) const;
    void PlaceUnder(Object* parent);
    void Attach(Object* parent, Scene* scene);
    void Detach();
    std::vector<Object*>* Siblings() const;
    void RefreshActive();
    void SpreadActive(std::vector<Component*>& changed);
    static void CallChanged(const std::vector<Component*>& changed);
    void CallDestroyed();
    void Bury();

    const Solution& Solved() const { return _stale ? Solve() : _solution; }
    const Solution& Solve() const;
    Vec2 AnchorPoint() const;
    Vec2 AnchorSpan() const;
    template <class V>
    void Change(V& field, V value) {
        if (std::exchange(field, value) != value) Invalidate();
    }
    void Invalidate();

    Scene* _scene = nullptr;
    Object* _parent = nullptr;
    std::vector<Object*> _children;
    std::vector<Component*> _components;
    std::vector<std::shared_ptr<void>> _kept;
    Placement _place;
    mutable Solution _solution;
    mutable bool _stale = true;
    bool _moved = true;
    bool _activeSelf = true;
    bool _activeInHierarchy = false;
    bool _dying = false;
};

// Copies the object of a component, and answers the same component of the copy.
template <class T>
T* CopyOf(const T& original, Object* parent = nullptr) {
    const auto& components = original.object->Components();
    const auto index = std::ranges::find(components, &original) - components.begin();
    Object* const copy = original.object->CopyInactive(parent);
    auto* const twin = copy->IsDestroyed() ? nullptr : static_cast<T*>(copy->Components()[index]);
    copy->SetActive(original.object->IsActiveSelf());
    return twin;
}

template <class T>
T* Object::Add() {
    static_assert(std::is_default_constructible_v<T> && std::is_base_of_v<Component, T>);
    return static_cast<T*>(Add(ClassOf<T>()));
}

template <class T>
T* Object::Get() const {
    for (Component* component : _components)
        if (T* match = dynamic_cast<T*>(component)) return match;
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetAll() const {
    std::vector<T*> matches;
    for (Component* component : _components)
        if (T* match = dynamic_cast<T*>(component)) matches.push_back(match);
    return matches;
}

template <class T>
T* Object::FindBelow(Reach reach) {
    const Object* const owner = FindFirst(reach, [](Object& object) { return object.Get<T>() != nullptr; });
    return owner ? owner->Get<T>() : nullptr;
}

template <class T>
std::vector<T*> Object::FindAllBelow(Reach reach) {
    std::vector<T*> matches;
    FindFirst(reach, [&](Object& object) {
        for (T* match : object.GetAll<T>()) matches.push_back(match);
        return false;
    });
    return matches;
}

template <class T>
T* Object::FindAbove() const {
    T* const own = Get<T>();
    return own || !_parent ? own : _parent->FindAbove<T>();
}
