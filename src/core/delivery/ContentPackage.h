#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "core/C.Constants.h"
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
    static inline bool areUsed = C::IF_LOAD_ASSETS_FROM_BUNDLES;           // the program's start may choose otherwise
    static inline bool areOnlyTheGamesOwn = C::IF_FORCE_STREAMING_ASSETS;  // downloaded ones are passed over

    std::string name;
    std::shared_ptr<const Archive> archive;
    std::vector<std::shared_ptr<const Archive>> dependencies;
};

std::vector<std::string> FindInBundle(const Asset<ContentPackage>& bundle, std::string& assetName,
                                      std::string_view bundlePrefix);

// An asset of a package by its name, in any folder and whatever the case of its letters; none when there is none of
// that kind. Without a name the package's own is taken, less the prefix. Answers the name too.
template <class T>
std::pair<std::string, Asset<T>> GetAssetFromBundle(const Asset<ContentPackage>& bundle, std::string assetName,
                                                    std::string_view bundlePrefix = {}) {
    Asset<T> asset;
    for (const std::string& path : FindInBundle(bundle, assetName, bundlePrefix))
        if (!asset) asset = Resources::Load<T>(path);
    return {assetName, asset};
}

// Opens the package at a path, at once; `asset` is none when that fails. What is wrong with a file that is there is
// logged.
struct ContentPackageRequest : AssetRequest<ContentPackage> {
    explicit ContentPackageRequest(std::filesystem::path path);

    const std::filesystem::path path;
};
