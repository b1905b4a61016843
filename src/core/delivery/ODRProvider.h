#pragma once

#include "core/delivery/ODR.h"

// What a platform has to add for `ODR`: a key of the store, and the download itself.
class ODRProvider {
public:
    virtual ~ODRProvider() = default;

    virtual std::string DownloadedOdrPathsKey() const = 0;

    // Hands the paths of the delivered packages to those setters that are given, and adds them to
    // `downloadedAssetPaths`.
    virtual Routine DownloadODRForEpisode(std::string episodeId, ODR::PathSetter setEpisodePath,
                                          ODR::PathsSetter setScenePaths, ODR::DownloadVisualization visualization) = 0;

    // These download the episode when a package is not on the device yet. The scenes' requests come in their order.
    virtual Routine GetAbcrForEpisode(std::string episodeId, ODR::RequestSetter set);
    virtual Routine GetAbcrForScenes(std::vector<std::string> sceneNames, std::string episodeId,
                                     ODR::RequestsSetter set);

    bool HasPackage(const std::string& name) const;
    void AddDownloadedAssetPath(std::string path);                 // saves nothing
    ODR::SavedAssetPaths LoadAndRemoveObsoleteAssetPaths() const;  // without those whose files are gone
    static void HideDownloadVisualization(ODR::DownloadVisualization visualization);

    ODR::SavedAssetPaths downloadedAssetPaths;
};
