#pragma once

#include "engine/text/Font.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/controls/SlideDirection.h"
#include "ui/skins/SkinTypes.h"

// The records in which looks are kept. Skin templates fill them, and widgets apply what is flagged as changed.
// Loading from a part that the template lacks changes nothing.
namespace Root {

class Button;
class Checkbox;
class Panel;
class Scrollbar;
class Slider;
class Text;

struct ImageSkin {
    void LoadSpriteFromTemplate(const ::Image* image);
    void LoadColorFromTemplate(const ::Image* image);
    void SetSprite(Asset<Sprite> newSprite);  // none changes nothing
    void ApplyTo(::Image& image) const;

    bool changeSprite = false;
    Asset<Sprite> sprite;
    ImageType type = ImageType::Simple;
    bool changeColor = false;
    Color color;

    static void Describe(Class<ImageSkin>& table);
};

struct TextSkin {
    void LoadFromTemplate(const Text* text);

    Asset<Font> textFont;  // applied whenever there is one
    bool changeColor = false;
    Color textColor = Color::CLEAR;
    bool changeSize = false;
    float textSize = 0;
    bool changeStyle = false;
    FontStyle style = FontStyle::Normal;
    bool changeOutline = false;
    float outlineWidth = 0;
    Color outlineColor = Color::CLEAR;
    Vec2 shadow;
    Color shadowColor = Color::CLEAR;
};

struct ButtonSkin {
    void LoadSpritesFromTemplate(const Button& button);
    void LoadColorsFromTemplate(const Button& button);

    ImageSkin backgroundImageSettings, selectionFrameSettings, frameSettings, shineSettings, shadowSettings,
        highlightSettings, iconSettings;
    StateColors backgroundColorBlock;  // applied together with the background's colour
    TextSkin buttonText;
};

struct PanelSkin {
    void LoadSpritesFromTemplate(const Panel& panel);
    void LoadColorsFromTemplate(const Panel& panel);

    ImageSkin backgroundImageSettings, frameSettings;
    TextSkin buttonText;
};

struct SliderSkin {
    void LoadFromTemplate(const Slider& slider);  // both of these
    void LoadImagesFromTemplate(const Slider& slider);
    void LoadParamsFromTemplate(const Slider& slider);

    ImageSkin background, foreground, handle, fill;
    bool changeSliderType = false;
    FillMethod fillMethod = FillMethod::Horizontal;
    FillOrigin fillOrigin = FillOrigin::Left;
    bool clockwise = false;
    bool overrideFillDirection = false;
    SlideDirection sliderDirection = SlideDirection::LeftToRight;
};

struct ScrollbarSkin {
    void LoadFromTemplate(const Scrollbar& scrollbar);  // both of these
    void LoadImagesFromTemplate(const Scrollbar& scrollbar);
    void LoadParamsFromTemplate(const Scrollbar& scrollbar);

    ImageSkin background, handle;
    SlideDirection sliderDirection = SlideDirection::LeftToRight;
};

struct CheckboxSkin {
    void LoadFromTemplate(const Checkbox& checkbox);

    ImageSkin background, frame, checkmark;
};

using AnimationSkin = std::vector<Asset<Sprite>>;

// Which record belongs to which kind of skin type: SkinOf<ButtonSkinType> is ButtonSkin.
ButtonSkin RecordFor(ButtonSkinType);
TextSkin RecordFor(TextSkinType);
ImageSkin RecordFor(ImageSkinType);
PanelSkin RecordFor(PanelSkinType);
SliderSkin RecordFor(SliderSkinType);
ScrollbarSkin RecordFor(ScrollbarSkinType);
CheckboxSkin RecordFor(CheckboxSkinType);
AnimationSkin RecordFor(AnimationSkinType);

template <class SkinType>
using SkinOf = decltype(RecordFor(SkinType{}));

}  // namespace Root
