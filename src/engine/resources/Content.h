#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The files that the game comes with, by their path inside `content/`: "scenes/base.json".
namespace Content {

// The `content` folder beside the executable or above it.
std::filesystem::path Home();

// Lays a folder over the content: its files are found too, and win over those of the same path.
void Mount(std::filesystem::path folder);
void UnmountAll();

bool StaysInside(const std::filesystem::path& path);

// None for a file that is missing, and for a path that leads out of the content.
std::optional<std::filesystem::path> Locate(std::string_view path);
std::optional<std::string> Read(std::string_view path);

// The paths of all files below a folder, sub-folders included, in order of their bytes.
std::vector<std::string> List(std::string_view folder);

}  // namespace Content
