#pragma once

#include <concepts>
#include <ranges>
#include <string>
#include <string_view>

class JSONSerializationMethods;

// A record that can be saved. It writes its members; the writer puts the braces around them.
template <class T>
concept IJSONSerialized = requires(const T& record, JSONSerializationMethods& writer) {
    record.WriteMembers(writer);
};

// Writes the text of a save into one buffer. The layout is part of the format: a line for each member and element,
// flags as 1 and 0, and a comma after every pair of a map, also the last.
class JSONSerializationMethods {
public:
    void AppendBeginObject() { _builder += "{\n"; }
    void AppendEndObject() { _builder += "\n}\n"; }
    void AppendContinue() { _builder += ",\n"; }

    void AppendContinueInArray(size_t index, size_t count) {
        if (index + 1 < count) AppendContinue();
    }

    void AppendString(std::string_view text);  // in quotes, and escaped
    void AppendInt(int number);
    void AppendBool(bool flag) { _builder += flag ? '1' : '0'; }
    void AppendFloat(float number);

    void AppendObject(const IJSONSerialized auto& record) {
        AppendBeginObject();
        record.WriteMembers(*this);
        AppendEndObject();
    }

    void AppendArray(const auto& elements) {
        _builder += "[\n";
        for (size_t index = 0; const auto& element : elements) {
            AppendValue(element);
            AppendContinueInArray(index++, elements.size());
        }
        _builder += ']';
    }

    void AppendDictionary(const auto& map) {
        _builder += '\n';
        AppendBeginObject();
        for (const auto& [key, value] : map) {
            AppendVariable(key, value);
            AppendContinue();
        }
        if (!map.empty()) _builder.pop_back();
        AppendEndObject();
    }

    void AppendVariable(std::string_view name, const auto& value) {
        AppendString(name);
        _builder += ": ";
        AppendValue(value);
    }

    const std::string& GetCurrentString() const& { return _builder; }
    std::string GetCurrentString() && { return std::move(_builder); }

private:
    template <class T>
    void AppendValue(const T& value) {
        if constexpr (std::same_as<T, bool>)
            AppendBool(value);
        else if constexpr (std::same_as<T, int>)
            AppendInt(value);
        else if constexpr (std::same_as<T, float>)
            AppendFloat(value);
        else if constexpr (std::convertible_to<T, std::string_view>)
            AppendString(value);
        else if constexpr (IJSONSerialized<T>)
            AppendObject(value);
        else if constexpr (requires { value.begin()->second; })
            AppendDictionary(value);
        else if constexpr (std::ranges::range<T>)
            AppendArray(value);
        else
            AppendValue(*value);
    }

    std::string _builder;
};
