#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"

// The music of a content or a level. It is known by its object's name.
class Theme : public Component {
public:
    std::vector<Asset<SoundClip>> musicList;

    static void Describe(Class<Theme>& table);
};
