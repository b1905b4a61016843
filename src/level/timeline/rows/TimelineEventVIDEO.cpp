/*
 * Plays a clip behind the gameplay camera, which meanwhile draws only the UI layer, and silences
 * the music. Play saves the camera layers and the volume, and Release puts them back and removes
 * the player.
 */
#include "level/timeline/rows/TimelineEventVIDEO.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/video/VideoPlayer.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/camera/CameraManager.h"

TimelineEventVIDEO::TimelineEventVIDEO(Timeline& timeline, Row cells) : TimelineEvent(timeline, std::move(cells)) {
    if (row.args.empty()) Error("Timeline Event VIDEO got empty arg. It should be name of video.");
}

void TimelineEventVIDEO::Play() {
    TimelineEvent::Play();
    const auto clip = Resources::Load<VideoClip>("Movies/" + row.Arg());
    if (!clip) {
        Error(Concat("Couldn't find video of name ", row.Arg(), " in Video Clips in resources!"));
        return Finish();
    }

    Camera& camera = *M::CM()->gameplayCamera;
    _layersBefore = std::exchange(camera.layers, LayerMask{Layer::UI});
    _musicVolumeBefore = M::AM()->MusicVolume();
    M::AM()->SetMusicVolume(0);

    _player = camera.object->Add<VideoPlayer>();
    _player->backdropOf = &camera;
    // The end of the film and a failure both go through Skip, so either way the scene and the
    // music are restored before the row ends.
    _player->onEnded.Subscribe(this, &TimelineEventVIDEO::Skip);
    _player->onFailed.Subscribe(this, &TimelineEventVIDEO::Skip);
    _player->SetClip(clip);
    _player->Play();
}

void TimelineEventVIDEO::Skip() {
    Release();
    TimelineEvent::Skip();
}

void TimelineEventVIDEO::Release() {
    // A row whose clip was missing or that has not played has changed nothing, so there is nothing
    // to restore.
    if (!_player) return;
    _player->backdropOf->layers = _layersBefore;
    _player->Destroy();
    AudioManager* const audio = M::AM();
    if (!audio) return;
    if (audio->MusicVolume() == 0) audio->SetMusicVolume(_musicVolumeBefore);  // or the player has set it meanwhile
    audio->RestartMusic();
}
