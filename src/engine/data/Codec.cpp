/*
 * Turns parsed JSON into a Value and a Value into a field, beside the codec parts that are no
 * templates. ValueOf chooses the alternative by the shape of the JSON, and an Assign overload then
 * takes it if its field can hold it. A refused Assign answers false and leaves the field as it
 * was, so the caller can report the mistake.
 */
#include "engine/data/Codec.h"

#include "engine/base/HexColor.h"

namespace {

template <class V>
bool AssignSame(V& field, const Value& value) {
    const V* same = std::get_if<V>(&value);
    if (same) field = *same;
    return same;
}

}  // namespace

Value ValueOf(const Json& json) {
    if (json.IsBool()) return json.AsBool();
    if (json.IsNumber()) return json.AsNumber();
    if (json.IsText()) return json.AsText();
    const Json::List& list = json.AsList();
    // One element that is no number makes the whole list nothing. An empty list passes here and
    // ends at the last return.
    if (!std::ranges::all_of(list, &Json::IsNumber)) return {};
    const auto at = [&](int i) { return static_cast<float>(list[i].AsNumber()); };
    if (list.size() == 2) return Vec2{at(0), at(1)};
    if (list.size() == 3) return Vec3{at(0), at(1), at(2)};
    if (list.size() == 4) return Color{at(0), at(1), at(2), at(3)};
    return {};
}

bool Assign(bool& field, const Value& value) { return AssignSame(field, value); }
bool Assign(std::string& field, const Value& value) { return AssignSame(field, value); }

bool Assign(Vec2& field, const Value& value) {
    const double* both = std::get_if<double>(&value);
    if (both) field.x = field.y = static_cast<float>(*both);
    return both || AssignSame(field, value);
}

bool Assign(Vec3& field, const Value& value) {
    const Vec2* flat = std::get_if<Vec2>(&value);
    // The old z goes back in: [5, 6] read onto (1, 2, 3) gives (5, 6, 3).
    if (flat) field = {*flat, field.z};
    return flat || AssignSame(field, value);
}

bool Assign(Color& field, const Value& value) {
    const auto* text = std::get_if<std::string>(&value);
    const auto parsed = text ? ParseHexColor(*text) : std::nullopt;
    if (parsed) field = *parsed;
    return parsed || AssignSame(field, value);
}

std::string OneOf(std::span<const EnumEntry> entries) {
    std::vector<std::string> names;
    for (const EnumEntry& entry : entries) names.push_back(Quoted(entry.name));
    return Concat("one of ", Join(names, ", "));
}

void Codec<const ClassInfo*>::Read(const ClassInfo*& field, const Json& json, DataReader& reader) {
    field = ClassInfo::Find(json.AsText());
    // "(None)" goes through the same lookup; this test only keeps its miss out of the log.
    if (!field && json.AsText() != "(None)") reader.Error(json, Concat("there is no class ", Quoted(json.AsText())));
}

bool Codec<Margins>::Set(Margins& field, const Value& value) {
    // ValueOf turns any list of four numbers into a Color, so r, g, b and a carry left, top, right
    // and bottom here.
    if (const auto* four = std::get_if<Color>(&value)) {
        field = {four->r, four->g, four->b, four->a};
        return true;
    }
    float all = 0;
    if (!Codec<float>::Set(all, value)) return false;
    field = {all, all, all, all};
    return true;
}

void Codec<LayerMask>::Read(LayerMask& field, const Json& json, DataReader& reader) {
    std::vector<Layer> layers;
    Codec<std::vector<Layer>>::Read(layers, json, reader);
    // A list replaces the mask, and an empty one clears it. For anything else the vector codec has
    // logged the mistake and the bits stay.
    if (json.IsList()) field.bits = 0;
    for (const Layer layer : layers) field.bits |= LayerMask::Bit(layer);
}

Tracked* Redirected(const Tracked* original, const Redirection& redirection) {
    const auto found = redirection.find(original);
    return found != redirection.end() ? found->second : nullptr;
}
