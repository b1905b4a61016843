#pragma once

#include "core/C.h"
#include "engine/scene/Component.h"
#include "engine/text/Font.h"

class ISkinableObject;
class Text;

// Gives the text of its object the font of the current language.
class LanguageFontHandler : public Component {
public:
    struct FontSizeOverride {
        C::SupportedLanguages language{};
        float fontSize = 0;
        FontStyle style = FontStyle::Normal;

        static void Describe(Class<FontSizeOverride>& table);
    };

    void Init();
    void ChangeFont(C::SupportedLanguages language);
    void SkinText();

    // The label's own, unless the language has an override.
    float GetFontSize(C::SupportedLanguages language) const;
    FontStyle GetFontStyle(C::SupportedLanguages language) const;

    std::vector<FontSizeOverride> fontSizes;

    static void Describe(Class<LanguageFontHandler>& table);

private:
    void OnAfterFrame() override;
    const FontSizeOverride& LookFor(C::SupportedLanguages language) const;

    Ref<ISkinableObject> _skinnable;  // when there is one, its skin decides
    Ref<Text> _label;
    Asset<Font> _originalFont;
    FontSizeOverride _original;
    bool _initialized = false;
};
