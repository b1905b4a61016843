#include "engine/text/LineBreaks.h"

#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include <memory>

#include "engine/base/Log.h"

namespace {

using Finder = std::unique_ptr<UBreakIterator, decltype(&ubrk_close)>;

constexpr char32_t FIRST_PHRASED = 0x2e80;  // from here on letters are written without spaces, and phrases matter
constexpr char32_t FIRST_HIRAGANA = 0x3041, LAST_HIRAGANA = 0x309f;
constexpr std::u32string_view ENDS_A_PHRASE = U"\nはがをにのへともでや 　、。！？」』）…";

// Two letters between which the dictionary sees a new phrase, and a reader none.
struct Bond {
    std::u32string_view before, after;
};
constexpr Bond BONDS[] = {
    {U"いきぎしじちびみりえけげせべめれ", U"込出直戻止張回終始続合返着取切向開引"},  // 流れ | 着く
    {U"つりけるび", U"以目用役亭"},                                                  // 2つ | 以上
    {U"で", U"すしたいくごみ"},              // で | しょう, 飲んで | いく
    {U"の", U"で"},                          // の | です
    {U"も", U"に"},                          // まとも | に
    {U"」』）", U"とっはがをにのもでだね"},  // 「はい」 | って
};

constexpr std::u32string_view LEADS[] = {U"この", U"その", U"あの", U"どの", U"ひと"};  // この | 店, ひと | 箱

Finder Open(const char* locale) {
    UErrorCode status = U_ZERO_ERROR;
    UBreakIterator* finder = ubrk_open(UBRK_LINE, locale, nullptr, 0, &status);
    if (U_FAILURE(status)) Log::Error("Lines break at random: ", u_errorName(status));
    return {finder, &ubrk_close};
}

bool Has(std::u32string_view letters, char32_t code) { return letters.find(code) != letters.npos; }
bool IsHiragana(char32_t code) { return code >= FIRST_HIRAGANA && code <= LAST_HIRAGANA; }

bool EndsWith(std::span<const Letter> phrase, std::u32string_view end) {
    return phrase.size() >= end.size() && std::ranges::equal(phrase.last(end.size()), end, {}, &Letter::code);
}

// The dictionary knows words, and a phrase has them with all that hangs on them: it ends with kana or a mark.
bool GoesOnWith(std::span<const Letter> phrase, char32_t after) {
    const char32_t last = phrase.back().code;
    const bool isOneLetter = phrase.size() <= 2 && std::ranges::count_if(phrase, u_isalnum, &Letter::code) == 1;
    if (u_isalnum(last) && (isOneLetter || last == U'お')) return true;         // お | 代
    if (IsHiragana(after) && !Has(ENDS_A_PHRASE, last)) return true;            // 出 | しま | しょう
    if (u_isalnum(after) && u_isalnum(last) && !IsHiragana(last)) return true;  // 音楽 | 堂
    return std::ranges::any_of(LEADS, [&](std::u32string_view lead) { return EndsWith(phrase, lead); }) ||
           std::ranges::any_of(BONDS,
                               [&](const Bond& bond) { return Has(bond.before, last) && Has(bond.after, after); });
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

// The letters before which there may be a break.
std::vector<size_t> Find(UBreakIterator* finder, const Units& units) {
    std::vector<size_t> found;
    UErrorCode status = U_ZERO_ERROR;
    ubrk_setText(finder, units.text.data(), units.text.size(), &status);
    if (U_FAILURE(status)) return found;
    for (int32_t at = ubrk_next(finder); at != UBRK_DONE && at < std::ssize(units.text); at = ubrk_next(finder))
        found.push_back(units.letterOf[at]);
    return found;
}

}  // namespace

void FindLineBreaks(std::span<Letter> letters) {
    static const Finder anywhere = Open("ja@lb=strict"), betweenPhrases = Open("ja@lb=strict;lw=phrase");
    if (!anywhere || !betweenPhrases) return;
    const Units units(letters);
    if (std::ranges::any_of(letters, [](const Letter& letter) { return letter.code >= FIRST_PHRASED; }))
        for (const size_t index : Find(anywhere.get(), units)) letters[index].lineBreak = LineBreak::WithinPhrase;

    const bool isJapanese = std::ranges::any_of(letters, IsHiragana, &Letter::code);
    size_t phrase = 0;  // where it began
    for (const size_t index : Find(betweenPhrases.get(), units)) {
        if (isJapanese && GoesOnWith(letters.subspan(phrase, index - phrase), letters[index].code)) continue;
        letters[index].lineBreak = LineBreak::Free;
        phrase = index;
    }
}
