#pragma once

#include <filesystem>
#include <string_view>

// A folder of its own for one test, removed with everything in it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::filesystem::path Write(std::string_view file, std::string_view bytes) const;

    const std::filesystem::path path;
};
