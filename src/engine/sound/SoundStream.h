#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

struct AssetFile;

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

// One reading of a sound, from somewhere within it to its end. The sound device's thread reads it.
class SoundStream {
public:
    // Silence until the samples are ready.
    static std::unique_ptr<SoundStream> Of(std::shared_ptr<const Samples> samples, double fromSeconds = 0);

    // Decoded while it is read, which takes a hundredth of the time that it lasts.
    static std::unique_ptr<SoundStream> OfVorbis(std::shared_ptr<const AssetFile> file, double fromSeconds = 0);

    virtual ~SoundStream() = default;
    virtual size_t Read(std::span<int16_t> values) = 0;  // how many there were; fewer than asked for at the end
    virtual void Rewind() = 0;
};
