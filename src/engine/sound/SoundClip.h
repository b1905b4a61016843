#pragma once

#include "engine/resources/Resources.h"

class Samples;

// A sound or a piece of music. Its name and length are known at once, also without a sound device.
class SoundClip {
public:
    static constexpr std::string_view ENDINGS[] = {".ogg", ".wav"};
    static Asset<SoundClip> Load(AssetFile file);

    SoundClip(AssetFile file, float length);

    const std::string& Name() const { return _name; }
    float Length() const { return _length; }  // seconds

    // For the mixer; none without a device. They are decoded on the worker threads: a short clip's when it is loaded,
    // a long one's for as long as it plays.
    std::shared_ptr<const Samples> GetSamples();

private:
    std::string _name;
    float _length;
    std::shared_ptr<const AssetFile> _file;
    std::weak_ptr<const Samples> _samples;
    std::shared_ptr<const Samples> _keptSamples;
};
