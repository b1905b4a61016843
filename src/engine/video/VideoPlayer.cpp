#include "engine/video/VideoPlayer.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/data/Class.h"
#include "engine/files/Files.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/video/VideoDecoder.h"

template class Registered<VideoPlayer>;

struct VideoPlayer::Film {
    explicit Film(Asset<const VideoClip> clip) : decoder(std::move(clip)), length(decoder.Length()) {}

    VideoDecoder decoder;
    const double length;
    std::shared_ptr<Samples> sound;
};

namespace {

Asset<VideoClip> ReadClip(const std::filesystem::path& file) {
    if (file.empty()) throw std::runtime_error("none was set");
    auto bytes = Files::Read(file);
    if (!bytes) throw std::runtime_error("the file cannot be read");
    return VideoClip::Load({.bytes = std::move(*bytes)});
}

}  // namespace

void VideoPlayer::Describe(Class<VideoPlayer>& table) {
    table.Base<Drawable>();
    table.Field("clip", &VideoPlayer::Clip, &VideoPlayer::SetClip);
    table.Field<&VideoPlayer::backdropOf>();
    table.Field<&VideoPlayer::playAtStart>();
    table.Field<&VideoPlayer::volume>();
    table.Field<&VideoPlayer::onEnded>();
    table.Field<&VideoPlayer::onFailed>();
    table.Operation("Play", &VideoPlayer::Play);
    table.Operation("Stop", &VideoPlayer::Stop);
}

VideoPlayer::VideoPlayer() { sortingOrder = std::numeric_limits<int>::min(); }

void VideoPlayer::SetClip(Asset<VideoClip> clip) {
    Stop();
    _clip = std::move(clip);
    _file.clear();
}

void VideoPlayer::SetFile(std::filesystem::path file) {
    SetClip(nullptr);
    _file = std::move(file);
}

void VideoPlayer::Prepare() {
    if (_film || _job.valid()) return;
    _error.clear();
    _job = Workers::Run([clip = _clip, file = _file, withSound = Mixer::IsOpen()] {
        const auto film = std::make_shared<Film>(clip ? clip : ReadClip(file));
        if (withSound) (film->sound = std::make_shared<Samples>())->Fill(film->decoder.DecodeSound());
        return Delivery{film, film->decoder.Advance(0)};
    });
}

void VideoPlayer::Play() {
    if (!IsEnabled() || !object->IsActiveInHierarchy()) return;  // it may not have had its enabled call yet
    Prepare();
    _playing = true;
}

void VideoPlayer::Stop() {
    _film.reset();
    _job = {};
    _playing = false;
    _began.reset();
    _voice = {};
    _error.clear();
}

float VideoPlayer::Length() const { return _film ? _film->length : 0; }

void VideoPlayer::OnEnabled() {
    if (playAtStart && (_clip || !_file.empty())) Play();
}

void VideoPlayer::OnFrame() {
    if (_job.valid() && Workers::IsReady(_job)) {
        Delivery delivery;
        try {
            delivery = _job.get();
        } catch (const std::exception& failure) {
            return Fail(failure.what());
        }
        Receive(std::move(delivery));
    }
    if (_playing && _film && !_job.valid()) AskForPicture();
    _voice.SetVolume(Clamp01(volume));
}

void VideoPlayer::Receive(Delivery delivery) {
    _film = std::move(delivery.film);
    if (const auto& picture = delivery.picture) {
        _pictureSize = {static_cast<float>(picture->width), static_cast<float>(picture->height)};
        if (!target) target = std::make_shared<StreamingTexture>(picture->width, picture->height);
        target->Update(&picture->pixels[0].r, picture->width, picture->height, picture->width * sizeof(Pixel));
    }
    if (!delivery.isOver) return;
    Stop();
    onEnded.Raise();
}

void VideoPlayer::AskForPicture() {
    if (!_began) {
        _began = Mixer::Now();
        if (_film->sound) _voice = Voice(SoundStream::Of(_film->sound), SoundGroup::Sounds, Clamp01(volume));
    }
    const double shownAt = Mixer::Now() - *_began + Time::RealDelta();  // it arrives a frame from now
    _job = Workers::Run([film = _film, shownAt] {
        return Delivery{film, film->decoder.Advance(shownAt), film->decoder.IsOverAt(shownAt)};
    });
}

void VideoPlayer::Fail(std::string_view reason) {
    Stop();
    const std::string source = _clip ? _clip->file.source : _file.string();
    _error = Concat("The film ", Quoted(source), " cannot be played: ", reason);
    Log::Warning(_error);
    onFailed.Raise();
}

Rect VideoPlayer::Bounds() const { return backdropOf ? backdropOf->View() : Rect{}; }
bool VideoPlayer::IsDrawnBy(const Camera& camera) const { return &camera == backdropOf && _film && target; }

void VideoPlayer::Draw(Painter& painter) {
    const Rect view = Bounds();
    const float scale = std::max(view.Width() / _pictureSize.x, view.Height() / _pictureSize.y);
    painter.SetTransform({});
    painter.Draw(*target, Rect::Around(view.Center(), _pictureSize * scale));
}
