/*
 * Copies the look of template widgets into the records of the game skin. `Init` hides the
 * template's object, then `FillRecords` finds the widget on it and passes it to the derived
 * class's `Fill` once for each entry in `types`. Image and text templates run `FillRecords` again
 * on `Refresh`, because their result depends on the language. The templates keep no copy of a
 * look: the widget is the source, and the record is overwritten on each run.
 */
#include "ui/skins/SkinTemplate.h"

#include "core/M.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinParts.h"
#include "ui/widgets/Text.h"

template class Registered<Root::ButtonSkinTemplate>;
template class Registered<Root::PanelSkinTemplate>;
template class Registered<Root::ImageSkinTemplate>;
template class Registered<Root::TextSkinTemplate>;
template class Registered<Root::SliderSkinTemplate>;
template class Registered<Root::ScrollbarSkinTemplate>;
template class Registered<Root::CheckboxSkinTemplate>;
template class Registered<Root::AnimationSkinTemplate>;

namespace Root {

// The object is only deactivated and not destroyed, since the widget on it is read after this and
// again at a refresh.
void SkinTemplate::Init() { object->SetActive(false); }

template <class Widget, class SkinType>
void SkinTemplateOf<Widget, SkinType>::Init() {
    SkinTemplate::Init();
    FillRecords();
}

template <class Widget, class SkinType>
void SkinTemplateOf<Widget, SkinType>::FillRecords() {
    // For animations `Widget` is `SkinTemplate`, so the lookup finds a template component on the
    // object and needs no real widget.
    const Widget* const widget = object->template Get<Widget>();
    if (!widget) return Log::Error(Path(), ": its object has no ", ClassInfo::NameOf(typeid(Widget)));
    // Without a game skin nothing is filled and nothing is logged. Two entries in `types` give two
    // records the same look.
    if (UIConfig* skin = M::UI()->GameSkin())
        for (const SkinType type : types) Fill(*skin->GetSkin(type, true), *widget);
}

// The bodies of `Init` and `FillRecords` exist only in this file, so each pair of widget and type
// used by a template class needs its line here, below those bodies.
template class SkinTemplateOf<Button, ButtonSkinType>;
template class SkinTemplateOf<Panel, PanelSkinType>;
template class SkinTemplateOf<Image, ImageSkinType>;
template class SkinTemplateOf<Text, TextSkinType>;
template class SkinTemplateOf<Slider, SliderSkinType>;
template class SkinTemplateOf<Scrollbar, ScrollbarSkinType>;
template class SkinTemplateOf<Checkbox, CheckboxSkinType>;
template class SkinTemplateOf<SkinTemplate, AnimationSkinType>;

void ButtonSkinTemplate::Describe(Class<ButtonSkinTemplate>& table) {
    table.Field<&ButtonSkinTemplate::types>();
    table.Field<&ButtonSkinTemplate::changeSprite>();
    table.Field<&ButtonSkinTemplate::changeColor>();
    table.Field<&ButtonSkinTemplate::changeText>();
}

void ButtonSkinTemplate::Fill(ButtonSkin& record, const Button& button) const {
    // The flags are independent, and a cleared one leaves its share of the record as it was.
    if (changeSprite) record.LoadSpritesFromTemplate(button);
    if (changeColor) record.LoadColorsFromTemplate(button);
    if (changeText) record.buttonText.LoadFromTemplate(button.text);
}

void PanelSkinTemplate::Describe(Class<PanelSkinTemplate>& table) {
    table.Field<&PanelSkinTemplate::types>();
    table.Field<&PanelSkinTemplate::changeSprite>();
    table.Field<&PanelSkinTemplate::changeColor>();
    table.Field<&PanelSkinTemplate::changeText>();
}

void PanelSkinTemplate::Fill(PanelSkin& record, const Panel& panel) const {
    if (changeSprite) record.LoadSpritesFromTemplate(panel);
    if (changeColor) record.LoadColorsFromTemplate(panel);
    // Despite its name, `buttonText` takes the panel's own text here.
    if (changeText) record.buttonText.LoadFromTemplate(panel.text);
}

void ImageSkinTemplate::Describe(Class<ImageSkinTemplate>& table) {
    table.Field<&ImageSkinTemplate::types>();
    table.Field<&ImageSkinTemplate::changeSprite>();
    table.Field<&ImageSkinTemplate::changeColor>();
    table.Field<&ImageSkinTemplate::languageDependent>();
    table.Field<&ImageSkinTemplate::languageSpriteType>();
}

void ImageSkinTemplate::Fill(ImageSkin& record, const Image& image) const {
    if (changeColor) record.LoadColorFromTemplate(&image);
    if (changeSprite) record.LoadSpriteFromTemplate(&image);
    // Comes last so that the language's picture replaces the image's own, even with `changeSprite`
    // off. Before the language manager is initialized the record keeps what it has, and `Refresh`
    // fills it later.
    if (languageDependent && M::LGM()->Initialized())
        record.SetSprite(M::LGM()->GetSpriteByType(languageSpriteType, C::LANGUAGE()));
}

void TextSkinTemplate::LanguageFontVariant::Describe(Class<LanguageFontVariant>& table) {
    table.Field<&LanguageFontVariant::language>();
    table.Field<&LanguageFontVariant::size>();
    table.Field<&LanguageFontVariant::style>();
}

void TextSkinTemplate::Describe(Class<TextSkinTemplate>& table) {
    table.Field<&TextSkinTemplate::types>();
    table.Field<&TextSkinTemplate::languageDependent>();
    table.Field<&TextSkinTemplate::languageVariants>();
}

void TextSkinTemplate::Fill(TextSkin& record, const Text& text) const {
    // Loaded first as the base; a matching variant then replaces only font, size and style.
    record.LoadFromTemplate(&text);
    if (!languageDependent) return;
    // There is no early exit, so of two variants for the current language with sizes 20 and 24,
    // the record ends up with 24.
    for (const LanguageFontVariant& variant : languageVariants) {
        if (variant.language != C::LANGUAGE()) continue;
        // The variant has no font of its own; the manager supplies the one for the language.
        record.textFont = M::LGM()->languageFont;
        record.textSize = variant.size;
        record.style = variant.style;
    }
}

void SliderSkinTemplate::Describe(Class<SliderSkinTemplate>& table) {
    table.Field<&SliderSkinTemplate::types>();
    table.Field<&SliderSkinTemplate::changeSliderType>();
}

void SliderSkinTemplate::Fill(SliderSkin& record, const Slider& slider) const {
    record.LoadImagesFromTemplate(slider);
    // With the flag off, the record takes the images but keeps its parameters.
    if (changeSliderType) record.LoadParamsFromTemplate(slider);
}

void ScrollbarSkinTemplate::Describe(Class<ScrollbarSkinTemplate>& table) {
    table.Field<&ScrollbarSkinTemplate::types>();
}

void ScrollbarSkinTemplate::Fill(ScrollbarSkin& record, const Scrollbar& scrollbar) const {
    record.LoadImagesFromTemplate(scrollbar);
}

void CheckboxSkinTemplate::Describe(Class<CheckboxSkinTemplate>& table) { table.Field<&CheckboxSkinTemplate::types>(); }

void CheckboxSkinTemplate::Fill(CheckboxSkin& record, const Checkbox& checkbox) const {
    record.LoadFromTemplate(checkbox);
}

void AnimationSkinTemplate::Describe(Class<AnimationSkinTemplate>& table) {
    table.Field<&AnimationSkinTemplate::types>();
}

void AnimationSkinTemplate::Fill(AnimationSkin& frames, const SkinTemplate&) const {
    // The list is appended to below, so without this a second fill would double the frames.
    frames.clear();
    for (const Object* child : object->Children()) {
        const auto* image = child->Get<Image>();
        // A child without an image still adds a null frame, which keeps frame numbers equal to
        // child positions: three children with no image on the second give sprite, null, sprite.
        frames.push_back(image ? image->sprite : nullptr);
    }
}

}  // namespace Root
