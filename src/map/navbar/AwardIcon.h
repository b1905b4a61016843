#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
namespace Root {
class SkinableImage;
}

// A star, the critter or the crown of a level button: a slot, and the icon that the button's animator brings into it.
class AwardIcon : public Component {
public:
    void Init(Asset<Sprite> sprite);  // none: it has not been won

    Ref<Image> iconImage;
    Ref<Root::SkinableImage> background;

    static void Describe(Class<AwardIcon>& table);
};
