#pragma once

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Sprite;

// The panel about the game that came before this one.
struct PreviouslyGameData {
    std::string androidGameStoreID, iosGameStoreID;
    std::string displayDescription;  // a text id
    Asset<Sprite> icon;

    static void Describe(Class<PreviouslyGameData>& table);
};
