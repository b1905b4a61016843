/*
 * Plays by keeping time: each playback notes when it began on the mixer's clock, and its position
 * and end follow from that and the clip's length, without asking the voice. So it behaves alike
 * with and without a device, and stands still while the mixer rests. Assigning an empty playback
 * destroys its voice, which ends the sound.
 */
#include "engine/sound/SoundSource.h"

#include "engine/data/Class.h"

template class Registered<SoundSource>;

void SoundSource::Describe(Class<SoundSource>& table) {
    table.Field("clip", &SoundSource::Clip, &SoundSource::SetClip);
    table.Field("volume", &SoundSource::Volume, &SoundSource::SetVolume);
    table.Field<&SoundSource::group>();
    table.Field("loop", &SoundSource::Loops, &SoundSource::SetLoop);
    table.Field<&SoundSource::playAtStart>();
    table.Operation("Play", &SoundSource::Play);
    table.Operation("PlayOneShot", &SoundSource::PlayOneShot);
    table.Operation("Stop", &SoundSource::Stop);
}

void SoundSource::OnEnabled() {
    if (playAtStart) Play();
}

void SoundSource::Play() {
    // A rest does not prevent this, unlike a one-shot: the clock stands, so the clip waits at its
    // beginning.
    if (_clip && MayPlay()) _main = Begin(_clip, 0, _loop);
}

void SoundSource::PlayOneShot(Asset<SoundClip> clip) {
    if (!clip || !MayPlay() || Mixer::IsResting()) return;
    // One-shots that have ended stay in the list until the next one begins or Stop is called, so
    // whatever reads the list has to check IsOver.
    std::erase_if(_oneShots, [](const Playback& shot) { return shot.IsOver(); });
    _oneShots.push_back(Begin(std::move(clip), 0, false));
}

void SoundSource::Stop() {
    _main = {};
    _oneShots.clear();
}

bool SoundSource::IsPlaying() const { return IsClipPlaying() || !std::ranges::all_of(_oneShots, &Playback::IsOver); }

void SoundSource::SetClip(Asset<SoundClip> clip) {
    if (clip != _clip) _main = {};
    _clip = std::move(clip);
}

void SoundSource::SetVolume(float volume) {
    _volume = Clamp01(volume);
    _main.voice.SetVolume(_volume);
    for (Playback& shot : _oneShots) shot.voice.SetVolume(_volume);
}

void SoundSource::SetLoop(bool loop) {
    if (loop == _loop) return;
    // A clip that has ended must be dropped before the flag changes, or looping would make it
    // count as playing again.
    if (!IsClipPlaying()) _main = {};
    // With a clip of 3 seconds that has looped for 7, the position is 1, so it now began 1 second
    // ago and ends in 2. Otherwise it would be over at once.
    _main.began = Mixer::Now() - Position();  // rounds that are over no longer count
    _main.voice.SetLoop(_loop = loop);
}

float SoundSource::Position() const {
    // A length of 0 would make fmod answer NaN.
    return IsClipPlaying() && _clip->Length() > 0 ? std::fmod(_main.Elapsed(), _clip->Length()) : 0;
}

void SoundSource::SetPosition(float seconds) {
    // Beginning at the full length is allowed: without a loop, the clip is then over at once.
    if (IsClipPlaying()) _main = Begin(_clip, seconds > 0 ? std::min(seconds, _clip->Length()) : 0, _loop);
}

std::vector<Asset<SoundClip>> SoundSource::OneShots() const {
    std::vector<Asset<SoundClip>> clips;
    for (const Playback& shot : _oneShots)
        if (!shot.IsOver()) clips.push_back(shot.clip);
    return clips;
}

SoundSource::Playback SoundSource::Begin(Asset<SoundClip> clip, float from, bool loop) const {
    // The beginning is put back by `from`, so that the elapsed time starts there.
    return {clip, Mixer::Now() - from, Voice(clip->Stream(from), group, _volume, loop)};
}

// By the flags, since an earlier component may play this one before it has had its own enabled call.
bool SoundSource::MayPlay() const { return IsEnabled() && object->IsActiveInHierarchy(); }

bool SoundSource::IsClipPlaying() const { return _main.clip && (_loop || !_main.IsOver()); }

double SoundSource::Playback::Elapsed() const { return Mixer::Now() - began; }

// The exact comparison with 0 holds for as long as the clock still gives the value that Begin
// took.
bool SoundSource::HasJustBegun(const SoundClip& clip) const {
    return std::ranges::any_of(_oneShots,
                               [&](const Playback& shot) { return shot.clip.get() == &clip && shot.Elapsed() == 0; });
}
