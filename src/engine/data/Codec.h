/*
 * Gives each kind of field a Codec that reads it from JSON, copies it and, where the kind has a
 * value form, gets and sets it as a Value. The codecs of containers call the codec of their
 * element, and a type without a specialisation is treated as a record and walked through its class
 * table. Kinds with a value form are read through ValueOf and then Set, and a refused Set is
 * logged with the text of Expected. Copy hands a Redirection down through all levels, so that
 * references between copied objects end at the copies.
 */
#pragma once

#include <limits>
#include <map>
#include <optional>

#include "engine/base/Enum.h"
#include "engine/base/Strings.h"
#include "engine/data/DataReader.h"
#include "engine/resources/Resources.h"
#include "engine/scene/SceneEvent.h"

// How a kind of field is read from a file, copied with its object, and reached by name. A new kind of field is a new
// specialisation; it takes from this base what it has no own way for.
template <class V>
struct BasicCodec {
    // Plain assignment ignores the redirection, so a kind that holds references, directly or in
    // its elements, needs a Copy of its own.
    static void Copy(const V& from, V& to, const Redirection&) { to = from; }
    // Without a Get and Set of its own, a kind gives an empty Value and refuses whatever it is
    // offered.
    static Value Get(const V&) { return {}; }
    static bool Set(V&, const Value&) { return false; }
};

// Records: anything with a `Describe` table.
template <class V>
struct Codec : BasicCodec<V> {
    static void Read(V& field, const Json& json, DataReader& reader) {
        reader.ReadFields({&ClassOf<V>(), &field}, json);
    }
    static void Copy(const V& from, V& to, const Redirection& redirection) {
        // An Instance holds a pointer that is not const, so the const of the source must be cast
        // away to build one. Only `to` is meant to change.
        Instance{&ClassOf<V>(), &to}.CopyFields({&ClassOf<V>(), const_cast<V*>(&from)}, redirection);
    }
};

// For the kinds whose form in a file is a `Value`.
template <class V>
struct ValueCodec : BasicCodec<V> {
    static void Read(V& field, const Json& json, DataReader& reader) {
        // The calls name Codec<V> and not this base, because static methods are not virtual: that
        // is how the Set and Expected of the specialisation are reached.
        if (!Codec<V>::Set(field, ValueOf(json))) reader.Error(json, Concat("expected ", Codec<V>::Expected()));
    }
};

bool Assign(bool& field, const Value& value);
bool Assign(std::string& field, const Value& value);
bool Assign(Vec2& field, const Value& value);  // also from one number for both
bool Assign(Vec3& field, const Value& value);  // also from a Vec2, which leaves z as it is
bool Assign(Color& field, const Value& value);

// Null marks a type without a simple text form. Specialising this for a type also switches on the
// codec below, which then needs a matching Assign and an alternative in Value.
template <class V>
constexpr const char* EXPECTED_FORM = nullptr;
template <>
inline constexpr const char* EXPECTED_FORM<bool> = "true or false";
template <>
inline constexpr const char* EXPECTED_FORM<std::string> = "a text";
template <>
inline constexpr const char* EXPECTED_FORM<Vec2> = "[x, y]";
template <>
inline constexpr const char* EXPECTED_FORM<Vec3> = "[x, y] or [x, y, z]";
template <>
inline constexpr const char* EXPECTED_FORM<Color> = "\"#rrggbb\", \"#rrggbbaa\" or [r, g, b, a]";

template <class V>
requires(EXPECTED_FORM<V> != nullptr) struct Codec<V> : ValueCodec<V> {
    static const char* Expected() { return EXPECTED_FORM<V>; }
    static Value Get(const V& field) { return field; }
    static bool Set(V& field, const Value& value) { return Assign(field, value); }
};

// bool counts as arithmetic in C++, so it is shut out here; otherwise two specialisations would
// match it.
template <class V>
requires(std::is_arithmetic_v<V> && !std::is_same_v<V, bool>) struct Codec<V> : ValueCodec<V> {
    static const char* Expected() { return std::is_integral_v<V> ? "a whole number" : "a number"; }
    static Value Get(V field) { return static_cast<double>(field); }
    static bool Set(V& field, const Value& value) {
        const double* number = std::get_if<double>(&value);
        // The cast below is undefined for a number out of range, so the range comes first. For an
        // 8-bit unsigned field the upper bound is 255 + 1.0: 255 passes and 256 is refused. Adding
        // 1.0 also suits 64-bit types, whose maximum a double can only round up to the next power
        // of two.
        if (!number || *number < std::numeric_limits<V>::lowest() || *number >= std::numeric_limits<V>::max() + 1.0)
            return false;
        // An integer field takes 2.0 but refuses 2.5 instead of cutting it down.
        if (std::is_integral_v<V> && *number != std::trunc(*number)) return false;
        field = static_cast<V>(*number);
        return true;
    }
};

std::string OneOf(std::span<const EnumEntry> entries);

template <class V>
requires std::is_enum_v<V>
struct Codec<V> : ValueCodec<V> {
    static std::string Expected() { return OneOf(EnumEntries<V>()); }
    // The name is given and not the number, so Set can take back what Get gave.
    static Value Get(V field) { return std::string(EnumName(field)); }
    static bool Set(V& field, const Value& value) {
        const auto* name = std::get_if<std::string>(&value);
        const auto parsed = name ? ParseEnum<V>(*name) : std::nullopt;
        // An unknown name, or a value that is no text, puts the old member back.
        field = parsed.value_or(field);
        return parsed.has_value();
    }
};

// A class by its name; "(None)" for none.
template <>
struct Codec<const ClassInfo*> : BasicCodec<const ClassInfo*> {
    static void Read(const ClassInfo*& field, const Json& json, DataReader& reader);
};

// One number for all sides, or [left, top, right, bottom].
template <>
struct Codec<Margins> : ValueCodec<Margins> {
    // Get stays with the base, so margins can be set through a Value but give an empty one.
    static const char* Expected() { return "a number or [left, top, right, bottom]"; }
    static bool Set(Margins& field, const Value& value);
};

// Written as a list of layers: Read borrows the vector codec and folds the result into bits.
template <>
struct Codec<LayerMask> : BasicCodec<LayerMask> {
    static void Read(LayerMask& field, const Json& json, DataReader& reader);
};

// Kept as it stands, for a class that reads it later.
template <>
struct Codec<Json> : BasicCodec<Json> {
    static void Read(Json& field, const Json& json, DataReader&) { field = json; }
};

Tracked* Redirected(const Tracked* original, const Redirection& redirection);  // none for one outside the copy

// Stands without the base, as it defines all four operations itself.
template <class T>
struct Codec<Ref<T>> {
    static void Read(Ref<T>& field, const Json& json, DataReader& reader) {
        if constexpr (std::is_same_v<T, Object>) {
            field = reader.FindObject(json);
        } else {
            // The lambda captures nothing, so it converts to the plain function pointer
            // FindComponent takes. Through dynamic_cast, T may also be an interface that a
            // component implements beside its Component base.
            const auto fits = [](Component* component) { return dynamic_cast<T*>(component) != nullptr; };
            field = dynamic_cast<T*>(reader.FindComponent(json, fits, typeid(T)));
        }
    }
    static void Copy(const Ref<T>& from, Ref<T>& to, const Redirection& redirection) {
        // A target that was copied along is swapped for its copy. One outside the copied group is
        // not in the redirection, so both references share it; a null stays null in the same way.
        Tracked* const copy = Redirected(dynamic_cast<const Tracked*>(from.Get()), redirection);
        to = copy ? Ref<T>(dynamic_cast<T*>(copy)) : from;
    }
    static Value Get(const Ref<T>& field) {
        if constexpr (std::is_same_v<T, Object>) return field;
        // A Value can only hold a reference to an Object, so a component is given as the object it
        // sits on. Which of several matching components was meant is not carried along.
        const auto* component = dynamic_cast<const Component*>(field.Get());
        return Ref<Object>(component ? component->object : nullptr);
    }
    static bool Set(Ref<T>& field, const Value& value) {
        const auto* object = std::get_if<Ref<Object>>(&value);
        if (!object) return false;
        if constexpr (std::is_same_v<T, Object>) {
            field = *object;
        } else {
            // The way back from Get: the component is looked up on the object, and a null object
            // clears the reference.
            field = *object ? (*object)->template Get<T>() : nullptr;
        }
        return true;
    }
};

// An asset by its path; a record may also be written in place.
template <class T>
struct Codec<Asset<T>> : BasicCodec<Asset<T>> {
    static void Read(Asset<T>& field, const Json& json, DataReader& reader) {
        // Only a T without ENDINGS can be written in place. The field gets a new T before the
        // reading starts, so an asset it shared with others until then is not changed.
        if constexpr (!requires { T::ENDINGS; }) {
            if (json.IsMap()) return Codec<T>::Read(*(field = std::make_shared<T>()), json, reader);
        }
        if (json.IsNull()) return field.reset();
        if (Set(field, ValueOf(json))) return;
        reader.Error(json, Concat("there is no ", ClassInfo::NameOf(typeid(T)), " ", Quoted(json.AsText()),
                                  " in the resources"));
    }
    static Value Get(const Asset<T>& field) { return AnyAsset{&typeid(T), field}; }
    static bool Set(Asset<T>& field, const Value& value) {
        // The shared_ptr<void> has forgotten its type, so the cast is right only when the recorded
        // type is exactly T. An asset of a derived type is refused too.
        if (const auto* any = std::get_if<AnyAsset>(&value); any && *any->type == typeid(T)) {
            field = std::static_pointer_cast<T>(any->asset);
            return true;
        }
        const auto* path = std::get_if<std::string>(&value);
        const auto asset = path ? Resources::Load<T>(*path) : nullptr;
        // A path that does not load leaves the former asset in the field.
        if (asset) field = asset;
        return asset != nullptr;
    }
};

template <class T>
struct Codec<std::vector<T>> : BasicCodec<std::vector<T>> {
    static void Read(std::vector<T>& field, const Json& json, DataReader& reader) {
        if (!json.IsList()) return reader.Error(json, "expected a list in [ ]");
        field.clear();
        // Each element is added first and read in its place, so one with a mistake still holds its
        // position and later ones keep their index.
        for (const Json& element : json.AsList()) Codec<T>::Read(field.emplace_back(), element, reader);
    }
    static void Copy(const std::vector<T>& from, std::vector<T>& to, const Redirection& redirection) {
        to.resize(from.size());
        // Assigning the whole vector would skip the codec of T, and references in the elements
        // would still point at the originals.
        for (size_t i = 0; i < from.size(); ++i) Codec<T>::Copy(from[i], to[i], redirection);
    }
};

// By text or by the members of an enumeration.
template <class K, class T, class Less>
struct Codec<std::map<K, T, Less>> : BasicCodec<std::map<K, T, Less>> {
    static void Read(std::map<K, T, Less>& field, const Json& json, DataReader& reader) {
        if (!json.IsMap()) return reader.Error(json, "expected named entries in { }");
        // The map is not cleared, unlike a list: {"b": 3} read onto {a: 1, b: 2} gives {a: 1, b:
        // 3}.
        for (const auto& [name, value] : json.AsMap()) {
            K key{};
            // The name goes through Codec<K>::Set as a text, so an unknown member of an
            // enumeration is caught before an entry is made for it.
            if (Codec<K>::Set(key, name)) {
                Codec<T>::Read(field[key], value, reader);
            } else {
                reader.Error(value, Concat(Quoted(name), " is not ", Codec<K>::Expected()));
            }
        }
    }
    static void Copy(const std::map<K, T, Less>& from, std::map<K, T, Less>& to, const Redirection& redirection) {
        to.clear();
        for (const auto& [key, value] : from) Codec<T>::Copy(value, to[key], redirection);
    }
};

template <class T>
struct Codec<std::optional<T>> : BasicCodec<std::optional<T>> {
    static void Read(std::optional<T>& field, const Json& json, DataReader& reader) {
        if (json.IsNull()) return field.reset();
        // A value already there is read into, so a record in the file may name only the fields it
        // changes. An empty optional starts from a default T.
        Codec<T>::Read(field ? *field : field.emplace(), json, reader);
    }
    static void Copy(const std::optional<T>& from, std::optional<T>& to, const Redirection& redirection) {
        if (!from) return to.reset();
        Codec<T>::Copy(*from, to.emplace(), redirection);
    }
};

template <>
struct Codec<Binding> : BasicCodec<Binding> {
    static void Read(Binding& field, const Json& json, DataReader& reader);
    static void Copy(const Binding& from, Binding& to, const Redirection& redirection);
};

// One binding, or a list of them. A copy takes the bindings and none of the subscribers.
template <class... Args>
struct Codec<SceneEvent<Args...>> : BasicCodec<SceneEvent<Args...>> {
    static void Read(SceneEvent<Args...>& field, const Json& json, DataReader& reader) {
        if (json.IsList()) return Codec<std::vector<Binding>>::Read(field.bindings, json, reader);
        // Former bindings are dropped and one fresh binding is left to read into, just as a list
        // replaces them all.
        field.bindings.assign(1, {});
        Codec<Binding>::Read(field.bindings[0], json, reader);
    }
    static void Copy(const SceneEvent<Args...>& from, SceneEvent<Args...>& to, const Redirection& redirection) {
        Codec<std::vector<Binding>>::Copy(from.bindings, to.bindings, redirection);
    }
};
