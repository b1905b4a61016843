#pragma once

#include <span>
#include <variant>

#include "data/profile/JSONSerializationMethods.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Json.h"

// What a field is set to when the stored text lacks its key, which need not be what a fresh record holds.
// Lists, sets and maps have no say: they become empty.
using WhenMissing = std::variant<int, std::string_view>;

// One key of a saved record. A table of them drives both the writing and the reading, in its order.
template <class Record>
struct SaveKey {
    template <class... Types>
    using FieldOf = std::variant<Types Record::*...>;

    std::string_view name;
    FieldOf<int, bool, std::string, std::array<int, 3>, std::vector<int>, PlayerProfile::Ids, PlayerProfile::IdSet,
            PlayerProfile::Counts, PlayerProfile::Levels>
        field;
    WhenMissing missing = 0;
    void (*write)(const Record&, std::string_view name, JSONSerializationMethods&) = nullptr;  // none: as it stands
};

namespace SaveKeys {

// A value of the wrong kind is logged and counts as missing.
void ReadField(const Json& stored, std::string_view key, WhenMissing missing, int& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing missing, bool& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing missing, std::string& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing missing, std::array<int, 3>& field);  // each entry
void ReadField(const Json& stored, std::string_view key, WhenMissing, std::vector<int>& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Ids& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::IdSet& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Counts& field);
void ReadField(const Json& stored, std::string_view key, WhenMissing, PlayerProfile::Levels& field);  // missing: stays

template <class Record>
void Read(std::span<const SaveKey<Record>> keys, const Json& stored, Record& record) {
    for (const SaveKey<Record>& key : keys)
        std::visit([&](auto field) { ReadField(stored, key.name, key.missing, record.*field); }, key.field);
}

template <class Record>
void Write(std::span<const SaveKey<Record>> keys, const Record& record, JSONSerializationMethods& writer) {
    for (const SaveKey<Record>& key : keys) {
        if (&key != &keys.front()) writer.AppendContinue();
        if (key.write)
            key.write(record, key.name, writer);
        else
            std::visit([&](auto field) { writer.AppendVariable(key.name, record.*field); }, key.field);
    }
}

}  // namespace SaveKeys
