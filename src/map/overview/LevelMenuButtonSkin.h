#pragma once

#include <string_view>

#include "engine/scene/Component.h"

class Image;
namespace Root {
class SkinableText;
}

// Skins the parts of a button one by one, from the image and text skins whose names are type, part and state joined.
class LevelMenuButtonSkin : public Component {
public:
    void SetButtonState(std::string_view type, std::string_view state) const;

    Ref<Image> background, frame, shadow, shine, highlight, icon;  // any may be none
    Ref<Root::SkinableText> text;

    static void Describe(Class<LevelMenuButtonSkin>& table);
};
