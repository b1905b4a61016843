/*
 * Ties episodes and scenes to the content packages that hold them, each bundle with a tag and a
 * package name.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/ClassInfo.h"

// Which content package holds the things of which episode.
class ContentPackagesSettings {
public:
    static constexpr auto DefaultAssetsAbName = "ab_default_assets";

    struct EpisodeBundle {
        std::string episodeId, odrTag, contentPackageName;
        std::vector<std::string> assetNames;  // files, with folder and ending

        static void Describe(Class<EpisodeBundle>& table);
    };
    struct SceneBundle {
        std::string sceneNameWithExtension, odrTag, contentPackageName;
        // One scene can serve several episodes, so its package may be asked for by more than one
        // of them.
        std::vector<std::string> episodes;

        static void Describe(Class<SceneBundle>& table);
    };

    const EpisodeBundle* GetEpisodeBundle(std::string_view episodeId) const;
    // The bundles come back as copies, so the caller may keep them.
    std::vector<SceneBundle> GetSceneBundlesForEpisode(std::string_view episodeId) const;

    std::vector<EpisodeBundle> episodeBundles;
    std::vector<SceneBundle> sceneBundles;

    static void Describe(Class<ContentPackagesSettings>& table);
};
