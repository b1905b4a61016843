#pragma once

// A widget that takes its look from the game's skin.
class Skinnable {
public:
    virtual ~Skinnable() = default;

    // Applies the skin anew, with the font and the pictures of the current language.
    virtual void UIGameSkin() = 0;
};
