/*
 * Turns mistakes into lines of the form "file:line: message" and keeps each line once. A rule's
 * report goes through Located, which finds a line number where the mention has none, while
 * complaints caught from loaders are stored as they come.
 */
#include "check/Findings.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/resources/Content.h"

namespace {

std::optional<Mention> SearchIn(const std::string& file, const std::string& text) {
    const std::string bytes = Content::Read(file).value_or("");
    // The quotes are part of the search, so "cafe" is not found inside "cafe_2". A file that
    // cannot be read counts as empty.
    const size_t offset = bytes.find(Json::Quote(text));
    if (offset == std::string::npos) return {};
    return Mention{text, file, LineAt(bytes, offset)};
}

// Objects do not remember their lines, and a scene takes most of them from templates.
Mention Located(const Mention& mention) {
    if (mention.line > 0) return mention;
    if (mention.text.empty()) return {"", mention.file, 1};
    if (const auto found = SearchIn(mention.file, mention.text)) return *found;
    for (const auto folder : {"resources", "scenes"}) {
        for (const std::string& file : Content::List(folder)) {
            // Worksheets are left out, or a cell with the same text could be taken for the place.
            if (!file.ends_with(".json") || file.starts_with("resources/GameSheets/")) continue;
            if (const auto found = SearchIn(file, mention.text)) return *found;
        }
    }
    return {mention.text, mention.file, 1};
}

}  // namespace

void Findings::Collect(const std::function<void()>& load) {
    for (const std::string& complaint : ComplaintsOf(load)) _lines.Add(complaint);
}

void Findings::Add(const Findings& others) {
    for (const std::string& line : others._lines) _lines.Add(line);
}

void Findings::Write(const Mention& at, std::string_view message) {
    const Mention place = Located(at);
    _lines.Add(Concat(place.file, ':', place.line, ": ", message));
}

int LineAt(std::string_view text, size_t offset) {
    return 1 + static_cast<int>(std::ranges::count(text.substr(0, offset), '\n'));
}

std::vector<std::string> ComplaintsOf(const std::function<void()>& load) {
    Log::Capture log;
    load();
    // Errors come first and warnings after them, whatever order they were written in.
    log.errors.insert(log.errors.end(), log.warnings.begin(), log.warnings.end());
    return log.errors;
}
