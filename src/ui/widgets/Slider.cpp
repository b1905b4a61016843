/*
 * Applies a skin to a slider's image parts and then, if the record is flagged for it, to the way
 * the fill is drawn.
 */
#include "ui/widgets/Slider.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraManager.h"
#include "ui/components/RadialSliderHandle.h"
#include "ui/skins/SkinParts.h"

template class Registered<Root::Slider>;

namespace Root {

void Slider::Describe(Class<Slider>& table) {
    table.Base<::Slider>();
    table.Field<&Slider::background>();
    table.Field<&Slider::foreground>();
    table.Field<&Slider::handle>();
    table.Field<&Slider::fill>();
    table.Field<&Slider::radialSliderHandle>();
}

bool Slider::IsFullyVisible() const { return M::CM()->IsFullyVisible(*object); }

void Slider::UISkin(const SliderSkin& skin) {
    ForEachPart(SLIDER_PARTS, *this, skin, &Image::UISkin);
    if (!skin.changeSliderType || !fill) return;
    // Set even if the fill's sprite isn't flagged, since ApplyTo sets the type only along with the
    // sprite.
    fill->type = skin.fill.type;
    fill->fillMethod = skin.fillMethod;
    fill->fillOrigin = skin.fillOrigin;
    fill->clockwise = skin.clockwise;
    // Without the override flag the slider keeps its own direction, though the record holds one.
    if (skin.overrideFillDirection) direction = skin.sliderDirection;
}

}  // namespace Root
