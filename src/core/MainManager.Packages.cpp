/*
 * Opens the content packages that assets are loaded from and lets go of them again. While bundles
 * are switched off, requests made by name are null and the methods pass over them, leaving the
 * resources to serve. Opened packages are kept in the holder that the caller names, mostly a field
 * of MainManager, and are dropped by clearing it. Episodes delivered on demand come through ODR,
 * other packages by name through DownloadManager.
 */
#include "core/MainManager.h"

#include "core/C.Constants.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/ContentPackage.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "core/delivery/DownloadManager.h"
#include "core/delivery/ODR.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"
#include "engine/resources/Archive.h"

namespace {

using PackageRequests = std::vector<ODR::PackageRequest>;

// None while content comes from the resources.
ODR::PackageRequest RequestPackage(std::string_view name) {
    return C::IF_LOAD_ASSETS_FROM_BUNDLES ? DownloadManager::GetBundleRequestByName(name) : nullptr;
}

ODR::PackageRequest RequestScenePackage(std::string_view scene) {
    // The whole name is put in lower case, so a scene called "Harbour" asks for the prefix
    // followed by "harbour".
    return RequestPackage(ToLower(Concat(C::CONTENT_PACKAGE_SCENE_PREFIX, scene)));
}

// Waits for the requests one by one and adds the packages in that order. Null requests are skipped
// and a failed one is logged, so one missing package doesn't keep the rest from opening. The
// holder must outlive the waits.
Routine Hold(PackageRequests requests, MainManager::Packages* holder) {
    for (const ODR::PackageRequest& request : requests) {
        if (!request) continue;
        co_await request;
        if (request->asset) {
            holder->push_back(request->asset);
        } else {
            DebugManager::LogError(Concat("Could not open the content package ", Quoted(request->path.string())));
        }
    }
}

// The package of the level's episode, when the platform delivers it on demand. The profile's may still be another one.
const ContentPackagesSettings::EpisodeBundle* OnDemandEpisode(const ContentPackagesSettings* settings,
                                                              std::string_view level) {
    // Without settings or active on-demand delivery the result is null, and OpenLevelPackages then
    // asks for the scenes' packages by name.
    const bool isOnDemand = settings && M::ODR()->OdrActive();
    return isOnDemand ? settings->GetEpisodeBundle(PlayerProfile::GetEpisodeIdFromLevelName(level)) : nullptr;
}

void Release(MainManager::Package& package) {
    package = nullptr;
    // Only works after the line above, since a package that is still held here counts as used.
    Resources::ReleaseUnused();
}

}  // namespace

Routine MainManager::OpenPackage(std::string name, Package* holder) {
    const auto request = RequestPackage(name);
    // The holder is written after this wait, so it keeps its former package until the new one is
    // ready. Unlike Hold, this replaces the content and sets null when there is no package.
    if (request) co_await request;
    *holder = request ? request->asset : nullptr;
}

Routine MainManager::OpenScenePackage(std::string scene, Packages* holder) {
    return Hold({RequestScenePackage(scene)}, holder);
}

// Actors, themes and layouts lie in the default package; those in that of their episode win. Each scene has its own.
Routine MainManager::OpenLevelPackages(Names scenes) {
    PackageRequests templates{RequestPackage(ContentPackagesSettings::DefaultAssetsAbName)};
    // Null means that content comes from the resources, so the scenes need no package either.
    if (!templates.front()) co_return;

    PackageRequests ofScenes;
    if (const auto* episode = OnDemandEpisode(contentPackagesSettings.get(), _levelID)) {
        auto sceneDelivery = M::ODR()->GetAbcrForScenes(scenes, episode->episodeId, [&](auto all) { ofScenes = all; });
        // The callbacks fill locals of this coroutine, so each delivery must be finished before
        // its requests are passed to Hold.
        co_await sceneDelivery;
        auto delivery = M::ODR()->GetAbcrForEpisode(episode->episodeId, [&](auto one) { templates.push_back(one); });
        co_await delivery;
    } else {
        std::ranges::transform(scenes, std::back_inserter(ofScenes), RequestScenePackage);
    }
    co_await Hold(ofScenes, &_scenesContentPackages);
    co_await Hold(templates, &_actorsContentPackages);
    // All three lists hold the same packages, so they have to be cleared together before any of
    // these can be released.
    _levelsContentPackages = _themesContentPackages = _actorsContentPackages;
}

// Returns resource paths without folder prefix and ending, for all files of that name whatever
// their case. An empty assetName is filled in from the package's own name, and the caller sees the
// change. Package "ab_lamp" with prefix "ab_" gives "lamp", which matches
// "resources/props/Lamp.prefab" and yields "props/Lamp".
MainManager::Names MainManager::FindInBundle(const Package& bundle, std::string& assetName,
                                             std::string_view bundlePrefix) {
    if (!bundle) return {};
    const std::string_view ownName = bundle->name;
    if (assetName.empty()) assetName = ownName.substr(ownName.starts_with(bundlePrefix) ? bundlePrefix.size() : 0);

    constexpr std::string_view RESOURCES = "resources/";
    Names paths;
    for (const std::string& file : bundle->archive->List(RESOURCES)) {
        // For a file without a dot, ending is npos, and both substr calls then simply run to the
        // end of the text.
        const size_t name = file.rfind('/') + 1, ending = file.find('.', name);
        if (EqualsIgnoringCase(file.substr(name, ending - name), assetName))
            paths.push_back(file.substr(RESOURCES.size(), ending - RESOURCES.size()));
    }
    return paths;
}

void MainManager::UnloadLevelPackages() {
    // The scene list also holds the packages of menus, opened by LoadSceneWithoutBar. Nothing is
    // released here, because TearDownContent calls ReleaseUnused itself afterwards.
    for (Packages* held :
         {&_actorsContentPackages, &_levelsContentPackages, &_themesContentPackages, &_scenesContentPackages})
        held->clear();
}

// Drops only the package that was replaced. The one in use sits in its own field and isn't
// touched, and the same goes for fonts.
void MainManager::UnloadLanguageContentPackage() { Release(_previousLanguageContentPackage); }
void MainManager::UnloadFontContentPackage() { Release(_previousFontContentPackage); }
void MainManager::UnloadLevelMiniaturesContentPackage() { Release(_miniaturesContentPackage); }
