#pragma once

#include "engine/base/Strings.h"

// Ids are words and numbers joined by underscores: "3_7", "episode_2", "location_name_3".

// Counted from 0; empty for a part that is not there.
inline std::string IdPart(std::string_view id, size_t index) {
    const std::vector<std::string> parts = Split(id, '_');
    return index < parts.size() ? parts[index] : "";
}

// None for a part that has anything but digits.
inline std::optional<int> IdNumber(std::string_view id, size_t index) {
    const std::string part = IdPart(id, index);
    return part.find_first_not_of("0123456789") == std::string::npos ? ParseInt(part) : std::nullopt;
}
