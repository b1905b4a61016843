#pragma once

#include <string>
#include <vector>

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class Typeface;

enum class FontStyle { Normal, Bold, Italic, BoldItalic };

// Names installed type. Each character is taken from the first family that has it, else from any that is installed.
class Font {
public:
    static constexpr std::string_view ENDINGS[] = {".font.json"};
    static Asset<Font> Load(AssetFile file);
    static Asset<Font> Default();  // "Fonts/Body"

    Typeface* FaceFor(char32_t character, FontStyle style) const;  // none when no font at all is installed

    std::string name;
    std::string family;
    int weight = 400;  // 400 is regular, 700 bold
    std::vector<std::string> fallbacks;
    float swell = 0;  // ems by which the letters grow within an outline, which would make them look thin

    static void Describe(Class<Font>& table);

private:
    mutable std::vector<Typeface*> _faces[4];  // by style
};
