#pragma once

#include "engine/base/Json.h"
#include "engine/base/Strings.h"

// The text of a worksheet from a table with a line a row and "|" between the cells, which are trimmed. A "~" stands for
// a blank that stays.
inline std::string Worksheet(std::string_view table) {
    std::vector<std::string> rows;
    for (const std::string& line : Split(Trim(table), '\n')) {
        std::vector<std::string> cells = Split(line, '|');
        for (std::string& cell : cells) cell = Json::Quote(ReplaceAll(Trim(cell), "~", " "));
        rows.push_back(Concat("[", Join(cells, ", "), "]"));
    }
    return Concat("{\"values\": [\n", Join(rows, ",\n"), "]}");
}
