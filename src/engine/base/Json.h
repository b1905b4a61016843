#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A JSON value that knows its line. Objects keep their order, numbers are doubles, and asking for what is not there
// gives a null or the fallback.
class Json {
public:
    struct Member;
    using List = std::vector<Json>;
    using Map = std::vector<Member>;

    struct Error {
        int line = 0;
        std::string message;
    };

    // Accepts comments, trailing commas, a byte order mark, and raw control characters inside texts.
    static std::optional<Json> Parse(std::string_view text, Error* error = nullptr);

    // A text in quotes, with everything escaped that has to be.
    static std::string Quote(std::string_view text);

    bool IsNull() const { return std::holds_alternative<std::monostate>(value); }
    bool IsBool() const { return std::holds_alternative<bool>(value); }
    bool IsNumber() const { return std::holds_alternative<double>(value); }
    bool IsText() const { return std::holds_alternative<std::string>(value); }
    bool IsList() const { return std::holds_alternative<List>(value); }
    bool IsMap() const { return std::holds_alternative<Map>(value); }

    bool AsBool(bool fallback = false) const;
    double AsNumber(double fallback = 0) const;
    const std::string& AsText() const;  // these three are empty for a value of another kind
    const List& AsList() const;
    const Map& AsMap() const;

    const Json* Find(std::string_view key) const;  // of several with one key, the last
    const Json& operator[](std::string_view key) const;

    std::variant<std::monostate, bool, double, std::string, List, Map> value;
    int line = 0;
};

struct Json::Member {
    std::string key;
    Json value;
};
