#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/OrderedMap.h"
#include "engine/base/Strings.h"

// A name or a value, and where it stands in the content.
struct Mention {
    Mention Saying(std::string other) const { return {std::move(other), file, line}; }  // at the same place

    std::string text;
    std::string file;  // "scenes/base.json"
    int line = 0;      // 0: a report searches for the text, in this file and then in scenes, templates and records
};

// The mistakes found so far, each once.
class Findings {
public:
    // The parts say what is wrong and, after a semicolon, what to do about it.
    void Report(const Mention& at, const auto&... parts) { Write(at, Concat(parts...)); }

    // Runs a loader, and takes its errors and warnings. They name their place themselves.
    void Collect(const std::function<void()>& load);

    void Add(const Findings& others);
    std::vector<std::string> Lines() const { return _lines.Keys(); }

private:
    void Write(const Mention& at, std::string_view message);

    OrderedSet<std::string> _lines;
};

int LineAt(std::string_view text, size_t offset);

// The errors and warnings that `load` writes, which do not reach the log.
std::vector<std::string> ComplaintsOf(const std::function<void()>& load);
