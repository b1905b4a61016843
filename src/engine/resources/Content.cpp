#include "engine/resources/Content.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

namespace {

std::vector<fs::path>& Folders() {
    static std::vector<fs::path> folders{Content::Home()};  // the one that wins first
    return folders;
}

bool StaysInside(const fs::path& path) { return path.is_relative() && std::ranges::count(path, "..") == 0; }

}  // namespace

fs::path Content::Home() {
    std::error_code error;
    for (fs::path folder = fs::read_symlink("/proc/self/exe", error); folder.has_relative_path();) {
        folder = folder.parent_path();
        if (fs::is_directory(folder / "content", error)) return folder / "content";
    }
    return fs::absolute("content");
}

void Content::Mount(fs::path folder) { Folders().insert(Folders().begin(), std::move(folder)); }
void Content::UnmountAll() { Folders() = {Home()}; }

std::optional<fs::path> Content::Locate(std::string_view path) {
    if (!StaysInside(path)) return {};
    std::error_code error;
    for (const fs::path& folder : Folders())
        if (fs::exists(folder / path, error)) return folder / path;
    return {};
}

std::optional<std::string> Content::Read(std::string_view path) {
    const auto file = Locate(path);
    if (!file) return {};
    std::ostringstream bytes;
    bytes << std::ifstream(*file, std::ios::binary).rdbuf();
    return std::move(bytes).str();
}

std::vector<std::string> Content::List(std::string_view folder) {
    if (!StaysInside(folder)) return {};
    std::set<std::string> paths;
    std::error_code error;
    for (const fs::path& mounted : Folders()) {
        for (const auto& entry : fs::recursive_directory_iterator(mounted / folder, error))
            if (entry.is_regular_file(error)) paths.insert(entry.path().lexically_relative(mounted).generic_string());
    }
    return {paths.begin(), paths.end()};
}
