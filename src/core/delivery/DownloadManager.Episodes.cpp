/*
 * Makes sure that an episode's packages are there before an action runs. An episode with a bundle
 * in the settings comes through the platform's on-demand packages, when these are active, and all
 * others through the full collection. Success is judged by asking HasEpisode again after the
 * download, not by a result of the download itself.
 */
#include "core/delivery/DownloadManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/delivery/ContentPackagesSettings.h"
#include "core/delivery/ODRProvider.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

bool IsOnDemand(std::string_view episodeId) {
    const auto settings = M::MM()->contentPackagesSettings;
    return M::ODR()->OdrActive() && settings && settings->GetEpisodeBundle(episodeId);
}

}  // namespace

bool DownloadManager::HasEpisode(const std::string& episodeId) const {
    if (!IsOnDemand(episodeId)) return HasAssetsForLevel("");
    const ODRProvider& platform = *M::ODR()->provider;
    const auto scenes = M::MM()->contentPackagesSettings->GetSceneBundlesForEpisode(episodeId);
    const auto isThere = [&](const auto& scene) { return platform.HasPackage(scene.contentPackageName); };
    // An episode without scenes of its own needs just the package under its id, as all_of holds
    // for an empty list.
    return platform.HasPackage(episodeId) && std::ranges::all_of(scenes, isThere);
}

void DownloadManager::BringEpisode(std::string episodeId, Action onThere) {
    if (HasEpisode(episodeId)) return onThere();
    if (NoConnectionDetected()) return ShowOfflinePopup({}, true);
    const Action fetch = [=, self = Ref<DownloadManager>(this)] {
        self->StartRoutine(self->FetchEpisode(episodeId, onThere));
    };
    // The player has agreed to the running download already, so there is no second question.
    if (_isDownloading) return fetch();
    M::UI()->confirmationPopup->Open(fetch, {}, "ui_download_content", "ui_additional_content", "ui_ok", "ui_no");
}

Routine DownloadManager::FetchEpisode(std::string episodeId, Action onThere) {
    if (IsOnDemand(episodeId)) {
        auto download = M::ODR()->DownloadODRForEpisode(episodeId, {}, {}, ODR::DownloadVisualization::DownloadPopup);
        co_await download;
    } else {
        // Does nothing when a download is under way; the loop below then waits for that one.
        DownloadAssetCollection(FULL_COLLECTION);
        // The download may have ended at once, and then nothing would close the popup.
        if (_isDownloading) OpenProgressPopup(DownloadType::Full, false);
        while (_isDownloading) co_await NextFrame();
    }
    if (HasEpisode(episodeId)) {
        onThere();
    } else if (NoConnectionDetected()) {
        ShowOfflinePopup({}, true);
    }
}
