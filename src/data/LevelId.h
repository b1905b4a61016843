#pragma once

#include <optional>
#include <string>
#include <string_view>

// A level's id taken apart: "3_7b" is the additional level 7b of location 3. Any other text leaves all parts empty.
struct LevelId {
    LevelId() = default;
    explicit LevelId(std::string_view id);

    static bool IsAdditional(std::string_view id);  // it has a lower-case letter

    std::string Script() const { return number + letter; }  // what its worksheets are called, "7b"

    std::optional<int> location;
    std::string number;  // as written, with leading zeros
    std::string letter;  // of an additional level
};
