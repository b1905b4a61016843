#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Archive;

// For each package, all that have to be opened with it.
struct ContentPackageManifest {
    std::map<std::string, std::vector<std::string>> dependencies;

    static void Describe(Class<ContentPackageManifest>& table);
};

// An archive of assets that can be delivered apart from the game. While it is held, they are found among the resources,
// by the same paths. What was loaded from it goes when nothing uses it any more.
struct ContentPackage {
    std::string name;
    std::shared_ptr<const Archive> archive;
    std::vector<std::shared_ptr<const Archive>> dependencies;
};

// Opens the package at a path, at once; `asset` is none when that fails. What is wrong with a file that is there is
// logged.
struct ContentPackageRequest : AssetRequest<ContentPackage> {
    explicit ContentPackageRequest(std::filesystem::path path);

    const std::filesystem::path path;
};
