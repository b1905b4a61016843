#include "presentation/audio/ClipSet.h"

#include "engine/data/Class.h"

template class Registered<ClipSet>;

void ClipSet::Describe(Class<ClipSet>& table) { table.Field("clips", &ClipSet::clips); }

void ClipSet::Init() {
    _clipsDictionary.clear();
    for (const Asset<SoundClip>& clip : clips)
        if (clip) _clipsDictionary[clip->Name()] = clip;
}

Asset<SoundClip> ClipSet::GetClip(std::string_view name) const {
    const auto found = _clipsDictionary.find(name);
    return found != _clipsDictionary.end() ? found->second : nullptr;
}
