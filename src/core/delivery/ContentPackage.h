#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/resources/Resources.h"

// For each package, all that have to be opened with it.
using ContentPackageManifest = std::map<std::string, std::vector<std::string>>;

// A file of assets that can be delivered apart from the game.
struct ContentPackage {
    std::string name;
    Asset<ContentPackageManifest> manifest;  // only in the package that is named like its folder
};

// Opens the package at a path. The game has no file format for packages, so every request ends with none.
struct ContentPackageRequest : AssetRequest<ContentPackage> {
    explicit ContentPackageRequest(std::filesystem::path path) : path(std::move(path)) {}

    const std::filesystem::path path;
};
