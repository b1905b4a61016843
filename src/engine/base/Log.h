#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Strings.h"

// Lines for developers, written to standard error from any thread.
namespace Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string message);  // colour tags are left out

void Info(const auto&... parts) { Write(Level::Info, Concat(parts...)); }
void Warning(const auto&... parts) { Write(Level::Warning, Concat(parts...)); }
void Error(const auto&... parts) { Write(Level::Error, Concat(parts...)); }

void Exception(std::string_view where, std::exception_ptr exception = std::current_exception());

// While it lives, lines are kept here in place of being written.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;

    std::vector<std::string> infos, warnings, errors;

private:
    Capture* _outer;
};

}  // namespace Log
