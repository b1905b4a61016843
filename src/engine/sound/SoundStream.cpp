/*
 * Offers two readings of a sound behind one interface: one copies from samples that a worker
 * thread has decoded, the other decodes Vorbis bytes in memory at each read. Both count single
 * values, left and right in turn, and answer fewer than asked for at the end. Each stream keeps
 * its own place, so several can share the same samples or file.
 */
#include "engine/sound/SoundStream.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <bit>
#include <utility>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "engine/sound/Mixer.h"

namespace {

class SampleStream : public SoundStream {
public:
    // Cut to a whole pair of values before doubling, so that reading starts with a left one: 1.5
    // seconds are 66150 pairs, and index 132300.
    SampleStream(std::shared_ptr<const Samples> samples, double fromSeconds)
        : _samples(std::move(samples)), _next(static_cast<size_t>(fromSeconds * Mixer::RATE) * Mixer::CHANNELS) {}

    size_t Read(std::span<int16_t> values) override {
        // The place does not move during this silence, so a sound that is decoded late starts late
        // and loses nothing. The full count is answered because a smaller one would mean the end.
        if (!_samples->IsReady()) {
            std::ranges::fill(values, 0);
            return values.size();
        }
        // The start may lie beyond the end, where subspan would be undefined; the rest is then
        // empty.
        const auto all = _samples->Values(), rest = all.subspan(std::min(_next, all.size()));
        const auto taken = rest.first(std::min(rest.size(), values.size()));
        std::ranges::copy(taken, values.begin());
        _next += taken.size();
        return taken.size();
    }

    void Rewind() override { _next = 0; }

private:
    std::shared_ptr<const Samples> _samples;
    size_t _next;  // index of the next value
};

// A file in memory, as the decoder wants to read it.
struct ByteReader {
    // Follows fread: answers whole items, and 0 at the end. `copy` would throw for a place beyond
    // the end, which Seek rules out.
    static size_t Read(void* target, size_t size, size_t count, void* reader) {
        auto& [file, place] = *static_cast<ByteReader*>(reader);
        const size_t length = file->bytes.copy(static_cast<char*>(target), size * count, place);
        place += length;
        return length / size;
    }

    static int Seek(void* reader, ogg_int64_t offset, int whence) {
        auto& [file, place] = *static_cast<ByteReader*>(reader);
        const int64_t origin = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? place : file->bytes.size();
        // The end itself is a valid place: the decoder seeks there to learn the size. A refused
        // seek leaves the place as it was.
        if (origin + offset < 0 || origin + offset > std::ssize(file->bytes)) return -1;
        place = origin + offset;
        return 0;
    }

    static long Tell(void* reader) { return static_cast<ByteReader*>(reader)->place; }

    std::shared_ptr<const AssetFile> file;
    size_t place = 0;
};

// The decoder keeps the address of `_bytes`, so an open stream must not be moved or copied.
class VorbisStream : public SoundStream {
public:
    VorbisStream(std::shared_ptr<const AssetFile> file, double fromSeconds) : _bytes{std::move(file)} {
        // There is no function for closing, since the file belongs to the shared pointer.
        constexpr ov_callbacks READING = {ByteReader::Read, ByteReader::Seek, nullptr, ByteReader::Tell};
        _isOpen = ov_open_callbacks(&_bytes, &_decoder, nullptr, 0, READING) == 0;
        if (!_isOpen) Log::Error(_bytes.file->source, ": the sound cannot be decoded");
        // The decoder counts pairs at the file's own rate, so this is right for files that have
        // the mixer's rate.
        if (_isOpen && fromSeconds > 0) ov_pcm_seek(&_decoder, static_cast<int64_t>(fromSeconds * Mixer::RATE));
    }
    ~VorbisStream() override {
        if (_isOpen) ov_clear(&_decoder);
    }

    size_t Read(std::span<int16_t> values) override {
        size_t count = 0;
        // One call decodes no more than a packet, so it takes several to fill the output.
        while (_isOpen && count < values.size()) {
            const auto room = values.subspan(count);
            const long bytes =
                ov_read(&_decoder, reinterpret_cast<char*>(room.data()), static_cast<int>(room.size_bytes()),
                        std::endian::native == std::endian::big, sizeof(int16_t), true, nullptr);
            if (bytes == OV_HOLE) continue;  // it goes on behind the damage
            // 0 is the end and a negative number an error; either ends the sound with what was
            // read so far.
            if (bytes <= 0) break;
            count += bytes / sizeof(int16_t);
        }
        return count;
    }

    // The coding leaves a small step between a loop's end and its beginning, so these are laid over each other.
    void Rewind() override {
        if (_isOpen) ov_pcm_seek_lap(&_decoder, 0);
    }

private:
    ByteReader _bytes;
    OggVorbis_File _decoder;
    // While this is false the decoder must not be touched, and Read answers 0, as at the end.
    bool _isOpen = false;
};

}  // namespace

void Samples::Fill(std::vector<int16_t> values) {
    // The values go in before the flag is raised: a thread that sees the flag then sees all of
    // them, without a lock. For the same reason they must not change afterwards.
    _values = std::move(values);
    _ready = true;
}

std::unique_ptr<SoundStream> SoundStream::Of(std::shared_ptr<const Samples> samples, double fromSeconds) {
    return std::make_unique<SampleStream>(std::move(samples), fromSeconds);
}

std::unique_ptr<SoundStream> SoundStream::OfVorbis(std::shared_ptr<const AssetFile> file, double fromSeconds) {
    return std::make_unique<VorbisStream>(std::move(file), fromSeconds);
}
