#include "engine/resources/Content.h"

#include <algorithm>
#include <set>

#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace {

std::vector<fs::path>& Folders() {
    static std::vector<fs::path> folders{Content::Home()};  // the one that wins first
    return folders;
}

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

bool Content::StaysInside(const fs::path& path) { return path.is_relative() && std::ranges::count(path, "..") == 0; }

std::optional<fs::path> Content::Locate(std::string_view path) {
    if (!StaysInside(path)) return {};
    std::error_code error;
    for (const fs::path& folder : Folders())
        if (fs::exists(folder / path, error)) return folder / path;
    return {};
}

std::optional<std::string> Content::Read(std::string_view path) {
    const auto file = Locate(path);
    return file ? Files::Read(*file) : std::nullopt;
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
