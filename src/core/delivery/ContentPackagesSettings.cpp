/*
 * Describes the settings that tie episodes and scenes to their content packages, and looks them up
 * by episode id. Both lookups search the lists from front to back.
 */
#include "core/delivery/ContentPackagesSettings.h"

#include "engine/data/Class.h"

void ContentPackagesSettings::EpisodeBundle::Describe(Class<EpisodeBundle>& table) {
    table.Field<&EpisodeBundle::episodeId>();
    table.Field<&EpisodeBundle::odrTag>();
    table.Field<&EpisodeBundle::contentPackageName>();
    table.Field<&EpisodeBundle::assetNames>();
}

void ContentPackagesSettings::SceneBundle::Describe(Class<SceneBundle>& table) {
    table.Field<&SceneBundle::sceneNameWithExtension>();
    table.Field<&SceneBundle::odrTag>();
    table.Field<&SceneBundle::contentPackageName>();
    table.Field<&SceneBundle::episodes>();
}

void ContentPackagesSettings::Describe(Class<ContentPackagesSettings>& table) {
    table.Field<&ContentPackagesSettings::episodeBundles>();
    table.Field<&ContentPackagesSettings::sceneBundles>();
}

// The pointer leads into the settings' own list and holds only while that list is unchanged. An
// unknown id gives null; of duplicates, the first wins.
auto ContentPackagesSettings::GetEpisodeBundle(std::string_view episodeId) const -> const EpisodeBundle* {
    const auto found = std::ranges::find(episodeBundles, episodeId, &EpisodeBundle::episodeId);
    return found != episodeBundles.end() ? &*found : nullptr;
}

// Returns copies, in the order of the settings; a scene shared by several episodes is found for
// each of them.
auto ContentPackagesSettings::GetSceneBundlesForEpisode(std::string_view episodeId) const -> std::vector<SceneBundle> {
    std::vector<SceneBundle> bundles;
    for (const SceneBundle& bundle : sceneBundles)
        if (std::ranges::count(bundle.episodes, episodeId) > 0) bundles.push_back(bundle);
    return bundles;
}
