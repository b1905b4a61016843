#include "engine/video/VideoDecoder.h"

extern "C" {
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <stdexcept>
#include <utility>

#include "engine/sound/Mixer.h"
#include "engine/video/MediaStream.h"

namespace {

constexpr int SMALLEST_HIGH_DEFINITION = 720;  // lines; from here on, films that do not say so use BT.709 colours

MediaFrame NewSoundFrame() {
    MediaFrame frame(av_frame_alloc());
    av_channel_layout_default(&frame->ch_layout, Mixer::CHANNELS);
    frame->sample_rate = Mixer::RATE;
    frame->format = AV_SAMPLE_FMT_S16;
    return frame;
}

}  // namespace

struct VideoDecoder::Pictures {
    explicit Pictures(std::string_view bytes) : stream(bytes, AVMEDIA_TYPE_VIDEO) {}
    ~Pictures() { sws_freeContext(converter); }

    Bitmap Convert(const AVFrame& frame);

    MediaStream stream;
    MediaFrame upcoming;
    SwsContext* converter = nullptr;
    bool hasBegun = false;
};

Bitmap VideoDecoder::Pictures::Convert(const AVFrame& frame) {
    converter =
        sws_getCachedContext(converter, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                             frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter) throw std::runtime_error("its colours cannot be converted");
    const bool isHigh = frame.colorspace == AVCOL_SPC_UNSPECIFIED && frame.height >= SMALLEST_HIGH_DEFINITION;
    const int* const colors = sws_getCoefficients(isHigh ? SWS_CS_ITU709 : static_cast<int>(frame.colorspace));
    sws_setColorspaceDetails(converter, colors, frame.color_range == AVCOL_RANGE_JPEG, colors, 1, 0, 1 << 16, 1 << 16);

    // Into a frame of FFmpeg's own, since it writes beyond the ends of rows.
    const MediaFrame converted(av_frame_alloc());
    if (sws_scale_frame(converter, converted.get(), &frame) < 0) throw std::runtime_error("a picture is broken");
    Bitmap picture(frame.width, frame.height);
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(reinterpret_cast<Pixel*>(converted->data[0] + y * converted->linesize[0]), picture.width,
                    picture.Row(y));
    return picture;
}

VideoDecoder::VideoDecoder(Asset<const VideoClip> clip)
    : _clip(std::move(clip)), _pictures(std::make_unique<Pictures>(_clip->file.bytes)) {
    if (_pictures->stream.Exists()) _pictures->upcoming = _pictures->stream.Next();
    if (!_pictures->upcoming) throw std::runtime_error("it holds no picture");
}

VideoDecoder::~VideoDecoder() = default;

std::optional<Bitmap> VideoDecoder::Advance(double seconds) {
    auto& [stream, upcoming, converter, hasBegun] = *_pictures;
    MediaFrame due;
    while (upcoming && (!std::exchange(hasBegun, true) || stream.TimeOf(*upcoming) <= seconds))
        due = std::exchange(upcoming, stream.Next());
    return due ? std::optional(_pictures->Convert(*due)) : std::nullopt;
}

bool VideoDecoder::IsOverAt(double seconds) const { return !_pictures->upcoming && seconds >= Length(); }
double VideoDecoder::Length() const { return _pictures->stream.FilmLength(); }

std::vector<int16_t> VideoDecoder::DecodeSound() const {
    MediaStream stream(_clip->file.bytes, AVMEDIA_TYPE_AUDIO);
    const MediaPointer<SwrContext, swr_free> converter(swr_alloc());
    std::vector<int16_t> values;
    while (const MediaFrame frame = stream.Exists() ? stream.Next() : nullptr) {
        if (frame->ch_layout.order == AV_CHANNEL_ORDER_UNSPEC)
            av_channel_layout_default(&frame->ch_layout, frame->ch_layout.nb_channels);
        const MediaFrame converted = NewSoundFrame();
        if (swr_convert_frame(converter.get(), converted.get(), frame.get()) < 0) break;
        const auto* first = reinterpret_cast<const int16_t*>(converted->data[0]);
        values.insert(values.end(), first, first + converted->nb_samples * Mixer::CHANNELS);
    }
    return values;
}
