/*
 * Fills one field of a record from its key in the stored JSON, with an overload for each field
 * type a `SaveKey` can point to; `Read` picks among them by `std::visit`. Single values fall back
 * to the table's `missing`, while containers are replaced as a whole. In maps, an entry of the
 * wrong kind is logged and skipped, and the others are still read.
 */
#include "data/profile/SaveKey.h"

#include "core/C.h"
#include "core/debug/DebugManager.h"
#include "data/profile/LevelData.h"
#include "engine/base/Strings.h"

namespace SaveKeys {

void ReadField(const Json& stored, std::string_view key, WhenMissing missing, int& field) {
    // `std::get` throws if the key's row gives a text as the default of a number.
    field = C::GetValue(stored, key, std::get<int>(missing));
}

void ReadField(const Json& stored, std::string_view key, WhenMissing missing, bool& field) {
    field = C::GetValue(stored, key, std::get<int>(missing) != 0);
}

void ReadField(const Json& stored, std::string_view key, WhenMissing missing, std::string& field) {
    // A row that names no default holds the int 0, so the text is only asked for, and becomes
    // empty.
    const auto* text = std::get_if<std::string_view>(&missing);
    field = C::GetValue(stored, key, std::string(text ? *text : ""));
}

void ReadField(const Json& stored, std::string_view key, WhenMissing missing, std::array<int, 3>& field) {
    std::vector<int> entries = C::GetListWhithValuesOf<int>(stored, key);
    // Pads or cuts to the array's size, so the copy cannot run past its end: with -1 as `missing`,
    // [2] becomes [2, -1, -1].
    entries.resize(field.size(), std::get<int>(missing));
    std::ranges::copy(entries, field.begin());
}

void ReadField(const Json& stored, std::string_view key, WhenMissing, std::vector<int>& field) {
    field = C::GetListWhithValuesOf<int>(stored, key);
}

void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Ids& field) {
    field = C::GetListWhithValuesOf<std::string>(stored, key);
}

void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::IdSet& field) {
    field.Clear();
    for (const std::string& id : C::GetListWhithValuesOf<std::string>(stored, key)) field.Add(id);
}

void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Counts& field) {
    field.Clear();
    const Json& counts = stored[key];
    for (const auto& [id, count] : counts.AsMap()) {
        if (count.IsNumber())
            field.Set(id, C::GetValue(counts, id, 0));
        else
            DebugManager::LogError(Concat("The entry ", Quoted(id), " of ", Quoted(key), " is no number."));
    }
}

void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Levels& field) {
    const Json& levels = stored[key];
    // Leaves before the clearing, so levels already held survive a missing key; a stored empty map
    // does remove them.
    if (!levels.IsMap()) return;
    field.Clear();
    for (const auto& [id, level] : levels.AsMap()) {
        if (level.IsMap())
            field.Set(id, std::make_shared<PlayerProfile::LevelData>())->Decode(level);
        else
            DebugManager::LogError(Concat("Error casting LevelData: ", Quoted(id), " is no object."));
    }
}

}  // namespace SaveKeys
