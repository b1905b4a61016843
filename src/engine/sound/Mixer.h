#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/sound/SoundStream.h"

// What the player has one volume for.
enum class SoundGroup { Sounds, Music };

// A stream on its way to the loudspeaker, for as long as this lives. One that is empty takes every call.
class Voice {
public:
    Voice() = default;
    Voice(std::unique_ptr<SoundStream> stream, SoundGroup group, float volume, bool loop = false);
    Voice(Voice&&) = default;
    Voice& operator=(Voice&& other);
    ~Voice();

    void SetVolume(float volume);  // beside that of its group
    void SetLoop(bool loop);

    struct State;

private:
    std::shared_ptr<State> _state;
};

// The sound device.
namespace Mixer {

constexpr int RATE = 44100;
constexpr int CHANNELS = 2;

bool Open();  // false, with a line in the log, when there is none
void Close();
bool IsOpen();

float Volume(SoundGroup group);  // 1 unless it was set
void SetVolume(SoundGroup group, float volume);

// While it rests, all that sounds stands still, and goes on afterwards where it was.
void SetResting(bool resting);
bool IsResting();
double Now();  // the clock of all that sounds: the real one, less the rests

// Writes the next stretch of all voices. The device's thread calls it.
void Mix(std::span<int16_t> output);

void Reset();

}  // namespace Mixer
