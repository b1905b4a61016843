#pragma once

#include "engine/widgets/Image.h"

namespace Root {

struct ImageSkin;

// An image that can take a skin.
class Image : public ::Image {
public:
    // One that is left without a sprite is disabled, and no later skin enables it again.
    virtual void UISkin(const ImageSkin& skin);
};

}  // namespace Root
