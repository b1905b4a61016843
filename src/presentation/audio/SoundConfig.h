#pragma once

#include <map>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/sound/SoundClip.h"
#include "presentation/audio/SoundMarkers.h"

// The clips behind the sound markers, for the whole game.
class SoundConfig : public Component {
public:
    template <class Marker>
    using Clips = std::map<Marker, std::vector<Asset<SoundClip>>>;

    Asset<SoundClip> GetAudio(SoundMarker marker) const;  // one of its clips by chance, or none

    Clips<UISoundMarker> uiConfig;
    Clips<GameSoundMarker> gameConfig;
    Clips<MinigameSoundMarker> minigameConfig;

    static void Describe(Class<SoundConfig>& table);

protected:
    void OnCreated() override { SetConfigToManager(); }
    virtual void SetConfigToManager();
};

// Goes before the game's, for as long as its scene is loaded.
class LocationSoundConfig : public SoundConfig {
protected:
    void SetConfigToManager() override;
};

// Goes before both, for the sounds that its object asks for.
class ObjectSoundConfig : public SoundConfig {
protected:
    void SetConfigToManager() override {}
};
