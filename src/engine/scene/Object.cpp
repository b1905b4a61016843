/*
 * Builds, copies, searches, rearranges and destroys the tree of objects, and brings components the
 * calls that follow from it. A change of parent goes through Attach, which only rewires the tree,
 * and then RefreshActive, which settles the active flags of the subtree before it calls the
 * components concerned. Such calls may switch, move or destroy objects again, so walks that make
 * them use copied lists, and state is looked at anew afterwards. Destroyed objects go to the
 * Graveyard, so pointers still in use up the call stack stay valid until it is freed.
 */
#include "engine/scene/Object.h"

#include <stdexcept>

#include "engine/data/Class.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/Scenes.h"

void Object::Describe(Class<Object>& table) {
    table.Field<&Object::name>();
    table.Field<&Object::tag>();
    table.Field("active", &Object::IsActiveSelf, &Object::SetActive);
    // Reads and writes the anchored position with its depth as stored, not LocalPosition, which
    // adds the anchor point.
    table.Field(
        "position", [](Object& object) { return object._place.position; },
        [](Object& object, Vec3 position) { object.Change(object._place.position, position); });
    table.Field("rotation", &Object::Rotation, &Object::SetRotation);
    table.Field("scale", &Object::Scale, &Object::SetScale);
    table.Field("size", &Object::SizeDelta, &Object::SetSizeDelta);
    table.Field("pivot", &Object::Pivot, &Object::SetPivot);
    table.Operation("SetActive", &Object::SetActive);
}

// Below a destroyed parent the new object is destroyed at once; the caller still gets a pointer,
// not null.
Object* Object::Create(std::string name, Object* parent) {
    auto* const object = new Object;
    object->name = std::move(name);
    if (parent) object->layer = parent->layer;
    object->PlaceUnder(parent);
    return object;
}

Object* Object::Copy(Object* parent) const {
    Object* const copy = CopyInactive(parent);
    copy->SetActive(_activeSelf);
    return copy;
}

Object* Object::CopyInactive(Object* parent) const {
    Object* const copy = Clone();
    // Cleared before the copy enters a scene, so placing it starts no component. Copy switches it
    // on only when it is in place.
    copy->_activeSelf = false;
    copy->PlaceUnder(parent);
    return copy;
}

void Object::Destroy() {
    // A component called from here may destroy this object again; the second call ends here.
    if (std::exchange(_dying, true)) return;
    RefreshActive();
    CallDestroyed();
    // A component's call may have destroyed an ancestor, which buried this object along with it.
    if (IsDestroyed()) return;
    // Has to precede Bury, which clears the parent and scene that lead to the list of siblings.
    Detach();
    Bury();
}

void Object::DestroyChildren() {
    // Each Destroy takes the child out of _children, hence the copy. Going backwards lets Detach
    // simply pop the last entry.
    const auto children = _children;
    for (auto child = children.rbegin(); child != children.rend(); ++child) (*child)->Destroy();
}

void Object::SetActive(bool active) {
    _activeSelf = active;
    RefreshActive();
}

Object* Object::Root() { return _parent ? _parent->Root() : this; }

Object* Object::Child(int index) const {
    return index >= 0 && index < std::ssize(_children) ? _children[index] : nullptr;
}

// Takes the first child of the matching name at each level and does not go back to try a second
// one of that name.
Object* Object::Child(std::string_view path) const {
    const size_t slash = path.find('/');
    const auto child = std::ranges::find(_children, path.substr(0, slash), &Object::name);
    if (child == _children.end()) return nullptr;
    return slash == path.npos ? *child : (*child)->Child(path.substr(slash + 1));
}

Object* Object::FindDescendant(std::string_view wanted) const {
    for (Object* child : _children)
        if (Object* found = child->name == wanted ? child : child->FindDescendant(wanted)) return found;
    return nullptr;
}

bool Object::IsWithin(const Object* ancestor) const {
    return this == ancestor || (_parent && _parent->IsWithin(ancestor));
}

std::string Object::Path() const { return _parent ? Concat(_parent->Path(), "/", name) : name; }

// Matches from the end upwards: for an object "Close", "SettingsPopup/Close" leaves
// "SettingsPopup/", and the parent is asked for "SettingsPopup". "XClose" leaves "X", which has no
// slash, and fails.
bool Object::PathEndsWith(std::string_view names) const {
    if (!names.ends_with(name)) return false;
    names.remove_suffix(name.size());
    if (names.empty()) return true;
    return names.ends_with('/') && _parent && _parent->PathEndsWith(names.substr(0, names.size() - 1));
}

void Object::SetParent(Object* parent) {
    if (IsDestroyed()) return;
    if (parent && parent->IsDestroyed()) return Destroy();
    // Thrown before anything is changed, so the tree stays as it was.
    if (parent && parent->IsWithin(this)) throw std::logic_error(Concat(Path(), " cannot be put below itself"));
    Attach(parent, parent ? parent->_scene : _scene);
    RefreshActive();
}

void Object::MoveToScene(Scene* scene) {
    if (IsDestroyed()) return;
    SetParentKeepingWorld(nullptr);
    if (IsDestroyed()) return;  // by a call that leaving an inactive parent has brought
    Attach(nullptr, scene);
    RefreshActive();
}

int Object::SiblingIndex() const {
    const auto* siblings = Siblings();
    return siblings ? std::ranges::find(*siblings, this) - siblings->begin() : 0;
}

// The index counts the siblings without this one: in A, B, C, moving A to 1 gives B, A, C, and
// moving it to 5 gives B, C, A.
void Object::SetSiblingIndex(int index) {
    auto* const siblings = Siblings();
    if (!siblings) return;
    std::erase(*siblings, this);
    siblings->insert(siblings->begin() + std::clamp<ptrdiff_t>(index, 0, std::ssize(*siblings)), this);
}

void Object::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

Component* Object::Add(const ClassInfo& type) {
    Component* const component = type.Create<Component>().release();
    if (!component) return nullptr;
    component->object = this;
    component->_type = &type;
    // A destroyed object takes no more components. The new one is buried at once, so the caller
    // gets a pointer that is usable until the Graveyard is freed.
    if (IsDestroyed()) {
        component->Bury();
        return component;
    }
    // Listed before its first call, so that searches made in that call find it.
    _components.push_back(component);
    component->CallCreated();
    component->CallEnabledOrDisabled();
    return component;
}

Object* Object::FindFirst(Reach reach, const std::function<bool(Object&)>& test) {
    if (test(*this)) return this;
    for (Object* child : _children) {
        // Looks at the child's own flag, not at the one for the hierarchy, so a search that starts
        // at an inactive object still finds what is switched on below it.
        if (reach == Reach::ActiveOnly && (!child->_activeSelf || child->_dying)) continue;
        if (Object* found = child->FindFirst(reach, test)) return found;
    }
    return nullptr;
}

bool Object::HasOperation(std::string_view operation) {
    return Data().HasOperation(operation) || std::ranges::any_of(_components, [&](Component* component) {
               return component->Data().HasOperation(operation);
           });
}

bool Object::Call(std::string_view operation, const Value& argument) {
    // Asked beforehand, since the calls may add or destroy components.
    const bool has = HasOperation(operation);
    for (Component* component : std::vector(_components))
        if (!component->IsDestroyed()) component->Guard([&] { component->Data().Call(operation, argument); });
    Data().Call(operation, argument);
    return has;
}

Object* Object::NearestWithOperation(std::string_view operation) {
    if (HasOperation(operation)) return this;
    return _parent ? _parent->NearestWithOperation(operation) : nullptr;
}

Instance Object::Data() { return {&ClassOf<Object>(), this}; }

// Works in two passes: the whole copy must exist before fields are copied, because a field may
// refer to an object or component that comes later in the tree.
Object* Object::Clone() const {
    Redirection redirection;
    Object* const copy = CloneTree(redirection);
    CopyFieldsTo(*copy, redirection);
    return copy;
}

Object* Object::CloneTree(Redirection& redirection) const {
    auto* const copy = new Object;
    redirection[this] = copy;
    copy->name = name;
    copy->tag = tag;
    copy->layer = layer;
    copy->_activeSelf = _activeSelf;
    copy->_place = _place;
    copy->_kept = _kept;
    for (const Component* component : _components) redirection[component] = copy->Add(component->Type());
    // Attach without RefreshActive, and without a scene, so the copy stays inactive while it is
    // built.
    for (const Object* child : _children) child->CloneTree(redirection)->Attach(copy, nullptr);
    return copy;
}

// Pairs originals and copies by index, so both trees must still have the same components and
// children in the same order.
void Object::CopyFieldsTo(Object& copy, const Redirection& redirection) const {
    for (size_t i = 0; i < _components.size(); ++i)
        copy._components[i]->Data().CopyFields(_components[i]->Data(), redirection);
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->CopyFieldsTo(*copy._children[i], redirection);
}

void Object::PlaceUnder(Object* parent) {
    // SetParent leaves a root in the scene it already has, so a new root needs one first.
    if (!parent) _scene = &Scenes::Active();
    SetParent(parent);
}

// Sends no component calls; a caller that wants them follows with RefreshActive. Detach comes
// first because it finds the old siblings through the old parent and scene.
void Object::Attach(Object* parent, Scene* scene) {
    Detach();
    _parent = parent;
    if (_scene != scene) {
        // The test never holds, so the search visits the whole subtree.
        FindFirst(Reach::Everything, [&](Object& object) {
            object._scene = scene;
            return false;
        });
    }
    if (auto* siblings = Siblings()) siblings->push_back(this);
    Invalidate();
}

void Object::Detach() {
    auto* const siblings = Siblings();
    if (siblings && !siblings->empty() && siblings->back() == this)
        siblings->pop_back();
    else if (siblings)
        std::erase(*siblings, this);
    _parent = nullptr;
}

// None for a root outside any scene, which therefore has no siblings.
std::vector<Object*>* Object::Siblings() const {
    if (_parent) return &_parent->_children;
    return _scene ? &_scene->_roots : nullptr;
}

void Object::RefreshActive() {
    std::vector<Component*> changed;
    SpreadActive(changed);
    CallChanged(changed);
}

// All flags are set before the first call, so that a search from inside a call sees the whole tree as it will be.
void Object::SpreadActive(std::vector<Component*>& changed) {
    const bool above = _parent ? _parent->_activeInHierarchy : _scene && _scene->_live;
    const bool active = above && _activeSelf && !_dying;
    // Below an object whose state stays the same nothing changes either, so the walk ends here. A
    // child that is itself switched off is passed over in this way when its parent is switched.
    if (active == std::exchange(_activeInHierarchy, active)) return;
    changed.insert(changed.end(), _components.begin(), _components.end());
    for (Object* child : _children) child->SpreadActive(changed);
}

// Any call may switch objects again, so each component looks at its own state when its turn comes.
void Object::CallChanged(const std::vector<Component*>& changed) {
    if (changed.empty()) return;
    // A single switch moves all of them in the same direction, so the first one speaks for the
    // list.
    if (changed.front()->object->_activeInHierarchy) {
        // All are created before the first is enabled, so OnEnabled can use other components of
        // the same subtree.
        for (Component* component : changed) component->CallCreated();
        for (Component* component : changed) component->CallEnabledOrDisabled();
    } else {
        for (Component* component : changed) component->StopAllRoutines();
        for (Component* component : changed) component->CallDeactivated();
    }
}

// The list is drawn up before the first call. An object that a call moves elsewhere is no longer
// within this one and is spared.
void Object::CallDestroyed() {
    for (Component* component : FindAllBelow<Component>(Reach::Everything))
        if (component->object->IsWithin(this)) component->CallDestroyed();
}

void Object::Bury() {
    // Empties each list before walking it and buries without calls to components, which Destroy
    // has already made. Marking descendants as dying turns a later Destroy on them into nothing.
    for (Object* child : std::exchange(_children, {})) child->Bury();
    for (Component* component : std::exchange(_components, {})) component->Bury();
    _parent = nullptr;
    _scene = nullptr;
    _dying = true;
    EndLifetime();
    Graveyard::Take(this);
}
