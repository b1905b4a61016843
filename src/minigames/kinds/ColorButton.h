#pragma once

#include "minigames/MinigameElementButton.h"

// Colours by which the parts of a code are told apart. What a player sees are the pictures of their buttons.
enum class ColorType { Black, Blue, Green, Red, Yellow, Brown, Magenta, Grey, Cyan, Purple };

// Picks a colour for the code. The row shows the picture of its `SpriteRenderer`.
class ColorButton : public MinigameElementButton {
public:
    void ShowMarker(float fadeSeconds) const;
    void HideMarker(float delay, float fadeSeconds) const;

    ColorType colorType{};
    Ref<Object> placeHolder;  // marks the colour as picked in the current row

    static void Describe(Class<ColorButton>& table);
};
