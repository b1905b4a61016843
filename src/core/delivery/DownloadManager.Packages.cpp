/*
 * Finds content packages by name, in the download folder first and then among the game's own
 * files, and joins them with what they depend on. Dependencies are looked up in the shared
 * contentPackageManifest, which itself comes from a package, so that one has to be opened first.
 * OpenFirstPackage does this before there is a scene, and RequestContentPackageManifest does it
 * again after an installation. A request whose asset is null stands for a package that does not
 * open.
 */
#include "core/delivery/DownloadManager.h"

#include "core/C.Constants.h"
#include "core/MainManager.h"
#include "core/delivery/PackageStore.h"
#include "data/OrderedMap.h"
#include "engine/app/Options.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"

namespace {

constexpr auto MANIFEST_ASSET = "ContentPackageManifest";

std::string PackageName(std::string_view prefix, std::string_view assetName) {
    // The manifest is searched by names in lower case: prefix "p_" and asset "Map" give "p_map".
    return ToLower(Concat(prefix, assetName));
}

// The downloaded copy, else the game's own.
DownloadManager::PackageRequest RequestAlone(std::string_view name) {
    // Builds that force the streaming assets do not look at the downloads at all.
    if (!C::IF_FORCE_STREAMING_ASSETS && Files::Exists(DownloadManager::DownloadFolder() / name)) {
        const auto downloaded = DownloadManager::GetBundleRequestFromPath(Files::DataFolder(), name);
        // A downloaded package that does not open is passed over, and the game's own is tried
        // instead.
        if (downloaded->asset) return downloaded;
    }
    return std::make_shared<ContentPackageRequest>(Files::Streaming(Concat(C::CONTENT_PACKAGES_DIR, '/', name)));
}

Asset<ContentPackageManifest> ManifestIn(const Asset<ContentPackage>& package) {
    return MainManager::GetAssetFromBundle<ContentPackageManifest>(package, MANIFEST_ASSET).second;
}

bool RefuseToStartWithout(const DownloadManager::PackageRequest& request) {
    Log::Error("the game cannot start without the content package ", request->path.string());
    return false;
}

}  // namespace

DownloadManager::Path DownloadManager::DownloadFolder() { return PackageStore::Folder(); }

bool DownloadManager::OpenFirstPackage() {
    // An installation that was cut short is finished before any package is opened, since the lines
    // below may already take packages from the download folder. If this fails, the start goes on
    // with what is there.
    const FileResult installed = PackageStore::FinishInstalling(FULL_COLLECTION);
    if (!installed) Log::Warning(installed.error);
    // No manifest is loaded yet, so this package is opened without dependencies. All later
    // requests need the manifest for theirs.
    const PackageRequest manifest = GetBundleRequestByName(C::CONTENT_PACKAGES_DIR);
    contentPackageManifest = ManifestIn(manifest->asset);
    if (!contentPackageManifest) return RefuseToStartWithout(manifest);

    std::vector<Asset<ContentPackage>> packages;
    const auto open = [&](const std::vector<PackageRequest>& requests) {
        for (const PackageRequest& request : requests) {
            if (!request->asset) return RefuseToStartWithout(request);
            packages.push_back(request->asset);
        }
        return true;
    };
    // Without the option both names are the same. Their dependencies are still requested once, the
    // scene's package twice.
    const Names scenes{std::string(Scenes::FIRST), Options::Get("scene", Scenes::FIRST)};
    // Dependencies are opened first, and when one of them is missing the scenes are not tried.
    if (!open(GetContentPackageDependencies(scenes, C::CONTENT_PACKAGE_SCENE_PREFIX)) ||
        !open(GetBundleRequests(scenes, C::CONTENT_PACKAGE_SCENE_PREFIX)))
        return false;
    // Handed over only when everything has opened; after a failure the packages opened so far are
    // dropped with the local list.
    _firstPackages = std::move(packages);
    return true;
}

void DownloadManager::ForgetFirstPackage() {
    _firstPackages.clear();
    // From here on GetContentPackageDependencies returns an empty list until a manifest is loaded
    // again.
    contentPackageManifest = nullptr;
}

DownloadManager::PackageRequest DownloadManager::GetBundleRequestByName(std::string_view bundleName) {
    const PackageRequest request = RequestAlone(bundleName);
    // A package that does not open has nothing to attach dependencies to.
    if (!request->asset) return request;
    for (const PackageRequest& dependency : GetContentPackageDependencies({std::string(bundleName)}, "")) {
        if (dependency->asset) {
            // The package gets the archives of the others, which ties them to it.
            request->asset->dependencies.push_back(dependency->asset->archive);
        } else {
            // A missing dependency is only logged, and the package is still returned.
            // OpenFirstPackage is stricter and refuses to start.
            Log::Error("the content package ", Quoted(bundleName), " needs ", dependency->path.string(),
                       ", which does not open");
        }
    }
    return request;
}

DownloadManager::PackageRequest DownloadManager::GetBundleRequestFromPath(const Path& root,
                                                                          std::string_view bundleName) {
    return std::make_shared<ContentPackageRequest>(root / C::CONTENT_PACKAGES_DIR / bundleName);
}

std::vector<DownloadManager::PackageRequest> DownloadManager::GetBundleRequests(const Names& assetNames,
                                                                                std::string_view bundlePrefix) {
    std::vector<PackageRequest> requests;
    for (const std::string& name : assetNames)
        requests.push_back(GetBundleRequestByName(PackageName(bundlePrefix, name)));
    return requests;
}

// Each once. The manifest may have been downloaded, too.
std::vector<DownloadManager::PackageRequest> DownloadManager::GetContentPackageDependencies(
    const Names& assetNames, std::string_view bundlePrefix) {
    if (!contentPackageManifest) return {};
    OrderedSet<std::string> dependencies;
    for (const std::string& name : assetNames) {
        const std::string package = PackageName(bundlePrefix, name);
        const auto found = contentPackageManifest->dependencies.find(package);
        // A package that the manifest does not know counts as one without dependencies.
        if (found == contentPackageManifest->dependencies.end()) continue;
        for (const std::string& dependency : found->second) {
            // A package must not wait for itself, and a name from a downloaded manifest must not
            // lead out of the content folder.
            if (dependency != package && Content::StaysInside(dependency)) {
                dependencies.Add(dependency);
            } else {
                Log::Error("the content package ", Quoted(package), " cannot depend on ", Quoted(dependency));
            }
        }
    }
    std::vector<PackageRequest> requests;
    // Requested alone, without their own dependencies, so two packages that name each other cannot
    // send this into an endless recursion.
    for (const std::string& name : dependencies.Keys()) requests.push_back(RequestAlone(name));
    return requests;
}

Routine DownloadManager::RequestContentPackage(std::string bundleName, PackageSetter set) {
    const PackageRequest request = GetBundleRequestByName(bundleName);
    co_await request;
    // The setter also runs with a null asset, so it has to check for that.
    if (set) set(request->asset);
}

Routine DownloadManager::RequestContentPackageManifest() {
    return RequestContentPackage(C::CONTENT_PACKAGES_DIR, [](Asset<ContentPackage> package) {
        // When the package does not open, the manifest loaded before stays in use.
        if (package) contentPackageManifest = ManifestIn(package);
    });
}
