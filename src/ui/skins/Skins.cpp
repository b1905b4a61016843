/*
 * Copies looks from template widgets into skin records, and puts an image record back onto an
 * image. Compound widgets go through ForEachPart, which hands their image parts and the matching
 * records to the small loaders below. Loading raises the change flags and ApplyTo writes only what
 * is flagged, so sprites and colours can be loaded apart from each other.
 */
#include "ui/skins/Skins.h"

#include "engine/data/Class.h"
#include "engine/widgets/Outline.h"
#include "ui/skins/SkinParts.h"
#include "ui/widgets/Text.h"

namespace Root {

namespace {

void LoadSprite(const Image& image, ImageSkin& settings) { settings.LoadSpriteFromTemplate(&image); }
void LoadColor(const Image& image, ImageSkin& settings) { settings.LoadColorFromTemplate(&image); }

void LoadSpriteAndColor(const Image& image, ImageSkin& settings) {
    LoadSprite(image, settings);
    LoadColor(image, settings);
}

}  // namespace

// The change flags aren't in the table, so a record filled through it keeps them false, and
// SkinableManager::GetImage lets a skin's sprite replace it.
void ImageSkin::Describe(Class<ImageSkin>& table) {
    table.Field<&ImageSkin::sprite>();
    table.Field<&ImageSkin::color>();
}

void ImageSkin::LoadSpriteFromTemplate(const ::Image* image) {
    if (!image) return;
    // Flagged even if the template's image has no sprite: ApplyTo then clears the target's sprite.
    // SetSprite, in contrast, ignores an empty one.
    changeSprite = true;
    sprite = image->sprite;
    type = image->type;
}

void ImageSkin::LoadColorFromTemplate(const ::Image* image) {
    if (!image) return;
    changeColor = true;
    color = image->color;
}

void ImageSkin::SetSprite(Asset<Sprite> newSprite) {
    if (!newSprite) return;
    changeSprite = true;
    sprite = std::move(newSprite);
}

void ImageSkin::ApplyTo(::Image& image) const {
    if (changeSprite) {
        image.sprite = sprite;
        image.type = type;
    }
    if (changeColor) image.color = color;
}

void TextSkin::LoadFromTemplate(const Text* text) {
    if (!text) return;
    changeColor = changeSize = changeStyle = changeOutline = true;
    textFont = text->font;
    textColor = text->color;
    textSize = text->size;
    style = text->style;

    const auto* outline = text->object->Get<Outline>();
    const bool outlined = outline && outline->IsEnabled();
    // A missing or disabled outline is recorded as width 0 and clear colours while changeOutline
    // is true, so it counts as a change to no outline.
    outlineWidth = outlined ? outline->width : 0;
    outlineColor = outlined ? outline->color : Color::CLEAR;
    shadow = outlined ? outline->shadow : Vec2{};
    shadowColor = outlined ? outline->shadowColor : Color::CLEAR;
}

void ButtonSkin::LoadSpritesFromTemplate(const Button& button) { ForEachPart(BUTTON_PARTS, button, *this, LoadSprite); }

void ButtonSkin::LoadColorsFromTemplate(const Button& button) {
    // Button::UISkin takes these state colours only if the background's changeColor is set, which
    // the pass below does when the template has a background.
    backgroundColorBlock = button.colors;
    ForEachPart(BUTTON_PARTS, button, *this, LoadColor);
}

void PanelSkin::LoadSpritesFromTemplate(const Panel& panel) { ForEachPart(PANEL_PARTS, panel, *this, LoadSprite); }
void PanelSkin::LoadColorsFromTemplate(const Panel& panel) { ForEachPart(PANEL_PARTS, panel, *this, LoadColor); }

void SliderSkin::LoadFromTemplate(const Slider& slider) {
    LoadImagesFromTemplate(slider);
    LoadParamsFromTemplate(slider);
}

void SliderSkin::LoadImagesFromTemplate(const Slider& slider) {
    ForEachPart(SLIDER_PARTS, slider, *this, LoadSpriteAndColor);
}

void SliderSkin::LoadParamsFromTemplate(const Slider& slider) {
    changeSliderType = true;
    sliderDirection = slider.direction;
    // Without a fill the direction is still recorded, and the fill settings keep their earlier
    // values. The fill's image type isn't read here: it comes with the sprite in
    // LoadImagesFromTemplate.
    if (!slider.fill) return;
    fillMethod = slider.fill->fillMethod;
    fillOrigin = slider.fill->fillOrigin;
    clockwise = slider.fill->clockwise;
}

void ScrollbarSkin::LoadFromTemplate(const Scrollbar& scrollbar) {
    LoadImagesFromTemplate(scrollbar);
    LoadParamsFromTemplate(scrollbar);
}

void ScrollbarSkin::LoadImagesFromTemplate(const Scrollbar& scrollbar) {
    ForEachPart(SCROLLBAR_PARTS, scrollbar, *this, LoadSpriteAndColor);
}

void ScrollbarSkin::LoadParamsFromTemplate(const Scrollbar& scrollbar) { sliderDirection = scrollbar.direction; }

void CheckboxSkin::LoadFromTemplate(const Checkbox& checkbox) {
    ForEachPart(CHECKBOX_PARTS, checkbox, *this, LoadSpriteAndColor);
}

}  // namespace Root
