#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// The picture of a mystery location's level, which is read from the streaming folder when it is needed.
class LevelPreview : public Component {
public:
    void Show(std::string_view levelID);  // the frame stays empty for a level without a picture
    static Asset<Sprite> GetMinigamePreview(std::string_view fileName);

    Ref<Image> image;

    static void Describe(Class<LevelPreview>& table);
};
