#pragma once

#include <array>
#include <optional>
#include <span>
#include <string_view>
#include <utility>

#include "engine/base/SpeltName.h"

// The names of an `enum class`, taken from its declaration: EnumName(Align::Left), ParseEnum<Align>("Left").

struct EnumEntry {
    std::string_view name;
    int value = 0;
};

// Values from -1 up to below this limit are seen. Specialise it for an enumeration with larger ones.
template <class E>
constexpr int ENUM_LIMIT = 64;

// Specialise this for second names of one value, and for single values beyond the limit.
template <class E>
constexpr std::array<EnumEntry, 0> ENUM_ALIASES{};

namespace EnumDetail {

constexpr size_t CountNamed(std::span<const EnumEntry> candidates) {
    size_t count = 0;
    for (const EnumEntry& entry : candidates) count += !entry.name.empty();
    return count;
}

template <class E, int... I>
constexpr auto Entries(std::integer_sequence<int, I...>) {
    constexpr EnumEntry candidates[] = {{SpeltName<static_cast<E>(I - 1)>(), I - 1}...};
    std::array<EnumEntry, CountNamed(candidates) + ENUM_ALIASES<E>.size()> entries;
    auto next = entries.begin();
    for (const EnumEntry& entry : candidates)
        if (!entry.name.empty()) *next++ = entry;
    for (const EnumEntry& alias : ENUM_ALIASES<E>) *next++ = alias;
    return entries;
}

template <class E>
constexpr auto ENTRIES = Entries<E>(std::make_integer_sequence<int, ENUM_LIMIT<E> + 1>());

}  // namespace EnumDetail

// In order of value, then the aliases.
template <class E>
std::span<const EnumEntry> EnumEntries() {
    return EnumDetail::ENTRIES<E>;
}

// Empty for a value without a name.
template <class E>
std::string_view EnumName(E value) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (entry.value == static_cast<int>(value)) return entry.name;
    return {};
}

template <class E>
std::optional<E> ParseEnum(std::string_view name, bool (*same)(std::string_view, std::string_view) = nullptr) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (same ? same(entry.name, name) : entry.name == name) return static_cast<E>(entry.value);
    return {};
}
