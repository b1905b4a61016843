/*
 * Takes packages through three places: Begin and Add fill "Downloading", Install renames it to
 * "Downloaded", and FinishInstalling moves the packages from there into the data folder. A version
 * file for the collection travels along and arrives after the packages, so a version never stands
 * for packages still to come. FinishInstalling looks at what is still there before its moves, and
 * so can be run again after it was cut short.
 */
#include "core/delivery/PackageStore.h"

#include "core/C.Constants.h"
#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/resources/Archive.h"

using Files::Path;

namespace {

constexpr auto MANIFEST_ENDING = ".manifest", TEMPORARY_ENDING = ".temp";

// Both are laid out like the data folder.
Path Unfinished() { return Files::DataFolder() / "Downloading"; }
Path Finished() { return Files::DataFolder() / "Downloaded"; }

Path PackagesIn(const Path& root) { return root / C::CONTENT_PACKAGES_DIR; }
Path VersionsIn(const Path& root) { return root / "AssetsVersion"; }
Path VersionFileIn(const Path& root, std::string_view collection) {
    return VersionsIn(root) / Concat(collection, ".txt");
}

std::string ReadVersion(const Path& file) {
    // Only the first line counts, without a carriage return: "12\r\nmore" gives "12". A file that
    // cannot be read gives an empty version.
    return ReplaceAll(Split(Files::Read(file).value_or(""), '\n').front(), "\r", "");
}

FileResult WriteVersion(const Path& file, std::string_view version) {
    return Files::Write(file, Concat(version, '\n'));
}

// Empty for a sound one. Packages may need each other, since dependencies are opened without their own.
std::string FindProblemOfManifest(std::string_view package, std::string_view text) {
    const auto manifest = Json::Parse(text);
    if (!manifest || !(*manifest)["dependencies"].IsMap()) return "what came as its manifest is none";
    // The list is looked up under the package's own file name, and only a direct entry of itself
    // is refused.
    for (const Json& dependency : (*manifest)["dependencies"][package].AsList())
        if (dependency.AsText() == package) return "it depends on itself";
    return {};
}

FileResult ForgetVersions() {
    FileResult done;
    std::error_code missing;
    // With the error code a missing folder gives no files instead of an exception, and the result
    // stays a success. After a failed deletion the other files are left alone and that failure is
    // returned.
    for (const auto& file : std::filesystem::directory_iterator(VersionsIn(Files::DataFolder()), missing))
        if (done) done = Files::Delete(file.path());
    return done;
}

// Each package lies beside its manifest.
bool IsWhole() {
    std::string problem;
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(PackageStore::Folder(), missing)) {
        Path file = entry.path();
        // The manifests decide what is tested: "a.bundle.manifest" leads to opening "a.bundle". A
        // package without a manifest is passed over.
        if (file.extension() == MANIFEST_ENDING && !Archive::Open(file.replace_extension(), problem)) return false;
    }
    // A missing folder is not whole, whereas an empty one is.
    return !missing;
}

}  // namespace

Path PackageStore::Folder() { return PackagesIn(Files::DataFolder()); }

std::string PackageStore::Version(std::string_view collection) {
    // Opens the installed packages on each call, so the answer is worth keeping where it is needed
    // often.
    return IsWhole() ? ReadVersion(VersionFileIn(Files::DataFolder(), collection)) : "";
}

FileResult PackageStore::SetVersion(std::string_view collection, std::string_view version) {
    return WriteVersion(VersionFileIn(Files::DataFolder(), collection), version);
}

FileResult PackageStore::Begin(std::string_view collection, std::string_view version) {
    const Path versionFile = VersionFileIn(Unfinished(), collection);
    // A matching record keeps the packages brought so far. An empty version never matches, not
    // even the empty text of a missing record.
    if (!version.empty() && ReadVersion(versionFile) == version) return {};
    const FileResult cleared = Files::Delete(Unfinished());
    // The record is written only after the old packages are gone, or it would claim them for the
    // new version.
    return cleared && !version.empty() ? WriteVersion(versionFile, version) : cleared;
}

// A package counts once its manifest is there, which is saved last.
std::vector<Path> PackageStore::FindBrought(const std::vector<std::string>& fileNames) {
    std::vector<Path> files;
    for (const std::string& name : fileNames) {
        const Path file = PackagesIn(Unfinished()) / name;
        if (Files::Exists(file) && Files::Exists(file.string() + MANIFEST_ENDING)) files.push_back(file);
    }
    return files;
}

PackageStore::Arrival PackageStore::Add(const std::string& fileName, std::string_view package,
                                        std::string_view manifest) {
    std::string problem = FindProblemOfManifest(fileName, manifest);
    if (!problem.empty()) return {{}, problem};
    // The package is written and tested under a temporary name and renamed only when sound, so its
    // final name never holds half a file.
    const Path file = PackagesIn(Unfinished()) / fileName, temporary = file.string() + TEMPORARY_ENDING;
    FileResult saved = Files::Write(temporary, package);
    if (saved) problem = Archive::FindProblem(temporary);
    if (saved && problem.empty()) saved = Files::Move(temporary, file);
    if (saved && problem.empty()) saved = Files::Write(file.string() + MANIFEST_ENDING, manifest);
    // After a successful move nothing is left under this name. The result is dropped, because a
    // leftover would not change whether the package arrived.
    static_cast<void>(Files::Delete(temporary));
    return {saved, problem};
}

// From its new name on a download counts, even if the game ends before the rest is done.
FileResult PackageStore::Install(std::string_view collection) {
    const FileResult cleared = Files::Delete(Finished());
    const FileResult renamed = cleared ? Files::Move(Unfinished(), Finished()) : cleared;
    return renamed ? FinishInstalling(collection) : renamed;
}

FileResult PackageStore::FinishInstalling(std::string_view collection) {
    const Path packages = PackagesIn(Finished()), replaced = Finished() / "replaced";
    const Path version = VersionFileIn(Finished(), collection);
    FileResult done;
    if (Files::Exists(packages)) {
        done = ForgetVersions();  // they go with their packages, whichever collection takes the place
        if (done) done = Files::Delete(replaced);
        // The old packages are put aside inside "Downloaded", so the deletion at the end takes
        // them along. After a kill between the two moves, the next run finds no installed folder
        // and goes on with the second move.
        if (done && Files::Exists(Folder())) done = Files::Move(Folder(), replaced);
        if (done) done = Files::Move(packages, Folder());
    }
    if (done && Files::Exists(version)) done = Files::Move(version, VersionFileIn(Files::DataFolder(), collection));
    return done ? Files::Delete(Finished()) : done;
}
