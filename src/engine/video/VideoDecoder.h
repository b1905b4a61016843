#pragma once

#include <memory>
#include <optional>

#include "engine/graphics/Bitmap.h"
#include "engine/video/VideoClip.h"

// Turns a film into pictures and sound. It is for worker threads, one at a time.
class VideoDecoder {
public:
    explicit VideoDecoder(Asset<const VideoClip> clip);  // throws when it holds no picture
    ~VideoDecoder();

    // The picture that is due at that time, unless it is still the one given last. Time never goes back.
    std::optional<Bitmap> Advance(double seconds);
    bool IsOverAt(double seconds) const;
    double Length() const;

    std::vector<int16_t> DecodeSound() const;  // whole, in the mixer's format; empty for a silent film

private:
    struct Pictures;

    Asset<const VideoClip> _clip;
    std::unique_ptr<Pictures> _pictures;
};
