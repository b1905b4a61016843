/*
 * Turns JSON into objects in two passes. Build walks down the tree, makes or clones each object,
 * applies its changes and notes objects and components beside their JSON in two queues. FillAll
 * then reads the fields from the queues, with `object` set to the one being filled, which the
 * smaller readers work on. The queues hold bare pointers into the JSON, so it must live until
 * FillAll is done.
 */
#include "engine/scene/ObjectFile.h"

#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace {

// A named anchor sets the pivot too, so that a position counts from that side of the parent to that side of the object.
struct NamedAnchor {
    std::string_view name;
    Rect anchors;
};
// Corners are fractions of the parent, with y upwards. TopEdge runs from (0, 1) to (1, 1), so it
// stretches with the parent's width, and its centre (0.5, 1) becomes the pivot.
constexpr NamedAnchor NAMED_ANCHORS[] = {
    {"TopLeft", {{0, 1}, {0, 1}}},    {"Top", {{.5f, 1}, {.5f, 1}}},        {"TopRight", {{1, 1}, {1, 1}}},
    {"Left", {{0, .5f}, {0, .5f}}},   {"Center", {{.5f, .5f}, {.5f, .5f}}}, {"Right", {{1, .5f}, {1, .5f}}},
    {"BottomLeft", {{0, 0}, {0, 0}}}, {"Bottom", {{.5f, 0}, {.5f, 0}}},     {"BottomRight", {{1, 0}, {1, 0}}},
    {"TopEdge", {{0, 1}, {1, 1}}},    {"Across", {{0, .5f}, {1, .5f}}},     {"BottomEdge", {{0, 0}, {1, 0}}},
    {"LeftEdge", {{0, 0}, {0, 1}}},   {"Down", {{.5f, 0}, {.5f, 1}}},       {"RightEdge", {{1, 0}, {1, 1}}},
    {"Fill", {{0, 0}, {1, 1}}},
};

// Keys of an object that are no fields of its class table.
constexpr std::string_view OWN_KEYS[] = {"from", "with", "children", "anchor", "margins", "layer"};

bool NamesComponent(std::string_view key) { return !key.empty() && key[0] >= 'A' && key[0] <= 'Z'; }

}  // namespace

void ObjectFile::ReadScene(const Json& json, Scene& scene) {
    if (!json.IsList()) Error(json, "a scene is a list of objects in [ ]");
    for (const Json& root : json.AsList()) Build(root, nullptr, &scene);
    FillAll();
    for (Object* root : scene.Roots()) {
        // The test returns false, so the search serves as a walk over the root and what is below
        // it. A second pass would turn the ids back, so the scene must hold no objects before
        // ReadScene.
        root->FindFirst(Reach::Everything, [](Object& loaded) {
            loaded._id = -loaded._id;
            for (Component* component : loaded.Components()) component->_id = -component->_id;
            return false;
        });
    }
}

Object* ObjectFile::ReadTemplate(const Json& json, std::string name) {
    Object* const root = Build(json, nullptr, nullptr);
    // Comes after Build, so the file's name also replaces one that was cloned from a base
    // template.
    if (!json.Find("name")) root->name = std::move(name);
    FillAll();
    return root;
}

Object* ObjectFile::Build(const Json& json, Object* parent, Scene* scene) {
    Object* const built = BaseOf(json);
    // Attached before Extend, which hands the object's scene on to its children.
    built->Attach(parent, scene);
    Extend(*built, json);
    return built;
}

Object* ObjectFile::BaseOf(const Json& json) {
    const Json* const from = json.Find("from");
    if (!from) return new Object;
    if (const auto base = Resources::Load<Template>(from->AsText())) return base->Root()->Clone();
    Error(*from, Concat("there is no template ", Quoted(from->AsText()), ", or it contains itself"));
    return new Object;
}

void ObjectFile::Extend(Object& target, const Json& json) {
    if (!json.IsMap()) Error(json, "expected an object in { }");
    if (json["name"].IsText()) target.name = json["name"].AsText();
    // A `with` entry may queue an object that is queued already; the queue is read in order, so
    // the later value wins.
    _objects.emplace_back(&target, &json);

    // Counted before anything is added, so a component that this JSON adds is not taken for an
    // inherited one.
    const size_t inherited = target.Components().size();
    for (const Json::Member& member : json.AsMap())
        if (NamesComponent(member.key)) AddComponents(target, member, inherited);

    // Runs before `children`, so a path cannot hit the children listed beside it.
    for (const auto& [path, changes] : json["with"].AsMap()) {
        const auto isMeant = [&, &path = path](Object& inner) { return &inner != &target && inner.PathEndsWith(path); };
        if (Object* inner = target.FindFirst(Reach::Everything, isMeant)) {
            Extend(*inner, changes);
        } else {
            Error(changes, Concat("there is no object ", Quoted(path), " in ", Quoted(target.name)));
        }
    }

    const Json& children = json["children"];
    if (!children.IsNull() && !children.IsList()) Error(children, "children: expected a list in [ ]");
    for (const Json& child : children.AsList()) Build(child, &target, target.GetScene());
}

// What the object has from its template is changed; what it lacks is added.
void ObjectFile::AddComponents(Object& target, const Json::Member& member, size_t inherited) {
    const ClassInfo* const type = ClassInfo::Find(member.key);
    if (!type)
        return Error(member.value, Concat("there is no component class ", Quoted(member.key), "; is it registered?"));
    // `next` runs on through the list, so no two entries change the same component. With three
    // inherited ones that match at 0 and 2, a list of three entries changes those two and adds
    // one. IsA lets the name of a base class reach a derived component.
    size_t next = 0;
    for (const Json& fields : member.value.IsList() ? std::span(member.value.AsList()) : std::span(&member.value, 1)) {
        while (next < inherited && !target.Components()[next]->Type().IsA(*type)) ++next;
        Component* const component = next < inherited ? target.Components()[next++] : target.Add(*type);
        if (!component) return Error(fields, Concat(member.key, " cannot be put on an object"));
        _components.emplace_back(component, &fields);
    }
}

void ObjectFile::FillAll() {
    for (const auto& [target, json] : _objects) {
        object = target;
        Fill(*json);
    }
    for (const auto& [component, json] : _components) {
        object = component->object;
        ReadFields(component->Data(), *json);
    }
}

void ObjectFile::Fill(const Json& json) {
    // Goes first, so a plain field read below wins over the pivot that a named anchor sets.
    // Margins come later and win over offsets.
    if (const Json* anchor = json.Find("anchor")) ReadAnchor(*anchor);
    for (const Json::Member& member : json.AsMap())
        if (!NamesComponent(member.key) && std::ranges::count(OWN_KEYS, member.key) == 0)
            ReadField(object->Data(), member);
    if (const Json* margins = json.Find("margins")) ReadMargins(*margins);
    if (const Json* layer = json.Find("layer")) ReadLayer(*layer);
}

void ObjectFile::ReadAnchor(const Json& json) {
    const Value value = ValueOf(json);
    if (const auto* point = std::get_if<Vec2>(&value)) return object->SetAnchors({*point, *point});
    // Color merely carries four numbers here: left, bottom, right and top. The pivot stays as it
    // is.
    if (const auto* four = std::get_if<Color>(&value))
        return object->SetAnchors({{four->r, four->g}, {four->b, four->a}});
    std::vector<std::string> names;
    for (const NamedAnchor& named : NAMED_ANCHORS) {
        if (named.name == json.AsText()) {
            object->SetAnchors(named.anchors);
            return object->SetPivot(named.anchors.Center());
        }
        names.emplace_back(named.name);
    }
    Error(json, Concat("anchor: expected [x, y], [left, bottom, right, top] or one of ", Join(names, ", ")));
}

void ObjectFile::ReadMargins(const Json& json) {
    Margins margins;
    Codec<Margins>::Read(margins, json, *this);
    object->SetOffsets(margins.Inside({}));
}

// A layer reaches down to everything that had the same layer before.
void ObjectFile::ReadLayer(const Json& json) {
    // Kept aside, since the walk starts at the object itself and changes its layer. Objects with
    // another layer keep it, but the walk goes on below them. Children are queued after their
    // parent, so a child's own `layer` is read later and wins.
    const Layer before = object->layer;
    Layer layer = before;
    Codec<Layer>::Read(layer, json, *this);
    object->FindFirst(Reach::Everything, [&](Object& below) {
        if (below.layer == before) below.layer = layer;
        return false;
    });
}
