/*
 * Encodes a short film with FFmpeg: MPEG-4 pictures and PCM sound in a Matroska container. Both
 * encoders are opened and their streams described before the header is written; then a picture and
 * its stretch of sound take turns, and the trailer comes last. The frames are computed from their
 * index alone, so the content is known to a test beforehand. Error codes that go through `Check`
 * become exceptions.
 */
#include "support/TestFilm.h"

#include <algorithm>
#include <stdexcept>

#include "engine/video/MediaStream.h"

namespace {

// Ten pictures at ten a second make one second. Both sides are even because YUV 4:2:0 halves them
// for colour.
constexpr int WIDTH = 66, HEIGHT = 48, PICTURES = 10, RATE = 8000;

using Encoder = MediaPointer<AVCodecContext, avcodec_free_context>;

void Check(int code) {
    if (code < 0) throw std::runtime_error("the test film cannot be written");
}

Encoder PictureEncoder() {
    Encoder encoder(avcodec_alloc_context3(avcodec_find_encoder(AV_CODEC_ID_MPEG4)));
    encoder->width = WIDTH;
    encoder->height = HEIGHT;
    encoder->pix_fmt = AV_PIX_FMT_YUV420P;
    // One tick is one picture, so a picture's index serves as its time stamp.
    encoder->time_base = {1, PICTURES};
    return encoder;
}

Encoder SoundEncoder() {
    Encoder encoder(avcodec_alloc_context3(avcodec_find_encoder(AV_CODEC_ID_PCM_S16LE)));
    av_channel_layout_default(&encoder->ch_layout, 2);
    encoder->sample_rate = RATE;
    encoder->sample_fmt = AV_SAMPLE_FMT_S16;
    encoder->time_base = {1, RATE};
    return encoder;
}

AVStream* AddStream(AVFormatContext* film, AVCodecContext* encoder) {
    AVStream* const stream = avformat_new_stream(film, nullptr);
    // Opened before its parameters are copied, since opening may still fill some in.
    Check(avcodec_open2(encoder, nullptr, nullptr));
    Check(avcodec_parameters_from_context(stream->codecpar, encoder));
    stream->avg_frame_rate = av_inv_q(encoder->time_base);
    return stream;
}

MediaFrame PictureAt(int index) {
    MediaFrame frame(av_frame_alloc());
    frame->width = WIDTH;
    frame->height = HEIGHT;
    frame->format = AV_PIX_FMT_YUV420P;
    frame->pts = index;
    Check(av_frame_get_buffer(frame.get(), 0));
    // Rows can be padded beyond the 66 pixels, hence `linesize`. Pictures 0 to 4 get the luma of
    // white and 5 to 9 that of black.
    std::fill_n(frame->data[0], frame->linesize[0] * HEIGHT, index < PICTURES / 2 ? 235 : 16);
    // 128 is neutral colour, and these planes have only 24 rows.
    for (const int plane : {1, 2}) std::fill_n(frame->data[plane], frame->linesize[plane] * HEIGHT / 2, 128);
    return frame;
}

MediaFrame Sound(int index) {
    MediaFrame frame(av_frame_alloc());
    av_channel_layout_default(&frame->ch_layout, 2);
    frame->format = AV_SAMPLE_FMT_S16;
    // 8000 / 10 gives 800 samples per channel, so the time stamps run 0, 800, 1600.
    frame->nb_samples = RATE / PICTURES;
    frame->pts = index * frame->nb_samples;
    Check(av_frame_get_buffer(frame.get(), 0));
    // Both channels lie interleaved in one plane, hence twice the samples; 8192 is a quarter of
    // 32768.
    std::fill_n(reinterpret_cast<int16_t*>(frame->data[0]), 2 * frame->nb_samples, 8192);
    return frame;
}

void Write(AVFormatContext* film, AVStream* stream, AVCodecContext* encoder, const MediaFrame& frame) {
    Check(avcodec_send_frame(encoder, frame.get()));
    const MediaPointer<AVPacket, av_packet_free> packet(av_packet_alloc());
    // One frame may yield no packet or several, so the encoder is asked until it has none.
    while (avcodec_receive_packet(encoder, packet.get()) == 0) {
        // The muxer may set another time base for the stream when it writes the header, so stamps
        // in the encoder's ticks have to be converted.
        av_packet_rescale_ts(packet.get(), encoder->time_base, stream->time_base);
        packet->stream_index = stream->index;
        Check(av_interleaved_write_frame(film, packet.get()));
    }
}

}  // namespace

void WriteTestFilm(const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    AVFormatContext* film = nullptr;
    Check(avformat_alloc_output_context2(&film, nullptr, "matroska", nullptr));
    const Encoder pictures = PictureEncoder(), sound = SoundEncoder();
    AVStream* const pictureStream = AddStream(film, pictures.get());
    AVStream* const soundStream = AddStream(film, sound.get());

    Check(avio_open(&film->pb, file.c_str(), AVIO_FLAG_WRITE));
    Check(avformat_write_header(film, nullptr));
    for (int index = 0; index < PICTURES; ++index) {
        Write(film, pictureStream, pictures.get(), PictureAt(index));
        Write(film, soundStream, sound.get(), Sound(index));
    }
    Check(av_write_trailer(film));
    avio_closep(&film->pb);
    avformat_free_context(film);
}
