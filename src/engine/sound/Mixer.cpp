#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <utility>

#include "engine/base/Hush.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"

struct Voice::State {
    std::unique_ptr<SoundStream> stream;
    SoundGroup group;
    float volume = 1;
    bool loop = false;
    bool released = false;  // fades out over one more stretch
    float lastHeard = 0;    // a change glides over one stretch, or it would click
};

namespace {

constexpr int STRETCH = 1024;  // samples a channel between two calls of the device: 23 ms

std::mutex mutex;  // guards all that follows, and the states in the list
std::vector<std::shared_ptr<Voice::State>> voices;
std::array<float, 2> groupVolumes = {1, 1};
bool isResting = false;

bool isOpen = false;
double restingSince = 0, restedSeconds = 0;  // on the real clock

float Heard(const Voice::State& voice) {
    return isResting || voice.released ? 0 : voice.volume * groupVolumes[static_cast<size_t>(voice.group)];
}

size_t Read(Voice::State& voice, std::span<int16_t> values) {
    size_t count = voice.stream->Read(values);
    while (voice.loop && count < values.size()) {
        voice.stream->Rewind();
        const size_t more = voice.stream->Read(values.subspan(count));
        if (more == 0) break;
        count += more;
    }
    return count;
}

void Add(Voice::State& voice, std::span<float> sum) {
    static std::vector<int16_t> values;
    const float to = Heard(voice), from = std::exchange(voice.lastHeard, to);
    if (isResting && from == 0) return;
    values.resize(sum.size());
    const size_t count = Read(voice, values);
    for (size_t i = 0; i < count; ++i) sum[i] += values[i] * Lerp(from, to, static_cast<float>(i) / sum.size());
}

// The last quarter of the range is bent, so that a rare pile of sounds is squeezed and not cut off.
int16_t Limited(float value) {
    constexpr float KNEE = .75f * INT16_MAX, ROOM = INT16_MAX - KNEE;
    const float excess = std::abs(value) - KNEE;
    return excess <= 0 ? value : std::round(std::copysign(KNEE + ROOM * std::tanh(excess / ROOM), value));
}

bool OpenDevice() {
    const Hush hush;
    // On top of SDL 3, SDL 2 would make this STRETCH, and keep less in store than older ones do.
    SDL_SetHintWithPriority("SDL_AUDIO_DEVICE_SAMPLE_FRAMES", "2048", SDL_HINT_OVERRIDE);
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
           Mix_OpenAudioDevice(Mixer::RATE, AUDIO_S16SYS, Mixer::CHANNELS, STRETCH, nullptr, 0) == 0;
}

void FillDevice(void*, Uint8* bytes, int count) {
    Mixer::Mix({reinterpret_cast<int16_t*>(bytes), count / sizeof(int16_t)});
}

}  // namespace

Voice::Voice(std::unique_ptr<SoundStream> stream, SoundGroup group, float volume, bool loop) {
    if (!stream) return;
    _state = std::make_shared<State>(State{std::move(stream), group, volume, loop});
    const std::lock_guard lock(mutex);
    _state->lastHeard = Heard(*_state);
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

float Mixer::Volume(SoundGroup group) { return groupVolumes[static_cast<size_t>(group)]; }

void Mixer::SetVolume(SoundGroup group, float volume) {
    const std::lock_guard lock(mutex);
    groupVolumes[static_cast<size_t>(group)] = volume;
}

void Mixer::SetResting(bool resting) {
    if (resting == isResting) return;
    if (resting) {
        restingSince = Time::RealNow();
    } else {
        restedSeconds += Time::RealNow() - restingSince;
    }
    const std::lock_guard lock(mutex);
    isResting = resting;
}

bool Mixer::IsResting() { return isResting; }
double Mixer::Now() { return (isResting ? restingSince : Time::RealNow()) - restedSeconds; }

void Mixer::Mix(std::span<int16_t> output) {
    static std::vector<float> sum;
    const std::lock_guard lock(mutex);
    sum.assign(output.size(), 0);
    for (const auto& voice : voices) Add(*voice, sum);
    std::erase_if(voices, [](const auto& voice) { return voice->released; });
    std::ranges::transform(sum, output.begin(), Limited);
}

void Mixer::Reset() {
    const std::lock_guard lock(mutex);
    groupVolumes = {1, 1};
    isResting = false;
    restedSeconds = 0;
}
