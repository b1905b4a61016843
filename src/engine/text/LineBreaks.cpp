#include "engine/text/LineBreaks.h"

#include <unicode/ubrk.h>

#include <memory>

#include "engine/base/Log.h"

namespace {

using Finder = std::unique_ptr<UBreakIterator, decltype(&ubrk_close)>;

constexpr char32_t FIRST_PHRASED = 0x2e80;  // from here on letters are written without spaces, and phrases matter
constexpr char32_t FIRST_HIRAGANA = 0x3041, LAST_HIRAGANA = 0x309f;
constexpr std::u32string_view ENDS_A_PHRASE = U"はがをにのへともでや 　、。！？」』）…";

Finder Open(const char* locale) {
    UErrorCode status = U_ZERO_ERROR;
    UBreakIterator* finder = ubrk_open(UBRK_LINE, locale, nullptr, 0, &status);
    if (U_FAILURE(status)) Log::Error("Lines break at random: ", u_errorName(status));
    return {finder, &ubrk_close};
}

bool IsHiragana(char32_t code) { return code >= FIRST_HIRAGANA && code <= LAST_HIRAGANA; }

// The dictionary takes some endings for words: 出 | しま | しょう.
bool IsEnding(std::span<const Letter> letters, size_t index) {
    return IsHiragana(letters[index].code) && ENDS_A_PHRASE.find(letters[index - 1].code) == ENDS_A_PHRASE.npos;
}

// The text as the finders want it, and the letter to which each of its units belongs.
struct Units {
    explicit Units(std::span<const Letter> letters) {
        for (size_t index = 0; index < letters.size(); ++index) {
            const char32_t code = letters[index].code;
            if (code > 0xffff) text += static_cast<char16_t>(0xd7c0 + (code >> 10));
            text += static_cast<char16_t>(code > 0xffff ? 0xdc00 | (code & 0x3ff) : code);
            letterOf.resize(text.size(), index);
        }
    }

    std::u16string text;
    std::vector<size_t> letterOf;
};

void Mark(UBreakIterator* finder, const Units& units, std::span<Letter> letters, LineBreak kind) {
    UErrorCode status = U_ZERO_ERROR;
    ubrk_setText(finder, units.text.data(), units.text.size(), &status);
    if (U_FAILURE(status)) return;
    for (int32_t at = ubrk_next(finder); at != UBRK_DONE && at < std::ssize(units.text); at = ubrk_next(finder)) {
        const size_t index = units.letterOf[at];
        letters[index].lineBreak = IsEnding(letters, index) ? LineBreak::WithinPhrase : kind;
    }
}

}  // namespace

void FindLineBreaks(std::span<Letter> letters) {
    static const Finder anywhere = Open("ja@lb=strict"), betweenPhrases = Open("ja@lb=strict;lw=phrase");
    if (!anywhere || !betweenPhrases) return;
    const Units units(letters);
    const bool phrased = std::ranges::any_of(letters, [](const Letter& l) { return l.code >= FIRST_PHRASED; });
    if (phrased) Mark(anywhere.get(), units, letters, LineBreak::WithinPhrase);
    Mark(betweenPhrases.get(), units, letters, LineBreak::Free);
}
