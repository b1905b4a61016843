#pragma once

#include "engine/resources/Resources.h"

class Samples;
class SoundStream;

// A sound or a piece of music. Its name and length are known at once, also without a sound device.
class SoundClip {
public:
    static constexpr std::string_view ENDINGS[] = {".ogg", ".wav"};
    static Asset<SoundClip> Load(AssetFile file);

    SoundClip(AssetFile file, float length);

    const std::string& Name() const { return _name; }
    float Length() const { return _length; }  // seconds

    // For the mixer; none without a device. A short clip is decoded on a worker thread when it is loaded, a long one
    // while it is read.
    std::unique_ptr<SoundStream> Stream(double fromSeconds = 0);

private:
    const std::shared_ptr<const Samples>& Decoded();

    std::string _name;
    float _length;
    bool _isDecodedAsItPlays;
    std::shared_ptr<const AssetFile> _file;
    std::shared_ptr<const Samples> _samples;
};
