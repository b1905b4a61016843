/*
 * Turns a sound marker into one of its clips by chance, and lets each config but an object's
 * register itself with the audio manager when it is created, a location's through a call of its
 * own; without a manager nothing is registered.
 */
#include "presentation/audio/SoundConfig.h"

#include "core/M.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "presentation/audio/AudioManager.h"

template class Registered<SoundConfig>;
template class Registered<LocationSoundConfig>;
template class Registered<ObjectSoundConfig>;

void SoundConfig::Describe(Class<SoundConfig>& table) {
    table.Field<&SoundConfig::uiConfig>();
    table.Field<&SoundConfig::gameConfig>();
    table.Field<&SoundConfig::minigameConfig>();
}

Asset<SoundClip> SoundConfig::GetAudio(SoundMarker marker) const {
    const auto pick = [this]<class Marker>(Marker wanted) -> Asset<SoundClip> {
        // The marker's type alone finds its map, so no two maps may share a marker type.
        const auto& clips = std::get<const Clips<Marker>&>(std::tie(uiConfig, gameConfig, minigameConfig));
        const auto found = clips.find(wanted);
        return found == clips.end() || found->second.empty() ? nullptr : Random::Pick(found->second);
    };
    return std::visit(pick, marker);
}

void SoundConfig::SetConfigToManager() {
    if (M::AM()) M::AM()->SetSoundConfig(this);
}

void LocationSoundConfig::SetConfigToManager() {
    if (M::AM()) M::AM()->SetLocationSoundConfig(this);
}
