#pragma once

#include "engine/base/Strings.h"

// Ids are words and numbers joined by underscores: "3_7", "episode_2", "location_name_3".

// Counted from 0; empty for a part that is not there.
inline std::string IdPart(std::string_view id, size_t index) {
    const std::vector<std::string> parts = Split(id, '_');
    return index < parts.size() ? parts[index] : "";
}

inline int IdNumber(std::string_view id, size_t index) { return ParseInt(IdPart(id, index)).value_or(0); }
