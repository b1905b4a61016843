/*
 * Turns the names of packages into requests for them, by looking for a file of that name among the
 * downloaded paths. On a miss it awaits the platform's DownloadODRForEpisode and takes the path
 * from the setter it passes. The list of paths ties this together: downloads add to it and the
 * lookups read it. Its saved form is read apart from that, and loading returns a list without
 * changing the member.
 */
#include "core/delivery/ODRProvider.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/ContentPackage.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "ui/UIManager.h"
#include "ui/components/LoadingDim.h"
#include "ui/popups/DownloadManagerPopup.h"

namespace {

using Visualization = ODR::DownloadVisualization;

// The first whose file has that name, whatever its ending; else empty.
std::string PathNamed(const ODR::Paths& paths, const std::string& name) {
    // A stem lacks the folder and the last ending only: "a/scene_x.bundle" matches "scene_x", but
    // "x.tar.gz" matches "x.tar" and not "x".
    const auto found = std::ranges::find_if(paths, [&](const auto& path) { return Files::Path(path).stem() == name; });
    return found == paths.end() ? "" : *found;
}

// Works on a copy, since quoting changes the paths. The paths a and b give {"paths":["a","b"]},
// the form that LoadAndRemoveObsoleteAssetPaths reads back.
std::string ToJson(ODR::Paths paths) {
    for (std::string& path : paths) path = Json::Quote(path);
    return Concat(R"({"paths":[)", Join(paths, ","), "]}");
}

}  // namespace

Routine ODRProvider::GetAbcrForEpisode(std::string episodeId, ODR::RequestSetter set) {
    std::string path = PathNamed(downloadedAssetPaths.paths, episodeId);
    if (path.empty()) {
        DebugManager::Log(Concat("ODR for episode ", episodeId,
                                 " was not found, trying to dowload now, during GetAbcrForEpisode. This shouldn't "
                                 "happen, it should have been downloaded earlier."));
        // Writes to a local of this routine, which stays valid because the download is awaited
        // before the routine goes on.
        const auto take = [&](std::string delivered) { path = std::move(delivered); };
        auto download = DownloadODRForEpisode(episodeId, take, nullptr, Visualization::DownloadPopup);
        co_await download;
    }
    // A download that delivers nothing leaves the path empty. The setter is called even then, with
    // a request for an empty path, so the caller is not left without an answer.
    if (set) set(std::make_shared<ContentPackageRequest>(path));
}

Routine ODRProvider::GetAbcrForScenes(std::vector<std::string> sceneNames, std::string episodeId,
                                      ODR::RequestsSetter set) {
    std::vector<ODR::PackageRequest> requests;
    for (const std::string& scene : sceneNames) {
        const std::string fileName = C::CONTENT_PACKAGE_SCENE_PREFIX + scene;
        // Looked up afresh for each scene: when the download for one scene has added the whole
        // episode to the list, the next scenes are found here and start none.
        std::string path = PathNamed(downloadedAssetPaths.paths, fileName);
        if (path.empty()) {
            DebugManager::Log(
                Concat("ODR for scene ", scene,
                       " was not found, trying to dowload now, during GetAbcrForScenes.This shouldn't "
                       "happen, it should have been downloaded earlier. Was searching for downloaded file: ",
                       fileName));
            const auto take = [&](const ODR::Paths& delivered) { path = PathNamed(delivered, fileName); };
            auto download = DownloadODRForEpisode(episodeId, nullptr, take, Visualization::DownloadPopup);
            co_await download;
        }
        // Added even for an empty path, so that request i belongs to scene name i.
        requests.push_back(std::make_shared<ContentPackageRequest>(path));
    }
    if (set) set(std::move(requests));
}

bool ODRProvider::HasPackage(const std::string& name) const {
    return !PathNamed(downloadedAssetPaths.paths, name).empty();
}

void ODRProvider::AddDownloadedAssetPath(std::string path) {
    ODR::Paths& paths = downloadedAssetPaths.paths;
    if (std::ranges::count(paths, path) == 0) paths.push_back(std::move(path));
}

ODR::SavedAssetPaths ODRProvider::LoadAndRemoveObsoleteAssetPaths() const {
    const auto stored = C::DeserializeJson(Store::GetText(DownloadedOdrPathsKey()));
    if (!stored) return {};
    ODR::Paths paths = C::GetListWhithValuesOf<std::string>(*stored, "paths");
    const size_t removed = std::erase_if(paths, [](const std::string& path) { return !Files::Exists(path); });
    // The store is written only when a path was dropped, so an ordinary load changes nothing
    // there.
    if (removed > 0) Store::SetText(DownloadedOdrPathsKey(), ToJson(paths));
    return {paths};
}

void ODRProvider::HideDownloadVisualization(Visualization visualization) {
    if (visualization == Visualization::LoadingDim) M::UI()->loadingDim->SetActive(false);
    if (visualization == Visualization::DownloadPopup) M::UI()->downloadPopup->Close();
}
