#pragma once

#include <SDL_ttf.h>

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/text/Coverage.h"

struct _FcCharSet;

// One installed font file, which measures and draws text. They last as long as the program.
class Typeface {
public:
    struct Lettering {
        Coverage coverage;
        float originX = 0;  // where the text begins
        int baseline = 0;   // from the top
    };

    // The nearest in weight and slant; where no italic is installed, a slanted upright one. None when nothing fits.
    static Typeface* OfFamily(std::string_view family, int weight, bool italic);
    static Typeface* WithCharacter(char32_t character, int weight, bool italic);

    bool Has(char32_t character) const;
    float Advance(const std::string& text);  // in ems
    Lettering Draw(const std::string& text, float pixelsPerEm);

private:
    class Catalog;

    TTF_Font* OpenAt(float pixelsPerEm);
    TTF_Font* Open(float pixelsPerEm) const;

    std::vector<std::string> _families;
    std::string _file;
    int _index = 0, _weight = 400;
    bool _italic = false, _slantedByUs = false;
    _FcCharSet* _characters = nullptr;

    TTF_Font* _ruler = nullptr;
    std::unordered_map<std::string, float> _advances;
    std::vector<std::pair<float, TTF_Font*>> _sizes;  // the one used last at the end
};
