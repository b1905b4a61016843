#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"

// Plays one clip, and any number of one-shots over it, in real time whatever the time scale. Without a sound device
// it is silent and behaves the same. Disabled or inactive, it stops and does not start. While the sound rests it stands
// still, and no one-shot begins.
class SoundSource : public Component {
public:
    void Play();                              // the clip from its beginning, also when it is playing
    void PlayOneShot(Asset<SoundClip> clip);  // at this source's volume, also when that changes; none: nothing
    void Stop();                              // one-shots too
    bool IsPlaying() const;                   // the clip or a one-shot

    const Asset<SoundClip>& Clip() const { return _clip; }
    void SetClip(Asset<SoundClip> clip);  // another one, or none, stops the one that is playing
    float Volume() const { return _volume; }
    void SetVolume(float volume);  // kept within 0 and 1
    bool Loops() const { return _loop; }
    void SetLoop(bool loop);
    float Position() const;           // seconds into the clip; 0 when it is not playing
    void SetPosition(float seconds);  // of a clip that is playing

    std::vector<Asset<SoundClip>> OneShots() const;  // those still sounding, oldest first
    bool HasJustBegun(const SoundClip& clip) const;  // as a one-shot, in this frame

    bool playAtStart = false;               // each time it is enabled
    SoundGroup group = SoundGroup::Sounds;  // for what begins from now on

    static void Describe(Class<SoundSource>& table);

protected:
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnDeactivated() override { Stop(); }

private:
    struct Playback {
        double Elapsed() const;
        bool IsOver() const { return !clip || Elapsed() >= clip->Length(); }

        Asset<SoundClip> clip;
        double began = 0;  // on the mixer's clock
        Voice voice;
    };

    Playback Begin(Asset<SoundClip> clip, float from, bool loop) const;
    bool MayPlay() const;
    bool IsClipPlaying() const;

    Asset<SoundClip> _clip;
    float _volume = 1;
    bool _loop = false;
    Playback _main;
    std::vector<Playback> _oneShots;
};
