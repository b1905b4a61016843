#include "core/delivery/ContentPackagesSettings.h"

#include "engine/data/Class.h"

void ContentPackagesSettings::EpisodeBundle::Describe(Class<EpisodeBundle>& table) {
    table.Field("episodeId", &EpisodeBundle::episodeId);
    table.Field("odrTag", &EpisodeBundle::odrTag);
    table.Field("contentPackageName", &EpisodeBundle::contentPackageName);
    table.Field("assetNames", &EpisodeBundle::assetNames);
}

void ContentPackagesSettings::SceneBundle::Describe(Class<SceneBundle>& table) {
    table.Field("sceneNameWithExtension", &SceneBundle::sceneNameWithExtension);
    table.Field("odrTag", &SceneBundle::odrTag);
    table.Field("contentPackageName", &SceneBundle::contentPackageName);
    table.Field("episodes", &SceneBundle::episodes);
}

void ContentPackagesSettings::Describe(Class<ContentPackagesSettings>& table) {
    table.Field("episodeBundles", &ContentPackagesSettings::episodeBundles);
    table.Field("sceneBundles", &ContentPackagesSettings::sceneBundles);
}

auto ContentPackagesSettings::GetEpisodeBundle(std::string_view episodeId) const -> const EpisodeBundle* {
    const auto found = std::ranges::find(episodeBundles, episodeId, &EpisodeBundle::episodeId);
    return found != episodeBundles.end() ? &*found : nullptr;
}

auto ContentPackagesSettings::GetSceneBundlesForEpisode(std::string_view episodeId) const -> std::vector<SceneBundle> {
    std::vector<SceneBundle> bundles;
    for (const SceneBundle& bundle : sceneBundles)
        if (std::ranges::count(bundle.episodes, episodeId) > 0) bundles.push_back(bundle);
    return bundles;
}
