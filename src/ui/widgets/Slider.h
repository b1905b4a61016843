#pragma once

#include "engine/widgets/controls/Slider.h"

class RadialSliderHandle;

namespace Root {

class Image;
struct SliderSkin;

// A slider that can take a skin.
class Slider : public ::Slider {
public:
    bool IsFullyVisible() const;
    virtual void UISkin(const SliderSkin& skin);

    Ref<Image> background, foreground, handle, fill;
    Ref<RadialSliderHandle> radialSliderHandle;

    static void Describe(Class<Slider>& table);
};

}  // namespace Root
