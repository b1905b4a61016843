/*
 * Parses the argument text of a timeline entry into a map. The main value goes in first, then the
 * "@" pieces, then the list in parentheses; since neither `emplace` nor `insert` replaces an
 * entry, this order decides which duplicate stays.
 */
#include "core/C.h"

#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"

namespace C {

namespace {

constexpr auto PARENTHESES = "()";

// "key=value=ignored"; a key that stands alone has the empty value.
std::pair<std::string, std::string> KeyAndValue(std::string_view text, char separator) {
    auto parts = Split(text, separator);
    // Adds an empty value where there is none and drops what follows the second part, so both
    // indices below exist.
    parts.resize(2);
    return {parts[0], parts[1]};
}

}  // namespace

TimelineParams GetTimelineParams(std::string_view argString, std::string_view mainParamName) {
    const auto pieces = Split(argString, TIMELINE_SHEET_SEPARATOR);
    const size_t opening = argString.find_first_of(PARENTHESES);
    const bool hasList = opening != std::string_view::npos;

    TimelineParams params;
    params.emplace(mainParamName, hasList ? argString.substr(0, opening) : pieces.front());
    for (size_t i = 1; i < pieces.size(); ++i) {
        DebugManager::LogTimelineWarning("You are using obsolete way of setting timeline params: ",
                                         Concat(TIMELINE_SHEET_SEPARATOR, pieces[i]));
        params.insert(KeyAndValue(pieces[i], ':'));
    }
    if (!hasList) return params;

    const std::string_view rest = argString.substr(opening + 1);
    // The list ends at the next parenthesis of either kind, or at the end of the text when it is
    // not closed.
    for (const std::string& parameter : Split(rest.substr(0, rest.find_first_of(PARENTHESES)), ',')) {
        const auto [key, value] = KeyAndValue(parameter, '=');
        // In "spd=2.5, flp" the second piece is " flp"; untrimmed, the blank would become part of
        // the key.
        params.emplace(Trim(key), Trim(value));
    }
    return params;
}

}  // namespace C
