/*
 * Adds skins, sounds, click reports and a selection frame to the engine's button. The pointer
 * handlers call the base first and then do their own part; _isDown is raised by a press and
 * dropped by release, exit or disabling. A skin passes through UISkin to the image parts and the
 * text.
 */
#include "ui/widgets/Button.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/language/Translator.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "input/glyphs/PlatfromButtonImage.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/camera/CameraManager.h"
#include "ui/skins/SkinParts.h"
#include "ui/widgets/Text.h"

template class Registered<Root::Button>;

namespace Root {

void Button::Describe(Class<Button>& table) {
    table.Base<::Button>();
    table.Field<&Button::selectionFrame>();
    table.Field<&Button::background>();
    table.Field<&Button::shadow>();
    table.Field<&Button::frame>();
    table.Field<&Button::highlight>();
    table.Field<&Button::shine>();
    table.Field<&Button::icon>();
    table.Field<&Button::text>();
    table.Field<&Button::platformButtonImage>();
    table.Field("caption", &Button::Caption, &Button::SetCaption);
    table.Field("glyph", &Button::Glyph, &Button::SetGlyph);
}

bool Button::IsFullyVisible() const { return M::CM()->IsFullyVisible(*object); }

void Button::DisplaySelectionFrame(bool show) {
    if (selectionFrame) selectionFrame->object->SetActive(show);
}

void Button::UISkin(const ButtonSkin& skin) {
    if (skin.backgroundImageSettings.changeColor) colors = skin.backgroundColorBlock;
    ForEachPart(BUTTON_PARTS, *this, skin, [this](Image& part, const ImageSkin& settings) {
        settings.ApplyTo(part);
        // The test looks at the sprite after applying, so a part that the skin leaves alone is on
        // if it has one. The selection frame is left out because DisplaySelectionFrame decides
        // when it shows.
        if (&part != selectionFrame) part.object->SetActive(part.sprite != nullptr);
    });
    if (text) text->UISkin(skin.buttonText);
}

void Button::LockGameplayClick() { M::IN()->SetInputServedUI(object); }

void Button::Translate() {
    // GetOrAdd keeps a second call from adding another Translator.
    if (text) text->object->GetOrAdd<Translator>();
}

void Button::OnPointerDown(const PointerEvent& event) {
    ::Button::OnPointerDown(event);
    _isDown = true;
}

void Button::OnPointerUp(const PointerEvent& event) {
    ::Button::OnPointerUp(event);
    _isDown = false;
}

void Button::OnPointerEnter(const PointerEvent& event) {
    ::Button::OnPointerEnter(event);
    PlayHoverSound();
}

void Button::OnPointerExit(const PointerEvent& event) {
    ::Button::OnPointerExit(event);
    // Leaving with the pointer held ends the press, and coming back doesn't resume it until the
    // next OnPointerDown.
    _isDown = false;
}

void Button::OnClick(const PointerEvent& event) {
    ::Button::OnClick(event);
    M::EM()->OnButtonClicked(this);
    LockGameplayClick();
}

// The frame shows the selection, in place of the selected tint.
void Button::OnSelect() {
    PlayHoverSound();
    DisplaySelectionFrame(true);
}

void Button::OnDeselect() {
    ::Button::OnDeselect();
    DisplaySelectionFrame(false);
}

// Caption and icon fade with the background.
void Button::Refresh(const Surroundings& surroundings) {
    ::Button::Refresh(surroundings);
    // This follows the base call so that the alpha copied is the one of this refresh. Only alpha
    // is taken: with tinted at 0.5, the text goes to 0.5 and keeps its own colour.
    if (!tinted) return;
    if (text && text != tinted) text->tint.a = tinted->tint.a;
    if (icon && icon != tinted) icon->tint.a = tinted->tint.a;
}

void Button::OnFirstFrame() {
    ::Button::OnFirstFrame();
    DisplaySelectionFrame(IsSelected());
    if (platformButtonImage) platformButtonImage->Init();
}

void Button::OnDisabled() {
    ::Button::OnDisabled();
    // A button disabled while held would otherwise still read as down when enabled again.
    _isDown = false;
}

std::string Button::Caption() const { return text ? text->key : ""; }

void Button::SetCaption(std::string key) {
    if (text) text->key = std::move(key);
}

Asset<Sprite> Button::Glyph() const { return icon ? icon->sprite : nullptr; }

void Button::SetGlyph(Asset<Sprite> sprite) {
    // The same sprite again returns early and leaves the icon's active state alone; a different
    // one shows the icon, and an empty one hides it.
    if (!icon || sprite == icon->sprite) return;
    icon->sprite = std::move(sprite);
    icon->object->SetActive(icon->sprite != nullptr);
}

void Button::PlayHoverSound() const {
    // Buttons that can't be used make no sound, nor does any button before the audio manager is
    // initialised.
    if (IsInteractable() && M::AM()->Initialized()) M::AM()->OnPlayUISoundDelegate(UISoundMarker::buttonHover, object);
}

}  // namespace Root
