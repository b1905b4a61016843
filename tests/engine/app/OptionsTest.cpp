/*
 * Parses command lines against a small table of options and checks the values kept and the wording
 * of each objection; Parse returns nothing when the line is right.
 */
#include "engine/app/Options.h"

#include "support/EngineTest.h"

namespace {

using OptionsTest = EngineTest;

// An empty second entry marks a switch that takes no value.
constexpr Option TABLE[] = {
    {"content", "DIR", ""}, {"drive", "FILE|-", ""}, {"edition", "premium|f2p", ""},
    {"seed", "N", ""},      {"debug", "", ""},
};

TEST_F(OptionsTest, TakesBothSpellingsAndKeepsRepeats) {
    // A word splits at its first equals sign, so content becomes "b=c". A lone dash and -4 are
    // values although they begin with a dash, and Get gives the last of several.
    EXPECT_EQ(Options::Parse(TABLE, SplitWords("--content a --debug --content=b=c --drive - --seed -4")), std::nullopt);
    EXPECT_THAT(Options::GetAll("content"), testing::ElementsAre("a", "b=c"));
    EXPECT_EQ(Options::Get("content"), "b=c");
    EXPECT_EQ(Options::Get("drive"), "-");
    EXPECT_EQ(Options::Get("seed"), "-4");
    EXPECT_TRUE(Options::Has("debug"));
    EXPECT_EQ(Options::Get("edition", "premium"), "premium");
}

TEST_F(OptionsTest, SaysWhatIsWrong) {
    const std::pair<const char*, const char*> cases[] = {
        {"--sede 4", "there is no option --sede; did you mean \"--seed\"?"},
        {"--content", "--content needs a value: --content DIR"},
        {"--content --debug", "--content needs a value: --content DIR"},
        {"--content=", "--content needs a value: --content DIR"},
        {"--seed 1.5", "--seed takes a whole number, not \"1.5\""},
        {"--edition gold", "--edition takes premium or f2p, not \"gold\""},
        {"--debug=no", "--debug takes no value"},
        {"--debug level3", "there is no option level3"},
    };
    for (const auto& [line, objection] : cases) EXPECT_EQ(Options::Parse(TABLE, SplitWords(line)), objection);
}

}  // namespace
