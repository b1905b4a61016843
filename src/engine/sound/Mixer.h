#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

// Decoded sound in the mixer's format: left and right in turn. A worker thread fills it once; until then it is empty.
class Samples {
public:
    void Fill(std::vector<int16_t> values);
    bool IsReady() const { return _ready; }
    std::span<const int16_t> Values() const { return _ready ? _values : std::span<const int16_t>(); }

private:
    std::vector<int16_t> _values;
    std::atomic<bool> _ready = false;
};

// Samples on their way to the loudspeaker, for as long as this lives. One that is empty takes every call.
class Voice {
public:
    Voice() = default;
    Voice(std::shared_ptr<const Samples> samples, double fromSeconds, float volume, bool loop);
    Voice(Voice&&) = default;
    Voice& operator=(Voice&& other);
    ~Voice();

    void SetVolume(float volume);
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

// Writes the next stretch of all voices. The device's thread calls it.
void Mix(std::span<int16_t> output);

}  // namespace Mixer
