#include "presentation/audio/AudioManager.h"

#include "core/C.Constants.h"
#include "engine/data/Class.h"
#include "engine/files/Store.h"
#include "engine/sound/SoundSource.h"

template class Registered<AudioManager>;

void AudioManager::Init() {
    _music = object->Add<SoundSource>();
    _music->SetVolume(Store::GetFloat(C::MUSIC_VOLUME_KEY, C::DEFAULT_MUSIC_VOLUME));
}

void AudioManager::SetPlaylist(std::vector<Asset<SoundClip>> pieces, float) {
    if (pieces == _playlist) return;
    _playlist = std::move(pieces);
    _nextPiece = 0;
    if (_music) _music->Stop();
}

void AudioManager::OnFrame() {
    if (!_music || _music->IsPlaying() || _playlist.empty()) return;
    _music->SetClip(_playlist[_nextPiece++ % _playlist.size()]);
    _music->SetLoop(_playlist.size() == 1);
    _music->Play();
}
