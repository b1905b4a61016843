#pragma once

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Sprite;

// An episode, as the chapters screen shows it.
struct EpisodeData {
    std::string id;           // "episode_2": the number orders them
    std::string displayName;  // a text id
    Asset<Sprite> icon;
    bool comingSoon = false;

    static void Describe(Class<EpisodeData>& table);
};
