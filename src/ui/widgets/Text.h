#pragma once

#include "engine/widgets/Text.h"

namespace Root {

struct TextSkin;

// A text that can take a skin, and show a translation.
class Text : public ::Text {
public:
    // Shows the translation at once, and follows the language from then on. What is no key is shown as it stands.
    // Use `SetText` for what a player has typed.
    void SetKey(std::string keyOrText);

    virtual void UISkin(const TextSkin& skin);
    virtual void FitSize();  // its height follows its lines from now on

    std::string key;  // in a file: what it says, through a `Translator`

    static void Describe(Class<Text>& table);

protected:
    void OnCreated() override;

private:
    void Translate();
    void SkinOutline(const TextSkin& skin);
};

}  // namespace Root
