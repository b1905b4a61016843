/*
 * Reads typed values out of JSON whose stored kinds may differ from the kinds asked for.
 * `GetValue` and `GetListWhithValuesOf` look up the element and hand it to `Convert`, which has a
 * general form for numbers and special ones for flags and texts. An empty answer from `Convert`
 * makes them log the key and fall back.
 */
#include "core/C.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"

namespace C {

namespace {

// A text must be a number from end to end once trimmed: "12" gives 12, while "12px" gives none.
std::optional<double> NumberOf(const Json& value) {
    if (value.IsNumber()) return value.AsNumber();
    if (value.IsBool()) return value.AsBool();
    const std::string text = Trim(value.AsText());
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

template <class T>
std::optional<T> Convert(const Json& value) {
    auto number = NumberOf(value);
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    if (number && std::is_integral_v<T>) number = std::nearbyint(*number);
    using Limits = std::numeric_limits<T>;
    // Casting a number that T cannot hold is undefined, so the range comes first. For whole types
    // the upper bound is max + 1 and excluded, because the largest int64_t has no exact double.
    // NaN fails the comparisons.
    if (number && *number >= Limits::lowest() && *number < Limits::max() + 1.0) return static_cast<T>(*number);
    return {};
}

template <>
std::optional<bool> Convert(const Json& value) {
    if (EqualsIgnoringCase(value.AsText(), "true")) return true;
    if (EqualsIgnoringCase(value.AsText(), "false")) return false;
    // Only real numbers and flags get this far; the text "1" is refused.
    if (value.IsNumber() || value.IsBool()) return NumberOf(value) != 0;
    return {};
}

template <>
std::optional<std::string> Convert(const Json& value) {
    if (value.IsNumber()) return ToText(value.AsNumber());
    // The capitals do no harm on the way back, as the flag form of `Convert` ignores case.
    if (value.IsBool()) return value.AsBool() ? "True" : "False";
    if (value.IsText() || value.IsNull()) return value.AsText();
    return {};
}

void ReportWrongKind(std::string_view key) {
    DebugManager::LogError(Concat("The stored value of ", Quoted(key), " is of the wrong kind"));
}

}  // namespace

std::optional<Json> DeserializeJson(std::string_view text) {
    auto json = Json::Parse(text);
    if (json && !json->IsMap()) json.reset();
    return json;
}

template <class T>
T GetValue(const Json& json, std::string_view key, T defaultValue) {
    const Json* const stored = json.Find(key);
    // An absent key is normal and is not logged; only a stored value that cannot be converted is.
    if (!stored) return defaultValue;
    auto value = Convert<T>(*stored);
    if (!value) ReportWrongKind(key);
    return value.value_or(defaultValue);
}

template <class T>
std::vector<T> GetListWhithValuesOf(const Json& json, std::string_view key) {
    std::vector<T> values;
    for (const Json& element : json[key].AsList()) {
        const auto value = Convert<T>(element);
        if (!value) {
            ReportWrongKind(key);
            // One bad element voids the list, so the caller never gets a shortened one with
            // shifted places.
            return {};
        }
        values.push_back(*value);
    }
    return values;
}

// The templates are defined in this source file, so other files can link only to the types listed
// here. A new type needs its own line.
template bool GetValue(const Json&, std::string_view, bool);
template int GetValue(const Json&, std::string_view, int);
template int64_t GetValue(const Json&, std::string_view, int64_t);
template float GetValue(const Json&, std::string_view, float);
template double GetValue(const Json&, std::string_view, double);
template std::string GetValue(const Json&, std::string_view, std::string);
template std::vector<int> GetListWhithValuesOf(const Json&, std::string_view);
template std::vector<std::string> GetListWhithValuesOf(const Json&, std::string_view);

}  // namespace C
