#pragma once

#include "engine/scene/Component.h"

class Image;

// The picture of a mystery location's level, which is read from the streaming folder when it is needed.
class LevelPreview : public Component {
public:
    void Show(std::string_view levelID);  // the frame stays empty for a level without a picture

    Ref<Image> image;

    static void Describe(Class<LevelPreview>& table);
};
