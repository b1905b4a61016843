#pragma once

#include <filesystem>
#include <future>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/StreamingTexture.h"
#include "engine/scene/SceneEvent.h"
#include "engine/sound/Mixer.h"
#include "engine/video/VideoClip.h"

// Plays a film once, with its sound and in real time, into a texture. Disabled or inactive, it stops.
class VideoPlayer : public Drawable {
public:
    VideoPlayer();

    // Either stops what is playing.
    void SetClip(Asset<VideoClip> clip);
    void SetFile(std::filesystem::path file);
    const Asset<VideoClip>& Clip() const { return _clip; }

    void Prepare();  // in the background, up to the first picture; it ends prepared or failed
    void Play();     // prepares first where it has to
    void Stop();     // without a notice; the last picture stays in the texture

    bool IsPrepared() const { return _film != nullptr; }
    bool IsPlaying() const { return _playing; }  // from `Play` to the end or a failure
    bool Failed() const { return !_error.empty(); }
    const std::string& Error() const { return _error; }  // also a warning in the log
    float Length() const;                                // seconds; 0 unless it is prepared

    Rect Bounds() const override;
    void Draw(Painter& painter) override;
    bool IsDrawnBy(const Camera& camera) const override;

    Asset<StreamingTexture> target;  // for a widget to show; when none is set, preparing makes one of the film's size
    Ref<Camera> backdropOf;          // the film fills this camera's view, behind all else and whatever its layers are
    bool playAtStart = false;        // each time it is enabled and has a film
    float volume = 1;
    SceneEvent<> onEnded, onFailed;

    static void Describe(Class<VideoPlayer>& table);

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

private:
    struct Film;
    struct Delivery {  // what a worker thread hands back
        std::shared_ptr<Film> film;
        std::optional<Bitmap> picture;
        bool isOver = false;
    };

    void Receive(Delivery delivery);
    void AskForPicture();
    void Fail(std::string_view reason);

    Asset<VideoClip> _clip;
    std::filesystem::path _file;
    std::shared_ptr<Film> _film;
    std::future<Delivery> _job;  // at most one at a time uses the film's decoder
    bool _playing = false;
    std::optional<double> _began;  // on the mixer's clock, so that picture and sound rest together
    Vec2 _pictureSize;
    Voice _voice;
    std::string _error;
};
