#pragma once

#include <map>
#include <set>
#include <string>

// What each episode needs, by the worksheets: which assets, and which scenes.
struct EpisodeNeeds {
    std::set<std::string> assets;  // files within the resources, with folder and ending
    std::set<std::string> scenes;
};

std::map<std::string, EpisodeNeeds> FindEpisodeNeeds();

// `Settings/ContentPackagesSettings` for them.
std::string PackageSettingsFor(const std::map<std::string, EpisodeNeeds>& episodes);
