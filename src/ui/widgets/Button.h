#pragma once

#include "engine/resources/Resources.h"
#include "engine/widgets/controls/Button.h"

class PlatfromButtonImage;
class Sprite;

namespace Root {

class Image;
class Text;
struct ButtonSkin;

// The game's button: it has named parts for a skin, sounds when it is hovered, and reports its clicks.
class Button : public ::Button {
public:
    bool IsDown() const { return _isDown; }
    bool IsFullyVisible() const;
    void DisplaySelectionFrame(bool show);

    virtual void UISkin(const ButtonSkin& skin);
    virtual void LockGameplayClick();  // keeps a click from counting as a tap on the level too
    virtual void Translate();          // what its text says now is taken as a key

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void Refresh(const Surroundings& surroundings) override;

    // Any may be absent. A skin switches off those that it leaves without a sprite, but for the selection frame.
    Ref<Image> selectionFrame, background, shadow, frame, highlight, shine, icon;
    Ref<Text> text;
    Ref<PlatfromButtonImage> platformButtonImage;

    // Files may also set "caption", the key of the text, and "glyph", the sprite of the icon.
    static void Describe(Class<Button>& table);

protected:
    void OnFirstFrame() override;
    void OnDisabled() override;

private:
    std::string Caption() const;
    void SetCaption(std::string key);
    Asset<Sprite> Glyph() const;
    void SetGlyph(Asset<Sprite> sprite);
    void PlayHoverSound() const;

    bool _isDown = false;
};

}  // namespace Root
