/*
 * Turns the bytes of an Ogg Vorbis or WAVE file into a clip, whose length is read from the headers
 * without decoding. That length picks one of two ways to play: a long Vorbis file in the mixer's
 * own format is decoded while it is read, and anything else is decoded whole on a worker thread,
 * into samples that its streams share. Loading fails only when no length is found. A file that has
 * one but cannot be decoded still yields a clip, with no samples and an error in the log.
 */
#include "engine/sound/SoundClip.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <mutex>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/sound/Mixer.h"

namespace {

constexpr float LONGEST_KEPT = 10;                        // seconds; a minute of samples takes 10 MB
constexpr std::string_view VORBIS_HEADER = "\x01vorbis";  // then come a version, the channels and the rate

// Little-endian; 0 beyond the end.
uint64_t NumberAt(std::string_view bytes, size_t offset, size_t width) {
    // Checked by subtraction, after the offset is known to be in range, so that neither side can
    // wrap around.
    if (offset > bytes.size() || width > bytes.size() - offset) return 0;
    uint64_t number = 0;
    while (width > 0) number = number << 8 | static_cast<unsigned char>(bytes[offset + --width]);
    return number;
}

// The first packet tells the rate, and the last page how many samples there are.
std::optional<float> LengthOfOgg(std::string_view bytes) {
    const size_t header = bytes.substr(0, 64).find(VORBIS_HEADER);
    // The header's 7 bytes and a version of 4 put the channel count at byte 11 and the rate at 12.
    const uint64_t rate = header == bytes.npos ? 0 : NumberAt(bytes, header + 12, 4);
    if (rate == 0) return {};
    // The serial number of the logical stream. A rate was found, so there are at least 16 bytes
    // and substr cannot throw.
    const std::string_view stream = bytes.substr(14, 4);
    // Backwards from the last page. The bytes are known to begin with "OggS", so the search ends
    // at 0 and never at npos.
    for (size_t page = bytes.rfind("OggS"); page > 0; page = bytes.rfind("OggS", page - 1)) {
        const auto samples = static_cast<int64_t>(NumberAt(bytes, page + 6, 8));
        // 441000 samples at a rate of 44100 last 10 seconds. A position of -1 marks a page on
        // which no packet ends, and another serial number a different stream; both are passed
        // over. A page cut off before its byte 14 gives 0 samples, which keeps substr from
        // throwing.
        if (samples > 0 && bytes.substr(page + 14, 4) == stream) return static_cast<double>(samples) / rate;
    }
    return {};
}

// Walks the chunks behind the 12 bytes of the RIFF header. The format has to come before the data,
// or there is no length.
std::optional<float> LengthOfWave(std::string_view bytes) {
    uint64_t bytesPerSecond = 0;
    for (size_t chunk = 12; chunk + 8 <= bytes.size();) {
        const std::string_view kind = bytes.substr(chunk, 4);
        // A size that reaches beyond the end of the file is cut to what is there.
        const std::string_view body = bytes.substr(chunk + 8, NumberAt(bytes, chunk + 4, 4));
        if (kind == "fmt ") bytesPerSecond = NumberAt(body, 8, 4);
        // 352800 bytes at 176400 a second last 2 seconds.
        if (kind == "data" && bytesPerSecond > 0) return static_cast<double>(body.size()) / bytesPerSecond;
        // Chunks are padded to an even length: a body of 5 bytes moves on by 8 + 5 + 1 = 14.
        chunk += 8 + body.size() + body.size() % 2;
    }
    return {};
}

std::optional<float> LengthOf(std::string_view bytes) {
    if (bytes.starts_with("OggS")) return LengthOfOgg(bytes);
    if (bytes.starts_with("RIFF")) return LengthOfWave(bytes);
    return {};
}

// As the mixer has it, so that nothing needs to be converted.
bool IsVorbisForTheMixer(std::string_view bytes) {
    const size_t header = bytes.substr(0, 64).find(VORBIS_HEADER);
    return header != bytes.npos && NumberAt(bytes, header + 11, 1) == Mixer::CHANNELS &&
           NumberAt(bytes, header + 12, 4) == Mixer::RATE;
}

std::vector<int16_t> Decode(const AssetFile& file) {
    static std::mutex oneAtATime;  // the library grows its list of decoders as it loads, without a lock
    const std::lock_guard lock(oneAtATime);
    // The library converts what it loads to the format of the open device, and the cast below
    // relies on that being 16 bits. The 1 has it close the reader, also when loading fails.
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.bytes.data(), static_cast<int>(file.bytes.size())), 1), Mix_FreeChunk);
    if (!chunk) {
        Log::Error(file.source, ": the sound cannot be decoded: ", SDL_GetError());
        return {};
    }
    const auto* values = reinterpret_cast<const int16_t*>(chunk->abuf);
    return {values, values + chunk->alen / sizeof *values};
}

}  // namespace

Asset<SoundClip> SoundClip::Load(AssetFile file) {
    if (const auto length = LengthOf(file.bytes)) return std::make_shared<SoundClip>(std::move(file), *length);
    Log::Error(file.source, ": this is neither an Ogg Vorbis nor a WAVE sound");
    return nullptr;
}

// The file is moved last, after the name and the format were read from it. Members are initialised
// in the order of their declaration, so `_file` must stay behind those two.
SoundClip::SoundClip(AssetFile file, float length)
    : _name(file.Name()),
      _length(length),
      _isDecodedAsItPlays(length > LONGEST_KEPT && IsVorbisForTheMixer(file.bytes)),
      _file(std::make_shared<AssetFile>(std::move(file))) {
    if (!_isDecodedAsItPlays && Mixer::IsOpen()) Decoded();
}

std::unique_ptr<SoundStream> SoundClip::Stream(double fromSeconds) {
    if (!Mixer::IsOpen()) return nullptr;
    return _isDecodedAsItPlays ? SoundStream::OfVorbis(_file, fromSeconds) : SoundStream::Of(Decoded(), fromSeconds);
}

// Queues the decoding at the first call; later calls get the same samples, filled or not. The task
// holds both the samples and the file, so it can finish after the clip is gone.
const std::shared_ptr<const Samples>& SoundClip::Decoded() {
    if (!_samples) {
        const auto samples = std::make_shared<Samples>();
        Workers::Enqueue([samples, file = _file] { samples->Fill(Decode(*file)); });
        _samples = samples;
    }
    return _samples;
}
