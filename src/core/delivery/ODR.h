#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class ODRProvider;
struct ContentPackageRequest;

// On-demand resources: the packages of an episode, which a platform delivers after the game was installed. Without a
// provider, as on the desktop, every request ends at once and calls no setter.
class ODR : public Component {
public:
    using Paths = std::vector<std::string>;
    using PackageRequest = std::shared_ptr<ContentPackageRequest>;
    using PathSetter = std::function<void(std::string)>;
    using PathsSetter = std::function<void(Paths)>;
    using RequestSetter = std::function<void(PackageRequest)>;
    using RequestsSetter = std::function<void(std::vector<PackageRequest>)>;

    enum class DownloadVisualization { None, DownloadPopup, LoadingDim };

    struct SavedAssetPaths {
        Paths paths;
    };

    bool OdrActive() const { return provider != nullptr; }

    // Any setter may be none.
    Routine DownloadODRForEpisode(std::string episodeId, PathSetter setEpisodePath, PathsSetter setScenePaths,
                                  DownloadVisualization visualization);
    Routine GetAbcrForEpisode(std::string episodeId, RequestSetter set);
    Routine GetAbcrForScenes(std::vector<std::string> sceneNames, std::string episodeId, RequestsSetter set);

    std::shared_ptr<ODRProvider> provider;

protected:
    void OnFirstFrame() override { provider = nullptr; }
};
