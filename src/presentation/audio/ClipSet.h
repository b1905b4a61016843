#pragma once

#include <map>

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"

// Sounds that animations ask for by name.
class ClipSet : public Component {
public:
    void Init();
    Asset<SoundClip> GetAudio(std::string_view animation, std::string_view actor = {}) const;  // "Mara_walk", or "walk"

    std::vector<Asset<SoundClip>> clips;  // of two with one name the later counts

    static void Describe(Class<ClipSet>& table);

private:
    std::map<std::string, Asset<SoundClip>, std::less<>> _clipsDictionary;
};
