#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class SoundClip;
class SoundSource;

// The game's music and sounds.
class AudioManager : public Component {
public:
    void Init();

    // Plays the pieces in turn, for ever. A list that is playing goes on where it is.
    void SetPlaylist(std::vector<Asset<SoundClip>> pieces, float duration);

protected:
    void OnFrame() override;

private:
    Ref<SoundSource> _music;
    std::vector<Asset<SoundClip>> _playlist;
    size_t _nextPiece = 0;
};
