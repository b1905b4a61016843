#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <utility>

#include "engine/base/Hush.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Workers.h"

struct Voice::State {
    std::shared_ptr<const Samples> samples;
    size_t next = 0;  // index of the next value
    float volume = 1;
    float lastVolume = 1;  // a change glides over one stretch, or it would click
    bool loop = false;
    bool released = false;  // fades out over one more stretch
};

namespace {

constexpr int STRETCH = 1024;  // samples a channel between two calls of the device: 23 ms

std::mutex mutex;  // guards the list and the states in it
std::vector<std::shared_ptr<Voice::State>> voices;
bool isOpen = false;

void Add(Voice::State& voice, std::span<float> sum) {
    const auto values = voice.samples->Values();
    const float from = std::exchange(voice.lastVolume, voice.volume);
    for (size_t i = 0; i < sum.size() && !values.empty(); ++i) {
        if (voice.next >= values.size()) {
            if (!voice.loop) return;
            voice.next %= values.size();
        }
        sum[i] += values[voice.next++] * Lerp(from, voice.volume, static_cast<float>(i) / sum.size());
    }
}

// The last quarter of the range is bent, so that a rare pile of sounds is squeezed and not cut off.
int16_t Limited(float value) {
    constexpr float KNEE = .75f * INT16_MAX, ROOM = INT16_MAX - KNEE;
    const float excess = std::abs(value) - KNEE;
    return excess <= 0 ? value : std::round(std::copysign(KNEE + ROOM * std::tanh(excess / ROOM), value));
}

bool OpenDevice() {
    const Hush hush;
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(Mixer::RATE, AUDIO_S16SYS, Mixer::CHANNELS, STRETCH, nullptr, 0) == 0;
}

void FillDevice(void*, Uint8* bytes, int count) {
    Mixer::Mix({reinterpret_cast<int16_t*>(bytes), count / sizeof(int16_t)});
}

}  // namespace

void Samples::Fill(std::vector<int16_t> values) {
    _values = std::move(values);
    _ready = true;
}

Voice::Voice(std::shared_ptr<const Samples> samples, double fromSeconds, float volume, bool loop) {
    if (!samples) return;
    const size_t first = static_cast<size_t>(fromSeconds * Mixer::RATE) * Mixer::CHANNELS;
    _state = std::make_shared<State>(State{std::move(samples), first, volume, volume, loop});
    const std::lock_guard lock(mutex);
    voices.push_back(_state);
}

Voice& Voice::operator=(Voice&& other) {
    Voice ended(std::move(*this));
    _state = std::move(other._state);
    return *this;
}

Voice::~Voice() {
    if (!_state) return;
    const std::lock_guard lock(mutex);
    _state->volume = 0;
    _state->released = true;
}

void Voice::SetVolume(float volume) {
    const std::lock_guard lock(mutex);
    if (_state) _state->volume = volume;
}

void Voice::SetLoop(bool loop) {
    const std::lock_guard lock(mutex);
    if (_state) _state->loop = loop;
}

// The library opens the device and decodes. Its channels can neither start within a clip nor change their volume
// smoothly, so the voices are added up here.
bool Mixer::Open() {
    isOpen = OpenDevice();
    if (!isOpen) {
        Log::Info("There is no sound device, so the game is silent: ", SDL_GetError());
        return false;
    }
    Mix_HookMusic(FillDevice, nullptr);
    return true;
}

void Mixer::Close() {
    Workers::Finish();  // they decode through the library
    if (std::exchange(isOpen, false)) Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    const std::lock_guard lock(mutex);
    voices.clear();
}

bool Mixer::IsOpen() { return isOpen; }

void Mixer::Mix(std::span<int16_t> output) {
    static std::vector<float> sum;
    const std::lock_guard lock(mutex);
    sum.assign(output.size(), 0);
    for (const auto& voice : voices) Add(*voice, sum);
    std::erase_if(voices, [](const auto& voice) { return voice->released; });
    std::ranges::transform(sum, output.begin(), Limited);
}
