#pragma once

#include "engine/widgets/controls/ScrollBar.h"

namespace Root {

class Image;
struct ScrollbarSkin;

// A scroll bar that can take a skin.
class Scrollbar : public ScrollBar {
public:
    virtual void UISkin(const ScrollbarSkin& skin);

    Ref<Image> background, handle;

    static void Describe(Class<Scrollbar>& table);
};

}  // namespace Root
