/*
 * Forwards each request to the provider and waits for it to end, so that callers can await the
 * same routines whether or not there is a provider. The member may be reset during the wait, as
 * OnFirstFrame does, which is why each routine works on its own copy.
 */
#include "core/delivery/ODR.h"

#include "core/delivery/ODRProvider.h"
#include "engine/data/Class.h"

template class Registered<ODR>;

// Each of these holds the provider for as long as its routine runs.

Routine ODR::DownloadODRForEpisode(std::string episodeId, PathSetter setEpisodePath, PathsSetter setScenePaths,
                                   DownloadVisualization visualization) {
    const auto held = provider;
    if (held) co_await held->DownloadODRForEpisode(episodeId, setEpisodePath, setScenePaths, visualization);
}

Routine ODR::GetAbcrForEpisode(std::string episodeId, RequestSetter set) {
    const auto held = provider;
    if (held) co_await held->GetAbcrForEpisode(episodeId, set);
}

Routine ODR::GetAbcrForScenes(std::vector<std::string> sceneNames, std::string episodeId, RequestsSetter set) {
    const auto held = provider;
    if (held) co_await held->GetAbcrForScenes(sceneNames, episodeId, set);
}
