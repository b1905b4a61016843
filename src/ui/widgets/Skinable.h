#pragma once

#include "ui/skins/ISkinableObject.h"
#include "ui/skins/Skins.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Checkbox.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Panel.h"
#include "ui/widgets/Scrollbar.h"
#include "ui/widgets/Slider.h"
#include "ui/widgets/Text.h"

namespace Root {

// A widget that takes the look of its skin type as soon as the hub is ready. A type without a record changes nothing.
// Those that were there before the hub was ready apply it again at every content load; the others do not.
template <class Widget, class SkinType>
class Skinable : public Widget, public ISkinableObject {
public:
    using Widget::UISkin;
    void UISkin() override;
    void UIGameSkin() override;
    void Refresh() override;

    void SetSkinType(SkinType type);  // and applies it, unless it has it already

    SkinType skinType{};

    static void Describe(Class<Skinable>& table);

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

    std::shared_ptr<SkinOf<SkinType>> record;  // the game skin's own, not a copy

private:
    bool _skinned = false;
};

class SkinableButton : public Skinable<Button, ButtonSkinType> {};
class SkinableImage : public Skinable<Image, ImageSkinType> {};
class SkinableText : public Skinable<Text, TextSkinType> {};
class SkinablePanel : public Skinable<Panel, PanelSkinType> {};
class SkinableCheckbox : public Skinable<Checkbox, CheckboxSkinType> {};
class SkinableScrollbar : public Skinable<Scrollbar, ScrollbarSkinType> {};
class SkinableSlider : public Skinable<Slider, SliderSkinType> {};

}  // namespace Root
