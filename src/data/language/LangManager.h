#pragma once

#include <optional>

#include "core/C.h"
#include "data/OrderedMap.h"
#include "engine/scene/Component.h"

// Looks up every text that the player reads, by its id, in the current language.
class LangManager : public Component {
public:
    using Table = OrderedMap<std::string, std::string>;

    static constexpr std::string_view MARKER_PROFILE = "[name]";
    static constexpr std::string_view MARKER_ITEM = "[item]";
    static constexpr std::string_view MARKER_QUANTITY = "[quantity]";
    static constexpr std::string_view MARKER_CHARACTER = "[character]";
    static constexpr std::string_view MARKER_BONUS = "[bonus]";
    static constexpr std::string_view MARKER_LEVEL_ORDER = "[level_order]";
    static constexpr std::string_view MARKER_LOCATION_NUMBER = "[location_number]";
    static constexpr std::string_view MARKER_LOCATION_NAME = "[location_name]";

    struct Translation {
        std::string text;
        bool found = false;
    };

    // The project's text wins over the common one, and an unknown id shows as itself. A flag text, as the id or as its
    // translation, leads on to one of two other ids: "FLAG_TAP ? hint_tap : hint_click".
    std::string Item(std::string_view id) const { return Lookup(id).text; }
    Translation Lookup(std::string_view id) const;

    std::string ReplaceInTranslation(std::string_view id, std::string_view marker, std::string_view newText) const;
    static std::string ReplaceInText(std::string_view source, std::string_view marker, std::string_view newText);

    // The id that a flag text chooses; none for any other text.
    static std::optional<std::string> CheckForFlags(std::string_view text);
    static std::string AddTranslationSigns(std::string_view text, bool condition, std::string_view sign);

    // For `C::SetLanguage`. Has the texts read, and then raises LanguageChanged; a change that still runs is given up.
    void ChangeLanguage(C::SupportedLanguages oldLanguage, C::SupportedLanguages newLanguage);

    void SetTranslations(Table table) { _translations = std::move(table); }
    void SetCommonTranslations(Table table) { _commonTranslations = std::move(table); }

    bool isReloadingLanguage = false;

private:
    Routine ChangingLanguage(C::SupportedLanguages newLanguage);

    RoutineHandle _change;
    C::SupportedLanguages _announced{};
    Table _translations, _commonTranslations;
};
