#include "engine/video/MediaStream.h"

#include <algorithm>
#include <mutex>
#include <stdexcept>

namespace {

constexpr int READ_BUFFER = 1 << 16;
constexpr int DECODING_THREADS = 2;

void Check(int code) {
    if (code >= 0) return;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    throw std::runtime_error(av_make_error_string(reason, sizeof reason, code));
}

}  // namespace

MediaStream::MediaStream(std::string_view bytes, AVMediaType kind) : _bytes(bytes) {
    static std::once_flag once;
    std::call_once(once, av_log_set_level, AV_LOG_QUIET);
    OpenFilm();
    OpenCodec(kind);
}

void MediaStream::OpenFilm() {
    auto* const buffer = static_cast<uint8_t*>(av_malloc(READ_BUFFER));
    _reader.reset(avio_alloc_context(buffer, READ_BUFFER, 0, this, Read, nullptr, Seek));
    AVFormatContext* film = avformat_alloc_context();
    film->pb = _reader.get();
    film->protocol_whitelist = av_strdup("none");  // a play list in a film's place opens no file and no address
    Check(avformat_open_input(&film, nullptr, nullptr, nullptr));
    _film.reset(film);
    Check(avformat_find_stream_info(film, nullptr));
}

void MediaStream::OpenCodec(AVMediaType kind) {
    const int index = av_find_best_stream(_film.get(), kind, -1, -1, nullptr, 0);
    if (index < 0) return;
    _stream = _film->streams[index];
    const AVCodec* const decoder = avcodec_find_decoder(_stream->codecpar->codec_id);
    if (!decoder) Check(AVERROR_DECODER_NOT_FOUND);
    _codec.reset(avcodec_alloc_context3(decoder));
    Check(avcodec_parameters_to_context(_codec.get(), _stream->codecpar));
    _codec->pkt_timebase = _stream->time_base;
    _codec->thread_count = DECODING_THREADS;
    Check(avcodec_open2(_codec.get(), decoder, nullptr));
}

double MediaStream::FilmLength() const { return std::max<double>(_film->duration, 0) / AV_TIME_BASE; }

double MediaStream::TimeOf(const AVFrame& frame) const {
    if (frame.best_effort_timestamp == AV_NOPTS_VALUE) return 0;
    const double start = _film->start_time == AV_NOPTS_VALUE ? 0 : static_cast<double>(_film->start_time);
    return frame.best_effort_timestamp * av_q2d(_stream->time_base) - start / AV_TIME_BASE;
}

MediaFrame MediaStream::Next() {
    MediaFrame frame(av_frame_alloc());
    while (avcodec_receive_frame(_codec.get(), frame.get()) < 0)
        if (!Feed()) return nullptr;
    return frame;
}

// Hands the decoder its next packet, and after the last one the word that none will come.
bool MediaStream::Feed() {
    if (_drained) return false;
    const MediaPointer<AVPacket, av_packet_free> packet(av_packet_alloc());
    _drained = av_read_frame(_film.get(), packet.get()) < 0;
    if (_drained || packet->stream_index == _stream->index)
        avcodec_send_packet(_codec.get(), _drained ? nullptr : packet.get());
    return true;
}

int MediaStream::Read(void* self, uint8_t* buffer, int size) {
    auto& stream = *static_cast<MediaStream*>(self);
    const size_t count = stream._bytes.copy(reinterpret_cast<char*>(buffer), size, stream._offset);
    stream._offset += count;
    return count > 0 ? static_cast<int>(count) : AVERROR_EOF;
}

// FFmpeg only asks for the size, or for a place counted from the beginning.
int64_t MediaStream::Seek(void* self, int64_t offset, int whence) {
    auto& stream = *static_cast<MediaStream*>(self);
    const auto size = std::ssize(stream._bytes);
    if (whence & AVSEEK_SIZE) return size;
    if ((whence & ~AVSEEK_FORCE) != SEEK_SET || offset < 0 || offset > size) return AVERROR(EINVAL);
    return stream._offset = offset;
}

void MediaStream::FreeReader(AVIOContext** reader) {
    av_freep(&(*reader)->buffer);
    avio_context_free(reader);
}
