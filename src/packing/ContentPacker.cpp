/*
 * Packs loose files into content packages. The constructor reads them, gives each file one home
 * package, fills the packages and derives what each depends on; Write then stores archives,
 * manifests and plain files. The order of the four steps is fixed, as each uses the maps left by
 * the earlier ones: the mentions between files decide the homes, and homes and mentions together
 * give the dependencies. A failed read does not stop the constructor, but makes Write return an
 * error.
 */
#include "packing/ContentPacker.h"

#include <cstdlib>
#include <iostream>
#include <ranges>

#include "core/C.Constants.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/resources/Content.h"
#include "packing/PackageSettings.h"

namespace {

constexpr std::string_view RESOURCES = "resources/", SCENES = "scenes/", LOCALIZATION = "resources/Localization/";
constexpr auto SETTINGS_FILE = "resources/Settings/ContentPackagesSettings.json";
constexpr auto MANIFEST_FILE = "resources/ContentPackageManifest.json", MANIFEST_ENDING = ".manifest";
constexpr auto SHARED = "ab_shared_assets", DEFAULT = ContentPackagesSettings::DefaultAssetsAbName;
constexpr auto FIRST = "ab_scene_base";  // held for the whole run

struct Home {
    std::string_view start;  // of a file's path
    std::string_view package;
};
// The first entry that fits decides, and the table is asked before the rule for scenes; otherwise
// the spawned objects would get a package named after their own file.
constexpr Home HOMES[] = {
    {"scenes/spawned_objects.", FIRST},  // loaded between contents, when no package is opened
    {"resources/Actors/", DEFAULT},
    {"resources/Level/", DEFAULT},
    {"resources/Themes/", DEFAULT},
    {"resources/Controllers/", "ab_animators"},
    {"resources/LoadingScreen/", "ab_loading"},
    {"resources/SceneMiniatures/", "ab_sceneminiatures"},
    {"resources/SplashScreens/", "ab_splash"},

    // What code asks for by name, whichever packages mention it.
    {"resources/Art/Icons/cash.", SHARED},
    {"resources/Art/People/skipper.", SHARED},
    {"resources/F2P/", SHARED},
    {"resources/Fonts/", SHARED},
    {"resources/Movies/", SHARED},
    {"resources/Settings/", SHARED},
    {"resources/Shop/", SHARED},
    {"resources/TimelineRewards/", SHARED},
};

// The name of a file without folder and endings.
std::string_view StemOf(std::string_view file) {
    // Without a slash, rfind gives npos, and adding 1 wraps it to 0, so the whole text is taken as
    // the name.
    const size_t name = file.rfind('/') + 1;
    return file.substr(name, file.find('.', name) - name);
}

std::string_view AssetOf(std::string_view file) {
    // "resources/Art/cup.font.json" becomes "Art/cup". The dot is sought after the last slash, so
    // one in a folder name does no harm. Files that differ only in their endings share an asset
    // name, and a mention brings in all of them.
    return file.substr(RESOURCES.size(), file.find('.', file.rfind('/')) - RESOURCES.size());
}

// Empty for one that lies wherever it is needed.
std::string FixedHomeOf(std::string_view file) {
    if (file.starts_with(LOCALIZATION)) {
        // The first folder below is the language: a file in "De/" goes to "ab_language_de", or to
        // "ab_font_de" if it is a font.
        const std::string_view inside = file.substr(LOCALIZATION.size());
        const char* const prefix = file.ends_with(".font.json") ? "ab_font_" : "ab_language_";
        return ToLower(Concat(prefix, inside.substr(0, inside.find('/'))));
    }
    for (const Home& home : HOMES)
        if (file.starts_with(home.start)) return std::string(home.package);
    return file.starts_with(SCENES) ? ToLower(Concat(C::CONTENT_PACKAGE_SCENE_PREFIX, StemOf(file))) : "";
}

// Worksheets are read as files, whatever the build.
bool IsPlain(std::string_view file) { return file.starts_with("resources/GameSheets/"); }

// Whatever stands between two quotes, for a comment may have a single one, less the marks around a path:
// "@Art/cup#handle".
std::set<std::string> PathsIn(std::string_view text) {
    std::set<std::string> paths;
    // The closing quote is not skipped, so it also opens the next stretch: "a", "b" gives a, the
    // comma with its space, and b. A stray quote therefore cannot put the pairs out of step, and
    // ReadFiles drops whatever is not the name of an asset.
    for (size_t start = text.find('"'); start != text.npos; start = text.find('"', start)) {
        const size_t end = text.find('"', ++start);
        std::string_view quoted = text.substr(start, end - start);
        if (quoted.starts_with('@')) quoted.remove_prefix(1);
        paths.emplace(quoted.substr(0, quoted.find_first_of("#:")));
    }
    return paths;
}

}  // namespace

ContentPacker::ContentPacker() {
    ReadFiles();
    FindHomes();
    FillPackages();
    FindDependencies();
}

std::string ContentPacker::Read(const std::string& file) {
    const auto bytes = Content::Read(file);
    // Reading goes on with empty bytes, and Write later reports the name kept here, which is that
    // of the last failure.
    if (!bytes) _unreadable = file;
    return bytes.value_or("");
}

void ContentPacker::ReadFiles() {
    for (const std::string_view folder : {RESOURCES, SCENES})
        for (const std::string& file : Content::List(folder)) (IsPlain(file) ? _plainFiles : _files)[file] = Read(file);
    // Packages already lying below this folder are left out, so that they are not carried along as
    // plain files.
    for (const std::string& file : Content::List("streaming"))
        if (!Contains(file, C::CONTENT_PACKAGES_DIR)) _plainFiles[file] = Read(file);
    // Takes the place of any settings file read above. It has to be set before the loops below, so
    // that its asset name and its mentions are recorded too.
    _files[SETTINGS_FILE] = PackageSettingsFor(FindEpisodeNeeds());

    for (const auto& [file, bytes] : _files)
        if (file.starts_with(RESOURCES)) _filesOfAsset[std::string(AssetOf(file))].insert(file);
    // A second loop, because a mention is kept only if its asset is known, and that takes the
    // complete _filesOfAsset.
    for (const auto& [file, bytes] : _files) {
        if (!file.ends_with(".json")) continue;
        for (const std::string& path : PathsIn(bytes))
            if (_filesOfAsset.contains(path)) _mentioned[file].insert(path);
    }
}

// What only one package needs lies in it, and all else in the shared one.
void ContentPacker::FindHomes() {
    std::map<std::string, Names> settled, users;
    for (const auto& [file, bytes] : _files)
        if (const std::string home = FixedHomeOf(file); !home.empty()) settled[_homes[file] = home].insert(file);

    // During the loop below, _homes holds only the fixed homes. The search therefore stops at a
    // file that has one, and what that file needs is counted for its own package.
    const auto isHomeless = [&](const std::string& file) { return !_homes.contains(file); };
    for (const auto& [package, files] : settled)
        for (const std::string& file : NeededBy(files, isHomeless)) users[file].insert(package);
    // A picture needed by one package goes into it. One needed by two goes into the shared
    // package, and so does one that nobody mentions, as its count is 0.
    for (const auto& [file, bytes] : _files)
        if (isHomeless(file)) _homes[file] = users[file].size() == 1 ? *users[file].begin() : SHARED;
}

// Actors also have packages of their own, for the animation viewer, and episodes for platforms that deliver them.
void ContentPacker::FillPackages() {
    for (const auto& [file, bytes] : _files) {
        // The home holds the file that dependencies refer to. The further copies made below leave
        // _homes alone, so other packages do not come to depend on them.
        _packages[_homes[file]][file] = bytes;
        if (file.starts_with("resources/Actors/"))
            _packages[ToLower(Concat(C::CONTENT_PACKAGE_PREFIX, StemOf(file)))][file] = bytes;
    }
    for (const auto& [episode, needs] : FindEpisodeNeeds()) {
        for (const std::string& scene : needs.scenes) _places.insert(_homes.at(Concat(SCENES, scene)));
        for (const std::string& asset : needs.assets) {
            const std::string file = Concat(RESOURCES, asset);
            _packages[episode][file] = _files[file];
        }
    }
}

void ContentPacker::FindDependencies() {
    for (const auto& [package, entries] : _packages) {
        const auto files = std::views::keys(entries);
        Names& dependencies = _dependencies[package];
        // Every file counts here, whatever its home, so the list is complete in itself: if a file
        // in A needs one in B, and that needs one in C, A lists both B and C.
        for (const std::string& file : NeededBy({files.begin(), files.end()}, [](const auto&) { return true; }))
            dependencies.insert(_homes.at(file));
        // A package's files may need each other, which would make it depend on itself.
        dependencies.erase(package);
    }
    _dependencies[FIRST].insert(SHARED);  // for all that code asks for
}

// Those that count, and what they need in turn.
ContentPacker::Names ContentPacker::NeededBy(const Names& files,
                                             const std::function<bool(const std::string&)>& counts) const {
    Names needed;
    std::vector<std::string> unread(files.begin(), files.end());
    while (!unread.empty()) {
        const auto found = _mentioned.find(unread.back());
        unread.pop_back();
        if (found == _mentioned.end()) continue;
        // A file is queued only when it is new to needed, so files that mention each other do not
        // keep the loop going. The files passed in are not part of the result unless something
        // mentions them.
        for (const std::string& asset : found->second)
            for (const std::string& file : _filesOfAsset.at(asset))
                if (counts(file) && needed.insert(file).second) unread.push_back(file);
    }
    return needed;
}

// Each package must have an entry in _dependencies, or at throws. An empty set gives a manifest
// with no entries, which Write uses for the package that holds the full manifest.
std::string ContentPacker::ManifestOf(const Names& packages) const {
    std::vector<std::string> lines;
    for (const std::string& package : packages) {
        std::vector<std::string> dependencies;
        for (const std::string& dependency : _dependencies.at(package)) dependencies.push_back(Json::Quote(dependency));
        lines.push_back(Concat(Json::Quote(package), ": [", Join(dependencies, ", "), ']'));
    }
    return Concat("{\"dependencies\": {\n", Join(lines, ",\n"), "\n}}\n");
}

FileResult ContentPacker::Write(const Files::Path& folder) const {
    // Checked before anything is deleted, so after a failed read the packages of an earlier run
    // stay in place.
    if (!_unreadable.empty()) return {"cannot read " + _unreadable};
    const Files::Path packagesFolder = folder / "streaming" / C::CONTENT_PACKAGES_DIR;
    FileResult result = Files::Delete(packagesFolder);
    const auto write = [&](const std::string& name, std::string_view bytes) {
        // The first failure is kept: every later write is skipped, and its error is what the
        // caller gets.
        if (result) result = Files::Write(packagesFolder / name, bytes);
    };

    Names names;
    for (const auto& [package, files] : _packages) {
        if (result) result = Archive::Write(packagesFolder / package, files);
        write(package + MANIFEST_ENDING, ManifestOf({package}));
        names.insert(package);
    }
    const std::string manifestPackage = C::CONTENT_PACKAGES_DIR;
    // The manifest of all packages goes into an archive named like the folder itself, besides the
    // small manifest written next to each package.
    if (result) result = Archive::Write(packagesFolder / manifestPackage, {{MANIFEST_FILE, ManifestOf(names)}});
    write(manifestPackage + MANIFEST_ENDING, ManifestOf({}));
    write("content.txt", Join({_places.begin(), _places.end()}, "\n"));

    for (const auto& [file, bytes] : _plainFiles)
        if (result) result = Files::Write(folder / file, bytes);
    return result;
}

int ContentPacker::RunAndPrint(const Files::Path& folder) {
    if (C::IF_LOAD_ASSETS_FROM_BUNDLES) {
        std::cout << "Only loose files can be packed, and this game plays content packages.\n";
        return EXIT_FAILURE;
    }
    const FileResult result = ContentPacker().Write(folder);
    std::cout << (result ? Concat("The packages are in ", folder.string()) : result.error) << '\n';
    return result ? EXIT_SUCCESS : EXIT_FAILURE;
}
