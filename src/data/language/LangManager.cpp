/*
 * Turns text ids into shown text and announces a change of language. A lookup tries the project's
 * table, then the common one, and a flag text sends it round again with the chosen id until plain
 * text or an unknown id ends it. A language change runs as a routine that loads the new sheets
 * before listeners hear of it, so they can look up texts in the new language.
 */
#include "data/language/LangManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"

template class Registered<LangManager>;

namespace {

constexpr int MAX_FLAG_STEPS = 16;  // more than this is a flag text that leads back to itself

struct Flag {
    std::string_view name;
    bool (*holds)();
};

// Alone; two have no use for it.
bool HoldsMouse() {
    if (!M::IN() || M::IN()->GetAllControllers().empty()) return false;
    return M::MM()->gameplayType != GameplayType::Multiplayer && M::IN()->GetAllControllers().front()->HidesFocus();
}

// The tests run at each lookup, so one id can give other words once the input device changes.
// FLAG_CONTROLLER and FLAG_KEYBOARD are no opposites: with a controller at index 0 and HoldsMouse
// true, neither holds.
constexpr Flag FLAGS[] = {
    {"FLAG_TAP", [] { return C::FLAG_TAP && (Input::TouchCount() > 0 || !Input::HasPointer()); }},  // no mouse in sight
    {"FLAG_CONTROLLER", [] { return InputManager::UsesController() && !HoldsMouse(); }},
    {"FLAG_KEYBOARD", [] { return !Input::HasController(0); }},
    {"FLAG_SHAPES", [] { return Input::LabelsOf(0) == ButtonLabels::Shapes; }},
    {"FLAG_PC", [] { return C::FLAG_PC; }},
    {"FLAG_MOBILE", [] { return C::FLAG_MOBILE; }},
    {"FLAG_F2P_MOBILE", [] { return C::FLAG_MOBILE && C::IF_ENABLE_FREE_TO_PLAY; }},
    {"FLAG_PREMIUM_MOBILE", [] { return C::FLAG_MOBILE && !C::IF_ENABLE_FREE_TO_PLAY; }},
};

enum FlagPart { NAME, QUESTION_MARK, FIRST, COLON, SECOND, PART_COUNT };

LangManager::Translation Missing(std::string_view id) {
    return {LangManager::AddTranslationSigns(id, C::IF_SHOW_MISSING_TRANSLATION, C::MISSING_TRANSLATION_SIGN), false};
}

}  // namespace

LangManager::Translation LangManager::Lookup(std::string_view id) const {
    std::string key = Trim(id);
    for (int step = 0; step < MAX_FLAG_STEPS; ++step) {
        // An empty id counts as not found, but a flag that chose an empty id gives a found, blank
        // text.
        if (key.empty()) return {"", step > 0};
        const std::string* text = _translations.Find(key);
        if (!text) text = _commonTranslations.Find(key);
        const auto chosen = CheckForFlags(text ? *text : key);
        if (!chosen && !text) return Missing(key);
        if (!chosen) return {AddTranslationSigns(*text, C::IF_SHOW_TRANSLATION, C::TRANSLATION_SIGN), true};
        key = Trim(*chosen);
    }
    return Missing(Trim(id));
}

std::string LangManager::ReplaceInTranslation(std::string_view id, std::string_view marker,
                                              std::string_view newText) const {
    return ReplaceInText(Item(id), marker, newText);
}

std::string LangManager::ReplaceInText(std::string_view source, std::string_view marker, std::string_view newText) {
    return ReplaceAll(source, marker, newText);
}

std::optional<std::string> LangManager::CheckForFlags(std::string_view text) {
    if (!text.starts_with("FLAG_")) return {};
    auto parts = Split(text, ' ');
    // Taken before the resize, which pads a short text with empty parts so that the indexing below
    // stays in range.
    const bool hasRightLength = parts.size() == PART_COUNT;
    parts.resize(PART_COUNT);
    // A known flag is answered even when its punctuation is wrong. "FLAG_PC ? a : b" gives part 2,
    // "a", when the flag holds and part 4, "b", otherwise.
    for (const Flag& flag : FLAGS)
        if (flag.name == parts[NAME]) return parts[flag.holds() ? FIRST : SECOND];
    if (!C::IF_DEBUG_MODE) return "";
    // In Lookup the error text becomes the next key and, with no translation of its own, is shown
    // in place of the text.
    if (parts[QUESTION_MARK] != "?" || parts[COLON] != ":") return "ERROR: INVALID FLAG PARSING FORMAT";
    return hasRightLength ? "ERROR: UNKNOWN FLAG" : "ERROR: INVALID LENGTH WHILE PARSING FLAG";
}

std::string LangManager::AddTranslationSigns(std::string_view text, bool condition, std::string_view sign) {
    return condition ? Concat(sign, text, sign) : std::string(text);
}

void LangManager::ChangeLanguage(C::SupportedLanguages oldLanguage, C::SupportedLanguages newLanguage) {
    // A change that is given up was never announced: listeners still show the language from before it.
    if (!_change.IsRunning()) _announced = oldLanguage;
    // The stop comes after the test above, which has to see the old routine still running. Going
    // from A to B, and on to C before B is announced, raises one event, from A to C.
    _change.Stop();
    _change = StartRoutine(ChangingLanguage(newLanguage));
}

Routine LangManager::ChangingLanguage(C::SupportedLanguages newLanguage) {
    co_await M::MM()->LoadLangSheets();
    const auto oldLanguage = std::exchange(_announced, newLanguage);
    Guard([&] { M::EM()->OnLanguageChanged(oldLanguage, newLanguage); });
    isReloadingLanguage = false;
}
