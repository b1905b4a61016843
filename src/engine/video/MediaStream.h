#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <memory>
#include <string_view>

// Owns what FFmpeg frees through a pointer to the pointer.
template <auto FREE>
struct MediaDeleter {
    void operator()(auto* owned) const { FREE(&owned); }
};
template <class T, auto FREE>
using MediaPointer = std::unique_ptr<T, MediaDeleter<FREE>>;
using MediaFrame = MediaPointer<AVFrame, av_frame_free>;

// The decoded frames of a film's pictures or of its sound, from bytes in memory that outlive it. Throws when the bytes
// are no film.
class MediaStream {
public:
    MediaStream(std::string_view bytes, AVMediaType kind);
    MediaStream(const MediaStream&) = delete;

    bool Exists() const { return _codec != nullptr; }
    double FilmLength() const;                  // seconds; 0 when the file does not tell
    double TimeOf(const AVFrame& frame) const;  // seconds from the film's beginning
    MediaFrame Next();                          // none at the end; what cannot be decoded is passed over

private:
    static int Read(void* self, uint8_t* buffer, int size);
    static int64_t Seek(void* self, int64_t offset, int whence);
    static void FreeReader(AVIOContext** reader);

    void OpenFilm();
    void OpenCodec(AVMediaType kind);
    bool Feed();

    std::string_view _bytes;
    size_t _offset = 0;
    MediaPointer<AVIOContext, FreeReader> _reader;
    MediaPointer<AVFormatContext, avformat_close_input> _film;
    MediaPointer<AVCodecContext, avcodec_free_context> _codec;
    AVStream* _stream = nullptr;
    bool _drained = false;
};
