#include "engine/text/Typeface.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <fontconfig/fontconfig.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/text/Utf8.h"

namespace {

constexpr float RULER_SIZE = 512;  // pixels an em; measures are whole pixels
constexpr int SIZE_STEPS = 72;     // to a pixel
constexpr size_t MOST_OPEN_SIZES = 24;
constexpr size_t MOST_ADVANCES = 20000;

// Every glyph is looked up in the file, so it stays in view for as long as the program lasts. Empty if it can't be read.
std::string_view View(const std::string& file) {
    static std::unordered_map<std::string, std::string_view> views;
    const auto [view, isNew] = views.try_emplace(file);
    const int opened = isNew ? open(file.c_str(), O_RDONLY | O_CLOEXEC) : -1;
    if (opened < 0) return view->second;
    struct stat about {};
    void* const bytes =
        fstat(opened, &about) == 0 ? mmap(nullptr, about.st_size, PROT_READ, MAP_PRIVATE, opened, 0) : MAP_FAILED;
    if (bytes != MAP_FAILED) view->second = {static_cast<const char*>(bytes), size_t(about.st_size)};
    close(opened);
    return view->second;
}

// Shaping needs to be told where marks stack.
void ChooseScript([[maybe_unused]] TTF_Font* font, [[maybe_unused]] std::string_view text) {
#if SDL_TTF_VERSION_ATLEAST(2, 20, 0)
    const bool thai = Contains(text, "\xe0\xb8") || Contains(text, "\xe0\xb9");
    TTF_SetFontScriptName(font, thai ? "Thai" : "Latn");
#endif
}

int WidthOf(TTF_Font* font, const std::string& text) {
    int width = 0;
    ChooseScript(font, text);
    TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
    return width;
}

// The library makes its picture taller for glyphs that reach beyond the font's lines, and does not say on which side.
int BaselineOf(TTF_Font* font, std::string_view text, int pictureHeight) {
    const int ascent = TTF_FontAscent(font);
    if (pictureHeight == TTF_FontHeight(font)) return ascent;
    int depth = TTF_FontHeight(font) - ascent;
    for (size_t offset = 0; offset < text.size();) {
        int lowest = 0;
        TTF_GlyphMetrics32(font, Utf8::Read(text, offset), nullptr, nullptr, &lowest, nullptr, nullptr);
        depth = std::max(depth, -lowest);
    }
    return std::max(ascent, pictureHeight - depth);
}

}  // namespace

// Everything that is installed, as fontconfig told it the one time it was asked.
class Typeface::Catalog {
public:
    static Typeface* Nearest(int weight, bool italic, const std::function<bool(const Typeface&)>& fits) {
        static auto* catalog = new Catalog;  // never freed, like the libraries' own state
        Typeface* nearest = nullptr;
        const auto distance = [&](const Typeface& face) { return std::abs(face._weight - weight) + face._slantedByUs; };
        for (Typeface& face : catalog->_faces)
            if (face._italic == italic && fits(face) && (!nearest || distance(face) < distance(*nearest)))
                nearest = &face;
        return nearest;
    }

private:
    Catalog() {
        TTF_Init();
        _config = FcInitLoadConfigAndFonts();
        const FcFontSet* installed = _config ? FcConfigGetFonts(_config, FcSetSystem) : nullptr;
        for (int i = 0; installed && i < installed->nfont; ++i) Add(installed->fonts[i]);
        std::ranges::stable_sort(_faces, {}, &Typeface::_file);
        if (_faces.empty()) Log::Error("No font is installed, so no text can be shown");
    }

    void Add(FcPattern* font) {
        Typeface face;
        FcChar8* text = nullptr;
        FcBool outline = false;
        int weight = 0, slant = 0, width = FC_WIDTH_NORMAL;
        FcPatternGetBool(font, FC_OUTLINE, 0, &outline);
        FcPatternGetInteger(font, FC_WIDTH, 0, &width);
        if (!outline || width != FC_WIDTH_NORMAL || FcPatternGetInteger(font, FC_WEIGHT, 0, &weight) != FcResultMatch ||
            FcPatternGetCharSet(font, FC_CHARSET, 0, &face._characters) != FcResultMatch ||
            FcPatternGetString(font, FC_FILE, 0, &text) != FcResultMatch)
            return;

        face._file = reinterpret_cast<const char*>(text);
        for (int i = 0; FcPatternGetString(font, FC_FAMILY, i, &text) == FcResultMatch; ++i)
            face._families.emplace_back(reinterpret_cast<const char*>(text));
        FcPatternGetInteger(font, FC_INDEX, 0, &face._index);
        FcPatternGetInteger(font, FC_SLANT, 0, &slant);
        face._weight = FcWeightToOpenType(weight);
        face._italic = slant != FC_SLANT_ROMAN;
        _faces.push_back(face);
        if (face._italic) return;
        face._italic = face._slantedByUs = true;
        _faces.push_back(face);
    }

    FcConfig* _config;  // owns the character sets
    std::vector<Typeface> _faces;
};

Typeface* Typeface::OfFamily(std::string_view family, int weight, bool italic) {
    return Catalog::Nearest(weight, italic, [&](const Typeface& face) {
        return std::ranges::any_of(face._families, [&](const auto& name) { return EqualsIgnoringCase(name, family); });
    });
}

Typeface* Typeface::WithCharacter(char32_t character, int weight, bool italic) {
    return Catalog::Nearest(weight, italic, [&](const Typeface& face) { return face.Has(character); });
}

bool Typeface::Has(char32_t character) const { return FcCharSetHasChar(_characters, character); }

// Light hinting leaves the advances as they are, so that a text is equally wide at every size.
TTF_Font* Typeface::Open(float pixelsPerEm) const {
    constexpr int POINTS = 1;  // sizes are whole points, so the resolution carries the fraction
    const unsigned dpi = std::max(1L, std::lround(pixelsPerEm * 72 / POINTS));
    const std::string_view bytes = View(_file);
    TTF_Font* font =
        TTF_OpenFontIndexDPIRW(SDL_RWFromConstMem(bytes.data(), bytes.size()), true, POINTS, _index, dpi, dpi);
    if (!font) throw std::runtime_error(Concat("the font ", _file, " cannot be opened: ", TTF_GetError()));
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    if (_slantedByUs) TTF_SetFontStyle(font, TTF_STYLE_ITALIC);
    return font;
}

TTF_Font* Typeface::OpenAt(float pixelsPerEm) {
    const auto open = std::ranges::find(_sizes, pixelsPerEm, [](const auto& size) { return size.first; });
    if (open != _sizes.end()) {
        std::rotate(open, open + 1, _sizes.end());
        return _sizes.back().second;
    }
    if (_sizes.size() == MOST_OPEN_SIZES) {
        TTF_CloseFont(_sizes.front().second);
        _sizes.erase(_sizes.begin());
    }
    return _sizes.emplace_back(pixelsPerEm, Open(pixelsPerEm)).second;
}

float Typeface::Advance(const std::string& text) {
    if (const auto known = _advances.find(text); known != _advances.end()) return known->second;
    if (_advances.size() == MOST_ADVANCES) _advances.clear();
    if (!_ruler) _ruler = Open(RULER_SIZE);

    // The library measures ink as well as advances, so the text stands between two marks that set the ends.
    return _advances[text] = std::max(0, WidthOf(_ruler, Concat("|", text, "|")) - WidthOf(_ruler, "||")) / RULER_SIZE;
}

Typeface::Lettering Typeface::Draw(const std::string& text, float pixelsPerEm) {
    TTF_Font* font = OpenAt(std::round(pixelsPerEm * SIZE_STEPS) / SIZE_STEPS);
    ChooseScript(font, text);

    // The space keeps a first glyph that leans out to the left from moving the origin.
    SDL_Surface* surface = TTF_RenderUTF8_Shaded(font, Concat(" ", text).c_str(), {255, 255, 255, 255}, {0, 0, 0, 255});
    if (!surface) return {};
    Lettering lettering{{surface->w, surface->h}, Advance(" ") * pixelsPerEm, BaselineOf(font, text, surface->h)};
    for (int y = 0; y < surface->h; ++y)
        std::copy_n(static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch, surface->w,
                    lettering.coverage.Row(y));
    SDL_FreeSurface(surface);
    return lettering;
}
