#pragma once

#include "engine/scene/Component.h"

namespace Root {

class Image;
class Text;
struct PanelSkin;

// A plate that can take a skin.
class Panel : public Component {
public:
    virtual void UISkin(const PanelSkin& skin);

    Ref<Image> background, frame;  // a skin switches off those that it leaves without a sprite
    Ref<Text> text;

    static void Describe(Class<Panel>& table);
};

}  // namespace Root
