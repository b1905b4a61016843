#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace Log {
namespace {

struct Channel {
    const char* prefix;
    std::vector<std::string> Capture::*lines;
};
constexpr Channel CHANNELS[] = {
    {"", &Capture::infos},
    {"warning: ", &Capture::warnings},
    {"error: ", &Capture::errors},
};

std::mutex mutex;
Capture* capture = nullptr;

void StripColorTags(std::string& text) {
    for (const char* tag : {"<color=", "</color"}) {
        for (size_t from, to; (from = text.find(tag)) != text.npos && (to = text.find('>', from)) != text.npos;)
            text.erase(from, to - from + 1);
    }
}

}  // namespace

void Write(Level level, std::string message) {
    StripColorTags(message);
    const Channel& channel = CHANNELS[static_cast<int>(level)];
    const std::lock_guard lock(mutex);
    if (capture) return (capture->*channel.lines).push_back(std::move(message));
    std::fprintf(stderr, "%s%s\n", channel.prefix, message.c_str());
}

void Exception(std::string_view where, std::exception_ptr exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& known) {
        Error(where, ": ", known.what());
    } catch (...) {
        Error(where, ": unknown exception");
    }
}

Capture::Capture() {
    const std::lock_guard lock(mutex);
    _outer = std::exchange(capture, this);
}

Capture::~Capture() {
    const std::lock_guard lock(mutex);
    capture = _outer;
}

}  // namespace Log
