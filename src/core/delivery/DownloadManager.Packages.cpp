#include "core/delivery/DownloadManager.h"

#include "core/C.Constants.h"
#include "core/delivery/PackageStore.h"
#include "data/OrderedMap.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"

namespace {

std::string PackageName(std::string_view prefix, std::string_view assetName) {
    return ToLower(Concat(prefix, assetName));
}

}  // namespace

DownloadManager::Path DownloadManager::DownloadFolder() { return PackageStore::Folder(); }

DownloadManager::PackageRequest DownloadManager::GetBundleRequestByName(std::string_view bundleName) {
    const bool isDownloaded = !C::IF_FORCE_STREAMING_ASSETS && Files::Exists(DownloadFolder() / bundleName);
    return GetBundleRequestFromPath(isDownloaded ? Files::DataFolder() : Files::Streaming(), bundleName);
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

// Each once, and always the game's own copy.
std::vector<DownloadManager::PackageRequest> DownloadManager::GetContentPackageDependencies(
    const Names& assetNames, std::string_view bundlePrefix) const {
    if (!contentPackageManifest) return {};
    OrderedSet<std::string> dependencies;
    for (const std::string& name : assetNames) {
        const auto found = contentPackageManifest->find(PackageName(bundlePrefix, name));
        if (found == contentPackageManifest->end()) continue;
        for (const std::string& dependency : found->second) dependencies.Add(dependency);
    }
    std::vector<PackageRequest> requests;
    for (const std::string& name : dependencies.Keys())
        requests.push_back(GetBundleRequestFromPath(Files::Streaming(), name));
    return requests;
}

Routine DownloadManager::RequestContentPackage(std::string bundleName, PackageSetter set) {
    const PackageRequest request = GetBundleRequestByName(bundleName);
    co_await request;
    if (set) set(request->asset);
}

Routine DownloadManager::RequestContentPackageManifest() {
    return RequestContentPackage(C::CONTENT_PACKAGES_DIR, [this](Asset<ContentPackage> package) {
        if (package) contentPackageManifest = package->manifest;
    });
}
