/*
 * Checks how text is broken into lines, sized, coloured and mapped between byte offsets and
 * points, and what becomes of broken UTF-8. Width limits are mostly taken from the measured width
 * of a sample text, so the line cases do not depend on the pixel sizes of one font. A layout's
 * lines are joined into one string with bars between them, which compares the places of the breaks
 * and the text that survives them at once.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/Typeface.h"
#include "engine/text/Utf8.h"
#include "support/EngineTest.h"

using testing::ElementsAre;

namespace {

using TextLayoutTest = EngineTest;

float WidthOf(std::string text, TextFormat format = {}) { return TextLayout(std::move(text), format).Size().x; }

// Runs are joined without a separator, so a line split by colour reads like an unsplit one. An
// empty line shows as nothing between two bars.
std::string LinesOf(const TextLayout& layout) {
    std::vector<std::string> lines;
    for (const auto& line : layout.Lines()) {
        lines.emplace_back();
        for (const auto& run : line.runs) lines.back() += run.text;
    }
    return Join(lines, "|");
}

TEST_F(TextLayoutTest, BreaksLinesWhereEachScriptAllows) {
    // Japanese breaks between phrases and not where the width ends: ten letters of 温かいコーヒーを出し
    // would fit, yet the line ends after the eighth, を. A number keeps its counter, as in 3回,
    // until the width holds only one letter. Spaces at a break vanish, while a hyphen stays on the
    // upper line. A word wider than the line is cut: seven m's at three a line leave one, which
    // shares its line with the next word.
    const struct {
        // An empty sample leaves a limit of half a pixel. A line must still take one letter then,
        // in Thai together with its marks, or the layout would never advance.
        const char *text, *asWideAs, *lines;
    } cases[] = {
        {"one two three", "one two th", "one two|three"},
        {"one two   three", "one two", "one two|three"},
        {"a\n\nb\r\n", "wide", "a||b|"},
        {"twelve-year-old", "twelve-year-o", "twelve-year-|old"},
        {"mmmmmmm m", "mmm.", "mmm|mmm|m m"},
        {"abc", "", "a|b|c"},
        {"ah oui !", "ah oui", "ah|oui !"},
        {"about 10\u00a0km", "about 10 k", "about|10\u00a0km"},
        {"港の小さな店", "港港港港港", "港の小さな|店"},
        {"ようこそ。はい", "港港港港港港", "ようこそ。|はい"},
        {"温かいコーヒーを出しましょう", "港港港港港港港港港港", "温かいコーヒーを|出しましょう"},
        {"保存されています。", "港港港港港", "保存されて|います。"},
        {"お客さんのハートが減りません。", "港港港港港港港港港港", "お客さんのハートが|減りません。"},
        {"3回", "3", "3|回"},
        {"あと3回です", "港港港港", "あと|3回です"},
        {"これは「港」", "港港港港", "これは|「港」"},
        {"はい、お代です", "港港港港", "はい、|お代です"},
        {"ビーの毛糸玉", "港港港港港", "ビーの|毛糸玉"},
        {"床の3枚目", "港港港港", "床の|3枚目"},
        {"今はこの店", "港港港港", "今は|この店"},
        {"5月に流れ着いた", "港港港港港港", "5月に|流れ着いた"},
        {"それが礼儀でしょう", "港港港港港港", "それが|礼儀でしょう"},
        {"灯は「はい」って", "港港港港港港", "灯は|「はい」って"},
        {"ยินดีต้อนรับ", "ยินดีต้อน", "ยินดี|ต้อนรับ"},
        {"ยินดี\u200bต้อนรับ", "ยินดีต้อน", "ยินดี|ต้อนรับ"},
        {"ที่นี่", "", "ที่|นี่"},
    };
    // The half pixel keeps rounding from breaking a line that is exactly as wide as its sample.
    for (const auto& [text, asWideAs, lines] : cases)
        EXPECT_EQ(LinesOf(TextLayout(text, {}, WidthOf(asWideAs) + .5f)), lines);
}

TEST_F(TextLayoutTest, AWordThatFillsThousandsOfLinesIsSoonLaidOut) {
    // Four letters a line make 25,000 lines. Measuring the whole rest of the word again for each
    // line would come to over a billion letters.
    const TextLayout layout(std::string(100'000, 'm'), {}, WidthOf("mmmm") + .5f);
    EXPECT_EQ(layout.Lines().size(), 25'000);
}

TEST_F(TextLayoutTest, BalancedItLeavesNoWordAlone) {
    const float widest = WidthOf("She went to find her");
    EXPECT_EQ(LinesOf(TextLayout("She went to find her oars", {}, widest)), "She went to find her|oars");
    EXPECT_EQ(LinesOf(TextLayout::Balanced("She went to find her oars", {}, widest)), "She went to|find her oars");
    EXPECT_EQ(LinesOf(TextLayout::Balanced("She went", {}, widest)), "She went");
    const float tenLetters = WidthOf("港港港港港港港港港港");
    EXPECT_EQ(LinesOf(TextLayout::Balanced("小さな明かり、すれすれに！", {}, tenLetters)),
              "小さな明かり、|すれすれに！");
    // The limit is fourteen letters. Lines of eleven and seven are less even than nine and nine,
    // but they break at the end of the sentence.
    EXPECT_EQ(LinesOf(TextLayout::Balanced("客ってのは質問をする。だから好かん。", {}, 1.4f * tenLetters)),
              "客ってのは質問をする。|だから好かん。");
}

TEST_F(TextLayoutTest, ATextFitsItsOwnPreferredSize) {
    for (const char* text : {"AVATAR To jiffy, 12 % off", "Чаевые и 港のカフェ ", "two\nlines of it"}) {
        const TextLayout free(text, {.size = 37});
        // The measured width comes back as the limit with nothing to spare, so both layouts must
        // add up their widths alike or a line would break.
        EXPECT_EQ(TextLayout(text, {.size = 37}, free.Size().x).Size(), free.Size()) << text;
        EXPECT_GT(TextLayout(text, {.size = 37}, free.Size().x * .8f).Size().y, free.Size().y) << text;
    }
    EXPECT_FLOAT_EQ(TextLayout("a\nb", {.size = 10, .lineSpacing = 2}).Size().y, 36);
    EXPECT_GT(WidthOf("harbour", {.style = FontStyle::Bold}), WidthOf("harbour"));
}

TEST_F(TextLayoutTest, TheBestSizeIsTheLargestThatFitsWithWholeWords) {
    const std::string text = "Serve the Hafenmeisterin before the tide turns";
    for (const Vec2 box : {Vec2{400, 90}, Vec2{150, 900}}) {
        // Height alone is not enough: a size that cuts the longest word in two could still fit the
        // box.
        const auto fits = [&](float size) {
            return TextLayout(text, {.size = size}, box.x).Size().y <= box.y &&
                   WidthOf("Hafenmeisterin", {.size = size}) <= box.x;
        };
        const float best = TextLayout::BestSize(text, {.size = 80}, box, 8);
        EXPECT_TRUE(fits(best));
        EXPECT_FALSE(fits(best + 1));
    }
    EXPECT_EQ(TextLayout::BestSize(text, {.size = 80}, {9000, 900}, 8), 80);
    // The last argument is a floor that is returned even where it does not fit, as the format's
    // size is the ceiling in the line above.
    EXPECT_EQ(TextLayout::BestSize(text, {.size = 80}, {5, 5}, 8), 8);
}

TEST_F(TextLayoutTest, ColourTagsNestAndWhatIsNoTagStays) {
    // A closing tag returns to the colour around it, and an unclosed one lasts to the end. In
    // #f008 each digit is doubled to ff, 00, 00 and 88, so the alpha is 0x88 / 255.
    const std::string text = "<color=green>a<color=#f008>b</color>c</color>d<color=#102030>e";
    const TextLayout layout(text, {});
    std::vector<std::optional<Color>> colors;
    for (const auto& run : layout.Lines()[0].runs) colors.push_back(run.color);
    const Color green = Color::Hex(0x008000);
    EXPECT_THAT(colors,
                ElementsAre(green, Color::Hex(0xff0000, 0x88 / 255.f), green, std::nullopt, Color::Hex(0x102030)));
    EXPECT_EQ(layout.PlainText(), "abcde");
    EXPECT_EQ(TextLayout(text, {.colorTags = false}).PlainText(), text);

    for (const char* plain :
         {"1 < 2 > 0", "<color=mauve>x</color>", "<color=#12345>", "<color=#ggg>", "<color=red", "<color=>"})
        EXPECT_EQ(TextLayout(plain, {}).PlainText(), plain);
}

TEST_F(TextLayoutTest, ACaretAndAClickAgree) {
    const std::string text = "Zoë at 港 quay\nend";
    const Rect box{{-60, -100}, {60, 100}};
    const TextLayout layout(text, {.alignment = TextAlignment::BottomRight}, box.Width());
    ASSERT_EQ(layout.Lines().size(), 3u);
    // Offsets count bytes but step by whole characters, so none falls inside ë or 港. The point one
    // unit right of a caret lies in the letter that follows it.
    for (size_t offset = 0; offset < text.size(); offset = Utf8::Next(text, offset))
        EXPECT_EQ(layout.OffsetAt(layout.Caret(offset, box).Center() + Vec2{1, 0}, box), offset);

    // Y grows upwards, so the bottom right corner is (60, -100).
    EXPECT_LT((layout.Caret(text.size(), box).min - Vec2{60, -100}).Length(), .01f);
    EXPECT_EQ(layout.OffsetAt({999, -999}, box), text.size());
    EXPECT_EQ(layout.OffsetAt({-999, 999}, box), 0u);
    EXPECT_EQ(layout.Selection(text.size() - 1, 1, box).size(), 3u);
    // An offset past the end of an empty text gives the caret at the start, here the top left
    // corner.
    EXPECT_EQ(TextLayout("", {}).Caret(5, box).max, (Vec2{-60, 100}));
}

TEST_F(TextLayoutTest, BrokenBytesShowAsOneMarkEach) {
    const std::pair<std::string, const char*> cases[] = {
        {"a\xff!", "a\ufffd!"},       {"\xe6\xb8", "\ufffd\ufffd"},
        {"\xc0\xaf", "\ufffd\ufffd"}, {"\xed\xa0\x80", "\ufffd\ufffd\ufffd"},
        {"é\x80港😀", "é\ufffd港😀"},
    };
    for (const auto& [bytes, shown] : cases) {
        EXPECT_EQ(TextLayout(bytes, {}, 10).PlainText(), shown);
        size_t steps = 0;
        // Stepping backwards must split broken bytes just as the display does, or the caret would
        // stop at places that show no character.
        for (size_t offset = bytes.size(); offset > 0; offset = Utf8::Previous(bytes, offset)) ++steps;
        EXPECT_EQ(steps, Utf8::Length(shown));
    }
}

TEST_F(TextLayoutTest, EveryFontHasLettersForEveryScript) {
    // A font whose family does not exist must still find faces for these letters, so it is loaded
    // along with the others.
    WriteContent("resources/Fonts/Missing.font.json", R"({"family": "No Such Family"})");
    const auto fonts = Resources::LoadAll<Font>("Fonts");
    ASSERT_GE(fonts.size(), 4u);
    for (const auto& font : fonts)
        for (const char32_t letter : std::u32string_view(U"aßЖ港カก"))
            EXPECT_TRUE(font->FaceFor(letter, FontStyle::Italic)->Has(letter)) << font->name << ' ' << int(letter);
}

}  // namespace
