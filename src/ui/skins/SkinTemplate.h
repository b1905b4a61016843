#pragma once

#include "data/language/LanguageManager.h"
#include "ui/skins/Skins.h"

namespace Root {

class Image;

// Lends the look of the widget on its object to some skin types, and hides that widget. `UIConfig` calls it.
class SkinTemplate : public Component {
public:
    virtual void Init();
    virtual void Refresh() {}  // the pictures and the font of another language have arrived
};

template <class Widget, class SkinType>
class SkinTemplateOf : public SkinTemplate {
public:
    void Init() override;

    std::vector<SkinType> types;

protected:
    void FillRecords();
    virtual void Fill(SkinOf<SkinType>& record, const Widget& widget) const = 0;
};

class ButtonSkinTemplate : public SkinTemplateOf<Button, ButtonSkinType> {
public:
    bool changeSprite = true, changeColor = true, changeText = true;

    static void Describe(Class<ButtonSkinTemplate>& table);

private:
    void Fill(ButtonSkin& record, const Button& button) const override;
};

class PanelSkinTemplate : public SkinTemplateOf<Panel, PanelSkinType> {
public:
    bool changeSprite = true, changeColor = true, changeText = true;

    static void Describe(Class<PanelSkinTemplate>& table);

private:
    void Fill(PanelSkin& record, const Panel& panel) const override;
};

class ImageSkinTemplate : public SkinTemplateOf<Image, ImageSkinType> {
public:
    void Refresh() override { FillRecords(); }

    bool changeSprite = true, changeColor = true;
    bool languageDependent = false;  // the current language's picture takes the place of the image's own
    LanguageManager::LanguageSpriteType languageSpriteType{};

    static void Describe(Class<ImageSkinTemplate>& table);

private:
    void Fill(ImageSkin& record, const Image& image) const override;
};

class TextSkinTemplate : public SkinTemplateOf<Text, TextSkinType> {
public:
    // In this language the text takes the language's font, at this size and style.
    struct LanguageFontVariant {
        C::SupportedLanguages language{};
        int size = 0;
        FontStyle style = FontStyle::Normal;

        static void Describe(Class<LanguageFontVariant>& table);
    };

    void Refresh() override { FillRecords(); }

    bool languageDependent = false;
    std::vector<LanguageFontVariant> languageVariants;

    static void Describe(Class<TextSkinTemplate>& table);

private:
    void Fill(TextSkin& record, const Text& text) const override;
};

class SliderSkinTemplate : public SkinTemplateOf<Slider, SliderSkinType> {
public:
    bool changeSliderType = true;  // the way in which it fills is part of the look

    static void Describe(Class<SliderSkinTemplate>& table);

private:
    void Fill(SliderSkin& record, const Slider& slider) const override;
};

class ScrollbarSkinTemplate : public SkinTemplateOf<Scrollbar, ScrollbarSkinType> {
public:
    static void Describe(Class<ScrollbarSkinTemplate>& table);

private:
    void Fill(ScrollbarSkin& record, const Scrollbar& scrollbar) const override;
};

class CheckboxSkinTemplate : public SkinTemplateOf<Checkbox, CheckboxSkinType> {
public:
    static void Describe(Class<CheckboxSkinTemplate>& table);

private:
    void Fill(CheckboxSkin& record, const Checkbox& checkbox) const override;
};

// Its frames are the images of its object's children.
class AnimationSkinTemplate : public SkinTemplateOf<SkinTemplate, AnimationSkinType> {
public:
    static void Describe(Class<AnimationSkinTemplate>& table);

private:
    void Fill(AnimationSkin& frames, const SkinTemplate&) const override;
};

}  // namespace Root
