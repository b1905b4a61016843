/*
 * Plays the music on two sources that swap roles, the ambience on a looping third and single
 * sounds on a fourth. OnCreated makes the sources, which must exist before anything calls
 * ApplySettings; Init then opens the way for sounds and subscribes to the events. Fades are
 * routines that move a level between 0 and 1 and call ApplySettings, the one place where levels,
 * volumes and switches reach the sources and the mixer.
 */
#include "presentation/audio/AudioManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/files/Store.h"
#include "engine/sound/SoundSource.h"
#include "presentation/audio/SoundConfig.h"

template class Registered<AudioManager>;

void AudioManager::Describe(Class<AudioManager>& table) {
    table.Field<&AudioManager::crossFadeMusicDuration>();
    table.Field<&AudioManager::fadeInMusicDuration>();
    table.Field<&AudioManager::ambienceFadeDuration>();
    table.Field<&AudioManager::menuAmbience>();
}

void AudioManager::OnCreated() {
    for (Ref<SoundSource>* source : {&_currentMusic, &ambient, &sound, &_otherMusic})
        *source = object->Add<SoundSource>();
    for (const auto& source : {_currentMusic, _otherMusic}) source->group = SoundGroup::Music;
    ambient->SetLoop(true);
    TakeStoredVolumes();
}

void AudioManager::Init() {
    _initialized = true;
    if (C::IF_ENABLE_FREE_TO_PLAY) TakeStoredSwitches();
    ListenToInterface();
    ListenToLevel();
}

// The premium edition has two sliders. The other one never stores these, and has two switches.
void AudioManager::TakeStoredVolumes() {
    _musicVolume = Clamp01(Store::GetFloat(C::MUSIC_VOLUME_KEY, C::DEFAULT_MUSIC_VOLUME));
    _soundVolume = Clamp01(Store::GetFloat(C::SOUND_VOLUME_KEY, C::DEFAULT_SOUND_VOLUME));
    ApplySettings();
}

void AudioManager::TakeStoredSwitches() {
    _musicEnabled = M::PP()->GetCurrentPlayMusic();
    _soundEnabled = M::PP()->GetCurrentPlaySound();
    ApplySettings();
}

// The length is answered even when nothing is played, before Init or for a clip that has just
// begun, so a caller can wait for it all the same.
float AudioManager::PlaySound(Asset<SoundClip> clip) {
    if (!clip) return 0;
    if (_initialized && !sound->HasJustBegun(*clip)) sound->PlayOneShot(clip);  // twice at once is only twice as loud
    return clip->Length();
}

float AudioManager::PlaySound(SoundMarker marker, const Object* asker) {
    const SoundConfig* const own = asker ? asker->Get<ObjectSoundConfig>() : nullptr;
    // The first config that has a clip for the marker wins: the asker's own, then the location's,
    // then the general one.
    for (const SoundConfig* config : std::initializer_list<const SoundConfig*>{own, _locationSoundConfig, _soundConfig})
        if (auto clip = config ? config->GetAudio(marker) : nullptr) return PlaySound(std::move(clip));
    if (!_soundConfig) DebugManager::PromptWarning("_soundConfig not set");
    return 0;
}

void AudioManager::SetMusicList(Clips pieces, float seconds) {
    // Empty entries go first, because the size of the list later decides between looping one piece
    // and taking turns.
    std::erase(pieces, nullptr);
    _playlist.Stop();
    _playlist = StartRoutine(PlayMusic(std::move(pieces), seconds < 0 ? crossFadeMusicDuration : seconds));
}

void AudioManager::RestartMusic() { _currentMusic->Play(); }

// A cross-fade is a routine of its own, so that a change of list never cuts one off.
Routine AudioManager::PlayMusic(Clips pieces, float fadeSeconds) {
    // A running cross-fade still has to swap the two sources; only after that is it clear which
    // piece is the current one.
    co_await Until([&] { return _initialized && !_crossFade.IsRunning(); });
    const bool playing = _currentMusic->IsPlaying();
    // Equals the size of the list when the current piece is not in it.
    size_t index = std::ranges::find(pieces, _currentMusic->Clip()) - pieces.begin();
    if (!playing || index == pieces.size()) {
        index = 0;
        const Asset<SoundClip> first = pieces.empty() ? nullptr : pieces[0];
        // The first piece is about to start on the other source, so its loop is set there.
        _otherMusic->SetLoop(pieces.size() == 1);
        _crossFade = StartRoutine(CrossFade(first, playing ? fadeSeconds : fadeInMusicDuration));
        co_await Until([&] { return !_crossFade.IsRunning(); });
    }
    // Needed in both cases: a piece that simply goes on may still have the loop setting of the
    // former list.
    _currentMusic->SetLoop(pieces.size() == 1);  // without a gap
    while (pieces.size() > 1) {
        co_await NextFrame();
        // While the music is switched off nothing plays, which would otherwise look like the end
        // of a piece and skip through the list.
        if (!_musicEnabled || _currentMusic->IsPlaying()) continue;
        // Wraps around: of 3 pieces, index 2 is followed by 3 % 3 = 0.
        _currentMusic->SetClip(pieces[++index % pieces.size()]);
        _currentMusic->Play();
    }
}

Routine AudioManager::CrossFade(Asset<SoundClip> piece, float seconds) {
    _otherMusic->SetClip(piece);
    _otherMusic->Play();
    co_await Glide(&AudioManager::_crossFaded, 1, seconds);
    _currentMusic->SetClip(nullptr);
    // Swap and reset belong together, without a wait between them. The new piece was at full
    // volume as the other source, and is so again as the current one at 1 - 0.
    std::swap(_currentMusic, _otherMusic);
    _crossFaded = 0;
    ApplySettings();
}

void AudioManager::OnMenuShown(const Menu*, ContentType content) {
    constexpr ContentType OUTDOORS[] = {ContentType::MainMenu, ContentType::MapMenu, ContentType::StoryAchievements};
    SetAmbience(std::ranges::count(OUTDOORS, content) > 0 ? menuAmbience : nullptr);
}

void AudioManager::SetAmbience(Asset<SoundClip> clip) {
    // The level stays where the stopped change left it, and the new one goes on from there without
    // a jump.
    _ambienceChange.Stop();
    _ambienceChange = StartRoutine(ChangeAmbience(std::move(clip)));
}

Routine AudioManager::ChangeAmbience(Asset<SoundClip> clip) {
    // For the same clip the fade-out is left out, and the level only rises again if an earlier
    // change had lowered it.
    if (clip != ambient->Clip()) {
        const float seconds = ambient->IsPlaying() ? ambienceFadeDuration : 0;
        co_await Glide(&AudioManager::_ambienceLevel, 0, seconds);
        ambient->SetClip(clip);
        ambient->Play();
    }
    co_await Glide(&AudioManager::_ambienceLevel, 1, ambienceFadeDuration);
}

// `seconds` are those of the whole way from 0 to 1.
Routine AudioManager::Glide(float AudioManager::*level, float to, float seconds) {
    // With 2 seconds for the whole way, a frame of 0.1 seconds moves the level by 0.05, so a way
    // half done takes half the time. With 0 seconds the target is set at once, without waiting for
    // a frame.
    while (this->*level != to) {
        if (seconds > 0) co_await NextFrame();
        this->*level = seconds > 0 ? MoveTowards(this->*level, to, Time::RealDelta() / seconds) : to;
        ApplySettings();
    }
}

void AudioManager::SetMusicVolume(float volume) {
    if (!_initialized) return;
    _musicVolume = volume;
    ApplySettings();
}

void AudioManager::SetSoundVolume(float volume) {
    if (!_initialized) return;
    _soundVolume = volume;
    ApplySettings();
}

void AudioManager::ToggleMusic(bool on) {
    if (!_initialized) return;
    const bool wasOn = std::exchange(_musicEnabled, on);
    // The sources must be enabled again before they are told to play.
    ApplySettings();
    if (on && !wasOn) {
        RestartMusic();
        // A cross-fade may be under way, and then the piece that fades in has to start again too.
        _otherMusic->Play();
    }
    M::PP()->SetCurrentPlayMusic(on);
}

void AudioManager::ToggleSound(bool on) {
    if (!_initialized) return;
    const bool wasOn = std::exchange(_soundEnabled, on);
    ApplySettings();
    if (on && !wasOn) ambient->Play();
    M::PP()->SetCurrentPlaySound(on);
}

void AudioManager::ToggleAudio(bool on) {
    ToggleMusic(on);
    ToggleSound(on);
}

void AudioManager::SetSoundConfig(SoundConfig* config) { _soundConfig = config; }
void AudioManager::SetLocationSoundConfig(SoundConfig* config) { _locationSoundConfig = config; }

void AudioManager::ApplySettings() {
    Mixer::SetVolume(SoundGroup::Music, _musicEnabled ? _musicVolume : 0);
    Mixer::SetVolume(SoundGroup::Sounds, _soundEnabled ? _soundVolume : 0);

    for (const auto& source : {_currentMusic, _otherMusic}) source->SetEnabled(_musicEnabled);
    for (const auto& source : {ambient, sound}) source->SetEnabled(_soundEnabled);
    // The two add up to 1: at 0.25 the old piece has 0.75 and the new one 0.25.
    _currentMusic->SetVolume(1 - _crossFaded);
    _otherMusic->SetVolume(_crossFaded);
    ambient->SetVolume(_ambienceLevel);
}
