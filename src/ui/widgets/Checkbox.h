#pragma once

#include "engine/widgets/controls/Toggle.h"

namespace Root {

class Image;
struct CheckboxSkin;

// A toggle that can take a skin.
class Checkbox : public Toggle {
public:
    bool IsFullyVisible() const;
    virtual void UISkin(const CheckboxSkin& skin);

    Ref<Image> background, checkmark, frame;

    static void Describe(Class<Checkbox>& table);
};

}  // namespace Root
