#pragma once

#include "engine/scene/Layer.h"
#include "level/timeline/TimelineEvent.h"

class VideoPlayer;

// VIDEO: a film in place of the scene and its music, behind the interface.
class TimelineEventVIDEO final : public TimelineEvent {
public:
    TimelineEventVIDEO(Timeline& timeline, Row row);

    void Play() override;
    void Skip() override;
    void Release() override;  // brings back the scene and the music

private:
    Ref<VideoPlayer> _player;  // while the film runs
    LayerMask _layersBefore;
    float _musicVolumeBefore = 0;
};
