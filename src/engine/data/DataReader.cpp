/*
 * Reads the JSON of one file into described instances and resolves the names by which it refers to
 * objects, components and templates. ReadFields passes each member to ReadField, whose field may
 * call back for nested records or references. The class and field being read are kept in the
 * reader, so that Error can say where a mistake is. References need `object` to be set first,
 * since the search starts there.
 */
#include "engine/data/DataReader.h"

#include <numeric>

#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace {

// Counts the single-letter insertions, deletions and replacements between two texts, keeping one
// row of the usual table: "colr" and "color" are 1 apart.
size_t EditDistance(std::string_view a, std::string_view b) {
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (const char letter : a) {
        size_t diagonal = row[0]++;
        // The new cell is worked out before exchange overwrites the old one, and the old one
        // becomes the diagonal of the next column.
        for (size_t i = 1; i < row.size(); ++i)
            diagonal = std::exchange(row[i], std::min({row[i] + 1, row[i - 1] + 1, diagonal + (letter != b[i - 1])}));
    }
    return row.back();
}

// Goes depth first with a parent before its children, and passes over the subtree `searched`,
// which the caller has already been through.
Object* FindIn(Object& tree, std::string_view path, const Object* searched) {
    if (&tree == searched) return nullptr;
    if (tree.PathEndsWith(path)) return &tree;
    for (Object* child : tree.Children())
        if (Object* found = FindIn(*child, path, searched)) return found;
    return nullptr;
}

Object* FindNearest(Object& start, std::string_view path) {
    // The path is empty for a reference such as ":Label", which therefore means a component of the
    // object itself.
    if (path.empty() || path == ".") return &start;
    if (path == "..") return start.Parent();
    const Object* searched = nullptr;
    // Climbs one parent at a time and skips the branch it came from. At the end `searched` is the
    // topmost ancestor, so the loop over the scene's roots skips that one too.
    for (Object* tree = &start; tree; searched = std::exchange(tree, tree->Parent()))
        if (Object* found = FindIn(*tree, path, searched)) return found;
    if (!start.GetScene()) return nullptr;
    for (Object* root : start.GetScene()->Roots())
        if (Object* found = FindIn(*root, path, searched)) return found;
    return nullptr;
}

}  // namespace

std::string Suggestion(std::string_view wrong, const std::vector<std::string_view>& names) {
    const auto distance = [&](std::string_view name) { return EditDistance(ToLower(wrong), ToLower(name)); };
    const auto closest = std::ranges::min_element(names, {}, distance);
    // The test for the end comes first, because an empty list has no closest name to measure. Case
    // does not count, and more than two edits give no suggestion.
    if (closest == names.end() || distance(*closest) > 2) return {};
    return Concat("; did you mean ", Quoted(*closest), "?");
}

std::optional<Json> DataReader::Parse(std::string_view text) {
    Json::Error error;
    auto json = Json::Parse(text, &error);
    if (!json) Log::Error(_source, ":", error.line, ": ", error.message);
    return json;
}

void DataReader::ReadFields(Instance instance, const Json& json) {
    if (!json.IsMap()) Error(json, Concat("expected the fields of ", instance.type->name, " in { }"));
    for (const Json::Member& member : json.AsMap()) ReadField(instance, member);
}

void DataReader::ReadField(Instance instance, const Json::Member& member) {
    // Records nest, so the outer names are kept and put back below; otherwise later mistakes in
    // the outer record would be logged under the inner field.
    const auto outerClass = std::exchange(_class, instance.type->name);
    const auto outerField = std::exchange(_field, member.key);
    if (const BoundField field = instance.Field(member.key)) {
        // An exception from one field is logged here, so the names are still restored and the
        // remaining fields are read.
        try {
            field.info->Read(field.owner, member.value, *this);
        } catch (const std::exception& failure) {
            Error(member.value, failure.what());
        }
    } else {
        Error(member.value, Concat("there is no such field", Suggestion(member.key, instance.type->FieldNames())));
    }
    _class = outerClass;
    _field = outerField;
}

void DataReader::Error(const Json& at, std::string_view message) const {
    Log::Error(_source, ":", at.line, ": ", _field.empty() ? "" : Concat(_class, ".", _field, ": "), message);
}

Object* DataReader::FindObject(const Json& reference) {
    if (reference.IsNull()) return nullptr;
    if (!reference.IsText() || !object) {
        Error(reference, object ? "expected the name of an object" : "only scenes and templates can name objects");
        return nullptr;
    }
    // Cuts off the choice of a component: "Yes/Label:Text#2" leaves "Yes/Label". Without a colon
    // the whole text stays.
    const std::string_view path = std::string_view(reference.AsText()).substr(0, reference.AsText().find(':'));
    if (path.starts_with('@')) return FindTemplate(path.substr(1), reference);
    Object* const found = FindNearest(*object, path);
    if (!found) Error(reference, Concat("there is no object ", Quoted(path), " in this file"));
    return found;
}

Component* DataReader::FindComponent(const Json& reference, bool (*fits)(Component*), const std::type_info& wanted) {
    const Object* const owner = FindObject(reference);
    if (!owner) return nullptr;
    const size_t colon = reference.AsText().find(':');
    const auto choice = Split(colon == std::string::npos ? "" : reference.AsText().substr(colon + 1), '#');
    const ClassInfo* const type = ClassInfo::Find(choice[0]);
    // Without "#" the first match is taken. A number that cannot be parsed becomes 0, which the
    // countdown never meets again, so the search ends in the error.
    int number = choice.size() > 1 ? ParseInt(choice[1]).value_or(0) : 1;
    for (Component* component : owner->Components()) {
        const bool chosen = choice[0].empty() || (type && component->Type().IsA(*type));
        // Only components of the chosen class that also fit are counted, as the countdown stands
        // last in the condition.
        if (chosen && fits(component) && --number == 0) return component;
    }
    Error(reference, Concat(Quoted(reference.AsText()), " has no ", ClassInfo::NameOf(wanted)));
    return nullptr;
}

Object* DataReader::FindTemplate(std::string_view path, const Json& reference) {
    const auto found = Resources::Load<Template>(path);
    if (!found) {
        Error(reference, Concat("there is no template ", Quoted(path), ", or it contains itself"));
        return nullptr;
    }
    // The root is returned as a plain pointer and `found` ends with this call, so the template is
    // first handed to the object that refers to it.
    object->Keep(found);
    return found->Root();
}
