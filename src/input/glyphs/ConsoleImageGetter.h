#pragma once

#include "input/glyphs/PlatformImageGetter.h"

// The pictures of a game console. It hands none of them out yet, so there is no glyph on a console.
class ConsoleImageGetter : public PlatformImageGetter {
public:
    Asset<Sprite> GetSprite(PlatfromControllerButton, int, std::optional<ButtonLabels>) const override {
        return nullptr;
    }

    Asset<Sprite> left, up, right, down, X, Y, A, B, leftSingle, upSingle, rightSingle, downSingle, settings,
        rightBumper, leftBumper;

    static void Describe(Class<ConsoleImageGetter>& table);
};
