/*
 * Looks up game files by relative path in two layers: a list of folders, then the opened archives,
 * the newest of them first. Locate searches the folders alone; Has, Read and List go on to the
 * archives. The archive list holds weak pointers, so whoever called OpenArchive keeps an archive
 * in the search by holding it. That list has a lock, the folder list has none and must not change
 * while another thread looks something up.
 */
#include "engine/resources/Content.h"

#include <algorithm>
#include <mutex>
#include <ranges>
#include <set>

#include "engine/files/Files.h"
#include "engine/resources/Archive.h"

namespace fs = std::filesystem;

namespace {

fs::path chosenHome;

// Climbs from the executable: for /opt/game/bin/app it tries /opt/game/bin/content,
// /opt/game/content, /opt/content and /content, then stops, as the root has no relative part. When
// the link cannot be read the path is empty, the loop is skipped and the working directory
// decides.
fs::path UsualHome() {
    std::error_code error;
    for (fs::path folder = fs::read_symlink("/proc/self/exe", error); folder.has_relative_path();) {
        folder = folder.parent_path();
        if (fs::is_directory(folder / "content", error)) return folder / "content";
    }
    return fs::absolute("content");
}

std::vector<fs::path>& Folders() {
    static std::vector<fs::path> folders{Content::Home()};  // the one that wins first
    return folders;
}

struct OpenedArchive {
    fs::path file;
    fs::file_time_type written;
    std::weak_ptr<const Archive> archive;
};

// Scenes are read in the background.
std::mutex archivesLock;
std::vector<OpenedArchive> archives;  // in order of their opening

// Call it with archivesLock held.
void ForgetClosedArchives() {
    std::erase_if(archives, [](const OpenedArchive& opened) { return opened.archive.expired(); });
}

// The one that wins first.
std::vector<std::shared_ptr<const Archive>> OpenArchives() {
    const std::lock_guard lock(archivesLock);
    // Strong pointers, so the archives stay open for the caller after the lock is gone.
    std::vector<std::shared_ptr<const Archive>> open;
    for (const OpenedArchive& opened : archives | std::views::reverse)
        if (auto archive = opened.archive.lock()) open.push_back(std::move(archive));
    return open;
}

}  // namespace

fs::path Content::Home() { return chosenHome.empty() ? UsualHome() : chosenHome; }

void Content::SetHome(fs::path folder) {
    chosenHome = std::move(folder);
    // Home is always the last folder, because Mount inserts at the front.
    Folders().back() = Home();
}

void Content::Mount(fs::path folder) { Folders().insert(Folders().begin(), std::move(folder)); }
void Content::UnmountAll() { Folders() = {Home()}; }

std::shared_ptr<const Archive> Content::OpenArchive(const fs::path& file, std::string& problem) {
    std::error_code missing;
    const fs::file_time_type written = fs::last_write_time(file, missing);
    // Held while opening too, so that two threads asking for one file share one Archive.
    const std::lock_guard lock(archivesLock);
    ForgetClosedArchives();
    // A file written anew has another time and is opened again beside the old one.
    for (const OpenedArchive& opened : archives)
        if (opened.file == file && opened.written == written)
            if (auto archive = opened.archive.lock()) return archive;

    auto archive = Archive::Open(file, problem);
    if (archive) archives.push_back({file, written, archive});
    return archive;
}

// Compares whole path elements: "a/../b" is refused although it ends inside, "a..b" passes.
bool Content::StaysInside(const fs::path& path) { return path.is_relative() && std::ranges::count(path, "..") == 0; }

std::optional<fs::path> Content::Locate(std::string_view path) {
    if (!StaysInside(path)) return {};
    std::error_code error;
    for (const fs::path& folder : Folders())
        if (fs::exists(folder / path, error)) return folder / path;
    return {};
}

bool Content::Has(std::string_view path) {
    return Locate(path) || std::ranges::any_of(OpenArchives(), [&](const auto& archive) { return archive->Has(path); });
}

std::optional<std::string> Content::Read(std::string_view path, std::shared_ptr<const Archive>* source) {
    if (const auto file = Locate(path)) return Files::Read(*file);
    for (const auto& archive : OpenArchives()) {
        // The first archive with the path decides. If its entry is damaged the answer is none, and
        // older archives are not asked.
        if (!archive->Has(path)) continue;
        if (source) *source = archive;
        return archive->Read(path);
    }
    return {};
}

std::vector<std::string> Content::List(std::string_view folder) {
    if (!StaysInside(folder)) return {};
    // The set drops paths found in several places and gives the order.
    std::set<std::string> paths;
    std::error_code error;
    for (const fs::path& mounted : Folders()) {
        for (const auto& entry : fs::recursive_directory_iterator(mounted / folder, error))
            if (entry.is_regular_file(error)) paths.insert(entry.path().lexically_relative(mounted).generic_string());
    }
    for (const auto& archive : OpenArchives())
        std::ranges::copy(archive->List(folder), std::inserter(paths, paths.end()));
    return {paths.begin(), paths.end()};
}
