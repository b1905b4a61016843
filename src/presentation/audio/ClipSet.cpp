/*
 * Finds clips by name in a table that Init builds from the list, so Init must run before GetAudio
 * and again after the list changes.
 */
#include "presentation/audio/ClipSet.h"

#include "engine/data/Class.h"

template class Registered<ClipSet>;

void ClipSet::Describe(Class<ClipSet>& table) { table.Field<&ClipSet::clips>(); }

void ClipSet::Init() {
    _clipsDictionary.clear();
    // Of two clips with the same name, the later one stays.
    for (const Asset<SoundClip>& clip : clips)
        if (clip) _clipsDictionary[clip->Name()] = clip;
}

Asset<SoundClip> ClipSet::GetAudio(std::string_view animation, std::string_view actor) const {
    const auto found = _clipsDictionary.find(Concat(actor, actor.empty() ? "" : "_", animation));
    return found != _clipsDictionary.end() ? found->second : nullptr;
}
