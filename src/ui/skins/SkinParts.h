/*
 * Ties the images of each widget class to the settings in its skin record by pairs of member
 * pointers. `ForEachPart` resolves the pairs against one widget and one record, so all code that
 * walks a table treats the same parts in the same order. An image without a row is passed over
 * silently.
 */
#pragma once

#include "ui/skins/Skins.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Checkbox.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Panel.h"
#include "ui/widgets/Scrollbar.h"
#include "ui/widgets/Slider.h"

// Which image of a widget goes with which part of its record, for loading and for applying.
namespace Root {

template <class Widget, class Skin>
struct SkinPart {
    // Names a member without an object, which lets one constant table serve all widgets of the
    // class.
    Ref<Image> Widget::*image;
    ImageSkin Skin::*settings;
};

// Rows hold images only; the button's text is loaded separately, in `ButtonSkinTemplate::Fill`.
constexpr SkinPart<Button, ButtonSkin> BUTTON_PARTS[] = {
    {&Button::selectionFrame, &ButtonSkin::selectionFrameSettings},
    {&Button::background, &ButtonSkin::backgroundImageSettings},
    {&Button::frame, &ButtonSkin::frameSettings},
    {&Button::shadow, &ButtonSkin::shadowSettings},
    {&Button::shine, &ButtonSkin::shineSettings},
    {&Button::highlight, &ButtonSkin::highlightSettings},
    {&Button::icon, &ButtonSkin::iconSettings},
};

constexpr SkinPart<Panel, PanelSkin> PANEL_PARTS[] = {
    {&Panel::background, &PanelSkin::backgroundImageSettings},
    {&Panel::frame, &PanelSkin::frameSettings},
};

constexpr SkinPart<Slider, SliderSkin> SLIDER_PARTS[] = {
    {&Slider::background, &SliderSkin::background},
    {&Slider::foreground, &SliderSkin::foreground},
    {&Slider::fill, &SliderSkin::fill},
    {&Slider::handle, &SliderSkin::handle},
};

constexpr SkinPart<Scrollbar, ScrollbarSkin> SCROLLBAR_PARTS[] = {
    {&Scrollbar::background, &ScrollbarSkin::background},
    {&Scrollbar::handle, &ScrollbarSkin::handle},
};

constexpr SkinPart<Checkbox, CheckboxSkin> CHECKBOX_PARTS[] = {
    {&Checkbox::background, &CheckboxSkin::background},
    {&Checkbox::checkmark, &CheckboxSkin::checkmark},
    {&Checkbox::frame, &CheckboxSkin::frame},
};

// Calls `visit(image, settings)` for each part that the widget has.
void ForEachPart(const auto& parts, const auto& widget, auto& skin, auto visit) {
    // A button with only a background and an icon gets two visits from seven rows. The settings of
    // absent images are not touched.
    for (const auto& part : parts)
        if (Image* image = widget.*part.image) std::invoke(visit, *image, skin.*part.settings);
}

}  // namespace Root
