#pragma once

#include <vector>

#include "core/ContentType.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "presentation/audio/SoundMarkers.h"

class Actor;
class Item;
class ItemCooker;
class Menu;
class PathTarget;
class PathWalker;
class Popup;
class SoundClip;
class SoundConfig;
class SoundSource;
struct CookerRecipe;
struct SkeletonEntry;
enum class CookerState;

// The game's music and sounds, on real time. Before `Init` it is silent and ignores volumes and switches.
class AudioManager : public Component {
public:
    using Clips = std::vector<Asset<SoundClip>>;

    void Init();
    bool Initialized() const { return _initialized; }

    // Both answer the clip's length in seconds, 0 when there is none.
    float PlaySound(Asset<SoundClip> clip);
    float PlaySound(SoundMarker marker, const Object* asker = nullptr);
    void OnPlayUISoundDelegate(UISoundMarker marker, const Object* asker) { PlaySound(marker, asker); }
    void OnPlayGameSoundDelegate(GameSoundMarker marker, const Object* asker = nullptr);  // only while a gameplay runs

    // In the gameplay part only: the clip "Mara_clean" of the actor, the layout or the game, else the game's "clean".
    void OnPlayAnimationSoundDelegate(std::string_view animation, Object& actor);

    // Plays the pieces in turn, for ever. A piece of the list that is playing goes on; any other fades over to the
    // list's first, in `seconds` unless that is negative.
    void SetMusicList(Clips pieces, float seconds = -1);
    void RestartMusic();
    const SoundSource& CurrentMusic() const { return *_currentMusic; }

    void SetAmbience(Asset<SoundClip> clip);  // fades the old one out and the new one in; none: silence

    // From 0 to 1. Whoever sets them for the player also stores them.
    float MusicVolume() const { return _musicVolume; }
    float SoundVolume() const { return _soundVolume; }
    void SetMusicVolume(float volume);
    void SetSoundVolume(float volume);

    // These store the choice in the profile.
    void ToggleMusic(bool on);
    void ToggleSound(bool on);
    void ToggleAudio(bool on);  // both

    void SetSoundConfig(SoundConfig* config);
    void SetLocationSoundConfig(SoundConfig* config);

    Ref<SoundSource> ambient, sound;

    float crossFadeMusicDuration = 3, fadeInMusicDuration = 2, ambienceFadeDuration = 1;  // seconds
    Asset<SoundClip> menuAmbience;  // behind the menus that lie outdoors

    static void Describe(Class<AudioManager>& table);

protected:
    void OnCreated() override;

private:
    void TakeStoredVolumes();
    void TakeStoredSwitches();

    // What is heard of which event: AudioManager.Events.cpp.
    void ListenToInterface();
    void ListenToLevel();
    void PlayPopupSound(UISoundMarker marker, const Popup* popup);
    void PlayCookerSound(const ItemCooker* cooker, CookerState state, const CookerRecipe* recipe);
    void PlayCompoundSound(const Item* compound, bool first);
    void PlayStationSound(const PathWalker* walker, const PathTarget* target);
    void OnAnimationStarted(Actor* actor, const SkeletonEntry* entry);

    void OnMenuShown(const Menu*, ContentType content);
    void ApplySettings();

    Routine PlayMusic(Clips pieces, float fadeSeconds);
    Routine CrossFade(Asset<SoundClip> piece, float seconds);
    Routine ChangeAmbience(Asset<SoundClip> clip);
    Routine Glide(float AudioManager::*level, float to, float seconds);

    Ref<SoundSource> _currentMusic, _otherMusic;  // they take turns; the other is heard only while it fades in
    Ref<SoundConfig> _soundConfig, _locationSoundConfig;
    RoutineHandle _playlist, _crossFade, _ambienceChange;
    float _musicVolume = 1, _soundVolume = 1;
    float _crossFaded = 0;  // from 0 to 1 during a cross-fade
    float _ambienceLevel = 1;
    bool _musicEnabled = true, _soundEnabled = true;
    bool _initialized = false;
};
