#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Archive;

// The files that the game comes with, by their path inside `content/`: "scenes/base.json".
namespace Content {

// The `content` folder beside the executable or above it, unless another takes its place.
std::filesystem::path Home();
void SetHome(std::filesystem::path folder);  // empty: back to the usual one

// Lays a folder over the content: its files are found too, and win over those of the same path.
void Mount(std::filesystem::path folder);
void UnmountAll();

// Lays an archive under it, for as long as the answer is held: none, with the problem, when it does not open. Of
// several with the same path inside, the one opened last wins.
std::shared_ptr<const Archive> OpenArchive(const std::filesystem::path& file, std::string& problem);

bool StaysInside(const std::filesystem::path& path);

// The file of its own; none when it is missing or lies in an archive, and for a path that leads out of the content.
std::optional<std::filesystem::path> Locate(std::string_view path);

// From anywhere, by any thread. An archive that it comes from is told.
bool Has(std::string_view path);
std::optional<std::string> Read(std::string_view path, std::shared_ptr<const Archive>* source = nullptr);

// The paths of all files below a folder, sub-folders included, in order of their bytes.
std::vector<std::string> List(std::string_view folder);

}  // namespace Content
