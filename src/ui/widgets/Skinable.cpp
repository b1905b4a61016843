/*
 * Finds the record for a widget's skin type and applies it once the hub is ready. OnFirstFrame, at
 * once or after UIInitialized, and OnEnabled both lead to UIGameSkin, which keeps the game skin's
 * record, and _skinned stops them from doing it twice. UISkin() without arguments prefers the
 * location's record and otherwise uses the kept one.
 */
#include "ui/widgets/Skinable.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "ui/UIManager.h"
#include "ui/skins/UILocationConfig.h"

namespace Root {

namespace {

bool IsHubReady() { return M::UI() && M::UI()->Initialized(); }

}  // namespace

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::Describe(Class<Skinable>& table) {
    table.template Base<Widget>();
    table.Field("skinType", &Skinable::skinType);
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::UISkin() {
    UIConfig* const location = M::UI()->LocationSkin();
    const auto local = location ? location->GetSkin(skinType) : nullptr;
    if (const auto applied = local ? local : record) UISkin(*applied);
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::UIGameSkin() {
    _skinned = true;  // first: applying may activate this very object
    // A game skin without this type resets the record to null, so nothing is applied.
    if (UIConfig* skin = M::UI()->GameSkin()) record = skin->GetSkin(skinType);
    if (record) UISkin(*record);
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::Refresh() {
    // A widget already skinned in OnEnabled returns before subscribing, which is why content loads
    // don't apply its skin again.
    if (_skinned) return;
    M::EM()->ContentLoaded.Subscribe(this, [this] { UISkin(); });
    UIGameSkin();
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::SetSkinType(SkinType type) {
    // The exchange returns the old type, so setting the same type again does nothing.
    if (std::exchange(skinType, type) != type) UIGameSkin();
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::OnFirstFrame() {
    Widget::OnFirstFrame();
    if (IsHubReady()) return Refresh();
    if (M::EM()) M::EM()->UIInitialized.Subscribe(this, [this] { Refresh(); });
}

template <class Widget, class SkinType>
void Skinable<Widget, SkinType>::OnEnabled() {
    Widget::OnEnabled();
    if (!_skinned && IsHubReady()) UIGameSkin();
}

// The member definitions are in this file, so a new kind of widget needs its own instantiation
// here, or it won't link.
template class Skinable<Button, ButtonSkinType>;
template class Skinable<Image, ImageSkinType>;
template class Skinable<Text, TextSkinType>;
template class Skinable<Panel, PanelSkinType>;
template class Skinable<Checkbox, CheckboxSkinType>;
template class Skinable<Scrollbar, ScrollbarSkinType>;
template class Skinable<Slider, SliderSkinType>;

}  // namespace Root

template class Registered<Root::SkinableButton>;
template class Registered<Root::SkinableImage>;
template class Registered<Root::SkinableText>;
template class Registered<Root::SkinablePanel>;
template class Registered<Root::SkinableCheckbox>;
template class Registered<Root::SkinableScrollbar>;
template class Registered<Root::SkinableSlider>;
