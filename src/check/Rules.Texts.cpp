// Every language says everything, and every text that is asked for exists.

#include "check/Rules.h"

#include "check/ContentFiles.h"
#include "core/C.h"
#include "data/language/LanguageManager.h"
#include "data/language/Translator.h"
#include "engine/base/Enum.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Content.h"
#include "engine/widgets/Text.h"

namespace {

using Row = SheetFile::Row;

constexpr auto ORIGINAL = "en";  // the other languages are held against it
// Ids and markers are read up to the first character that is not in here. Whether that character
// is the expected closing quote or bracket decides if it was one.
constexpr std::string_view ID_LETTERS = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";

// The fields of scenes and templates that hold a text id, by class.
constexpr std::pair<std::string_view, std::string_view> ID_FIELDS[] = {
    {"Translator", "langKey"},          {"Root::Text", "key"},
    {"SideObjective", "description"},   {"Minigame", "instruction"},
    {"Achievement", "title"},           {"Achievement", "description"},
    {"Collectible", "collectibleName"}, {"Collectible", "collectibleDescription"},
};

// A literal of the code is a text id when it follows one of these calls, or begins with one of these words.
constexpr std::string_view TRANSLATING_CALLS[] = {"->Item(", "Lookup(", "SetKey(", "ReplaceInTranslation("};
constexpr std::string_view ID_BEGINNINGS[] = {"ui_", "escape_", "error_", "try_", "player_name_"};

bool IsFlagText(std::string_view text) { return text.starts_with("FLAG_"); }

// "[item] [name]", in the order of the alphabet.
std::string MarkersOf(std::string_view text) {
    // The set sorts the markers and drops repeats, so a translation may move or repeat them
    // freely: "[name] wants [item], only [item]" gives "[item] [name]".
    std::set<std::string> markers;
    for (size_t open = 0; (open = text.find('[', open)) != text.npos; ++open) {
        // A marker must close right after its letters. In "[two words]" the search stops at the
        // space, so it is taken for ordinary text.
        const size_t close = text.find_first_not_of(ID_LETTERS, open + 1);
        if (close != text.npos && text[close] == ']') markers.emplace(text.substr(open, close - open + 1));
    }
    return Join({markers.begin(), markers.end()}, " ");
}

// An id, or a flag text that chooses between two: "FLAG_TAP ? hint_tap : hint_click".
void NeedText(Inspection& game, const Mention& id) {
    if (!IsFlagText(id.text)) return game.Need(Named::Text, id);
    // The example splits into five pieces: the flag, "?", hint_tap, ":" and hint_click. Pieces 2
    // and 4 are the ids, and both must exist, since either can be chosen.
    const auto parts = Split(id.text, ' ');
    if (parts.size() != 5 || parts[1] != "?" || parts[3] != ":")
        return game.Report(id, "the flag text cannot be read; write it like \"FLAG_TAP ? one_id : other_id\"");
    game.Need(Named::Text, id.Saying(parts[2]));
    game.Need(Named::Text, id.Saying(parts[4]));
}

// Starts with all ids of the original and takes out each one that the translation has; what
// remains at the end is untranslated. The map points into the original's rows, which must
// therefore stay unchanged meanwhile.
void Compare(Inspection& game, const SheetFile& original, const SheetFile& translation) {
    std::map<std::string, const Row*> untranslated;
    for (const Row& row : original.rows) untranslated[row["#id"].text] = &row;
    for (const Row& row : translation.rows) {
        const Mention id = row["#id"], text = row["#value"];
        // Takes the entry out of the map and keeps it at hand for comparing the markers. For an id
        // that is not in the map the result is empty.
        const auto entry = untranslated.extract(id.text);
        if (id.text.empty()) continue;
        if (text.text.empty()) game.Report(id, Quoted(id.text), " says nothing; write its text");
        if (IsFlagText(text.text)) NeedText(game, text);
        if (!entry) {
            // A missing entry has two possible causes: the original never had the id, or an
            // earlier row of the translation has already taken it out. Only the first is reported
            // here; repeated ids are left to NeedUniqueKeys.
            if (!original.Find("#id", id.text))
                game.Report(id, Quoted(id.text), " is not in ", original.header.file, "; add it there, or drop it");
        } else if (const std::string wanted = MarkersOf((*entry.mapped())["#value"].text);
                   MarkersOf(text.text) != wanted) {
            game.Report(id, "the markers differ from the English text's; use exactly ", Quoted(wanted));
        }
    }
    // These complaints point to the row of the original, as the translation has no row to point
    // to.
    for (const auto& [id, row] : untranslated)
        if (!id.empty()) game.Report(row->place, Quoted(id), " is not translated; add it to ", translation.header.file);
}

void LanguagesSayTheSame(Inspection& game) {
    for (const std::string& document : {game.languages.langDocument, game.languages.commonLangDocument}) {
        const SheetFile& original = game.Sheet(document, ORIGINAL);
        // Without a readable original there is nothing to compare with, so the whole document is
        // left out instead of having every translated id reported as unknown.
        if (!game.Need(original)) continue;
        for (const auto language : game.languages.supportedLanguages) {
            const SheetFile& sheet = game.Sheet(document, C::GetLanguageName(language));
            game.NeedUniqueKeys(sheet, "#id");
            if (game.Need(sheet)) Compare(game, original, sheet);
        }
    }
}

// The button that chooses a language shows the language's own name.
void LanguagesHaveNames(Inspection& game) {
    // The id is made from the name of the enumerator, not from the language code that names the
    // worksheets.
    for (const auto language : game.languages.supportedLanguages)
        if (const std::string id = Concat("lng_", EnumName(language)); !game.HasText(id))
            game.Report(game.InConfig("supportedLanguages"), "a language has no name; add the text ", Quoted(id),
                        " to the worksheet of every language");
}

void LanguagesHaveFontsAndPictures(Inspection& game) {
    using Picture = LanguageManager::LanguageSpriteType;
    const LanguageConfig& languages = game.languages;
    if (std::ranges::count(languages.supportedLanguages, languages.defaultLanguage) == 0)
        game.Report(game.InConfig("LanguageConfig"),
                    "the default language is not offered; add it to supportedLanguages");
    for (const auto language : languages.supportedLanguages) {
        const std::string code = C::GetLanguageName(language);
        if (languages.GetFontNameByLanguage(language).empty())
            game.Report(game.InConfig("LanguageConfig"), Quoted(code),
                        " would take any language's font; give it a fontName");
        // Goes through the enumeration itself, so a new kind of picture is asked of every language
        // without a change here.
        for (const EnumEntry& picture : EnumEntries<Picture>()) {
            const std::string name = LanguageManager::LanguageSpriteTypeToSpriteName(Picture{picture.value}, code);
            // The whole path is put into lower case: the code "en" with a name "Title" would give
            // "en/title". The files must be named accordingly.
            const std::string path = ToLower(Concat(code, '/', name));
            if (!Resources::Load<Sprite>("Localization/" + path))
                game.Report(game.InConfig("supportedLanguages"), "a picture is missing; add resources/Localization/",
                            path);
        }
    }
}

// A label may show digits and signs as they stand.
void TextsOfScenesExist(Inspection& game) {
    ForEachComponent([&](Component& component, const std::string& file) {
        const auto need = [&](const std::string& id) {
            // Text without a single letter, such as "12:30" or "+", is not taken for an id. The
            // parameter is an unsigned char because isalpha is undefined for negative values.
            if (std::ranges::any_of(id, [](unsigned char letter) { return std::isalpha(letter); }))
                NeedText(game, {id, file});
        };
        // The listed fields must hold strings, since std::get throws for any other type.
        for (const auto& [className, field] : ID_FIELDS)
            if (IsOfClass(component, className)) need(std::get<std::string>(component.Data().Field(field).Get()));
        // A Translator without a key of its own uses the text of the label on the same object as
        // the id, so then that text must exist.
        const auto* const translator = dynamic_cast<Translator*>(&component);
        const Text* const label = translator ? component.object->Get<Text>() : nullptr;
        if (label && translator->langKey.empty()) need(label->GetText());
    });
}

// Tries every quotation mark as the beginning of a literal, without parsing the code. In
// Lookup("ui_ok") the quote is at 7 and the first other character at 13, which is a quote again,
// so the id is the five letters between, "ui_ok". The closing quote is tried too, but what follows
// it, here a bracket, ends the attempt.
void NeedTextsOfSource(Inspection& game, const std::string& file, std::string_view code) {
    for (size_t quote = 0; (quote = code.find('"', quote)) != code.npos; ++quote) {
        const size_t end = code.find_first_not_of(ID_LETTERS, quote + 1);
        const std::string_view id = code.substr(quote + 1, end - quote - 1), before = code.substr(0, quote);
        // What ends in an underscore is the beginning of an id that the code puts together.
        if (end == code.npos || code[end] != '"' || id.empty() || id.ends_with('_')) continue;
        // Either sign is enough: the call right before the quote, with no space between, or the
        // beginning of the id itself.
        const bool isId = std::ranges::any_of(TRANSLATING_CALLS, [&](auto call) { return before.ends_with(call); }) ||
                          std::ranges::any_of(ID_BEGINNINGS, [&](auto word) { return id.starts_with(word); });
        if (isId) game.Need(Named::Text, {std::string(id), file, LineAt(code, quote)});
    }
}

// Only in a checkout, where the sources lie beside the content.
void TextsOfTheCodeExist(Inspection& game) {
    const Files::Path checkout = Content::Home().parent_path();
    // With an error code given, a missing src directory yields an empty walk instead of an
    // exception, so the rule finds nothing to do outside a checkout.
    std::error_code noSources;
    // The set puts the files in order of their paths, so the complaints come in the same order
    // whatever order the directory gives.
    std::set<Files::Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(checkout / "src", noSources))
        if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") files.insert(entry.path());
    // A file that cannot be read counts as empty.
    for (const Files::Path& file : files)
        NeedTextsOfSource(game, file.lexically_relative(checkout).string(), Files::Read(file).value_or(""));
}

constexpr Rule<Inspection> TEXT_RULES[] = {
    {"translations", LanguagesSayTheSame},
    {"language names", LanguagesHaveNames},
    {"language assets", LanguagesHaveFontsAndPictures},
    {"texts of scenes", TextsOfScenesExist},
    {"texts of the code", TextsOfTheCodeExist},
};

}  // namespace

std::span<const Rule<Inspection>> TextRules() { return TEXT_RULES; }
