#pragma once

#include "engine/base/Math.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// Makes sprites of the picture files in the streaming folder. Their pivot is the lower left corner.
class StreamingAssetsManager : public Component {
public:
    // None, with a line in the log, when the file cannot be read. Bytes that are no picture give a blank of `size`.
    Asset<Sprite> LoadSpriteFromFileBytes(std::string_view directoryPath, std::string_view fileName, Vec2 size) const;

    // Reads in the background. The image gets a blank of `size` when there is no such picture.
    Routine SetSpriteOnImage(std::string directoryPath, std::string fileName, Vec2 size, Ref<Image> image);
};
