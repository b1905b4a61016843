#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// True when a change to the disk has succeeded.
struct [[nodiscard]] FileResult {
    explicit operator bool() const { return error.empty(); }

    std::string error;     // one sentence with the path and the reason
    bool noSpace = false;  // the disk, or the player's share of it, is full
};

// Files outside the resources. Nothing here throws.
namespace Files {

using Path = std::filesystem::path;

// Where the player's things are kept. Until one is set, as in tests, it is a folder that is thrown away at the end.
Path DataFolder();
void SetDataFolder(Path folder);  // empty: back to a throw-away one
Path UsualDataFolder();           // the desktop's place for it, whether it can be made or not

// A file or folder below `content/streaming`, whether it is there or not; empty for a path that leads out of it.
Path Streaming(std::string_view path = {});
std::vector<Path> ListStreaming(std::string_view folder);  // the files directly in it, in order of their names

bool Exists(const Path& path);
bool IsFolder(const Path& path);
std::optional<uintmax_t> Size(const Path& file);
std::optional<std::string> Read(const Path& file);

// These make the folders that are missing on the way.
FileResult Write(const Path& file, std::string_view bytes);  // in one step: a reader finds the old file or the new
FileResult Append(const Path& file, std::string_view bytes);
FileResult Move(const Path& from, const Path& to);  // replaces a file that is there
FileResult MakeFolder(const Path& folder);

FileResult Delete(const Path& path);  // a folder with all that is in it; what is not there counts as deleted

}  // namespace Files
