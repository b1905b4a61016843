/*
 * Checks that the JSON reader forgives harmless oddities, refuses broken text and reads quoted
 * text back unchanged.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

TEST(JsonTest, ReadsWhatPeopleAndOldSavesWrite) {
    const auto json =
        Json::Parse("\xEF\xBB\xBF{ // a \" in a comment\n\"z\": \"a\tb // c\", /* \" */\n\"a\": [\n16777217,],}");
    ASSERT_TRUE(json);
    EXPECT_EQ(json->AsMap().at(0).key, "z");
    EXPECT_EQ((*json)["z"].AsText(), "a\tb // c");
    // 16777217 is 2^24 + 1, which a float would round, so numbers are kept more exactly than that.
    EXPECT_EQ((*json)["a"].AsList().at(0).AsNumber(), 16777217);
    EXPECT_EQ((*json)["a"].AsList().at(0).line, 4);
    EXPECT_TRUE((*json)["missing"]["deeper"].IsNull());
}

TEST(JsonTest, RefusesWhatIsBroken) {
    // The s suffix keeps the zero byte in the text. The deep nesting must be refused without
    // exhausting the stack.
    for (const std::string& text :
         {""s, "{"s, "\"open"s, "\"\\"s, "/* open"s, "{} {}"s, "{}\0x"s, std::string(100'000, '[')})
        EXPECT_FALSE(Json::Parse(text)) << text.substr(0, 20);
}

TEST(JsonTest, AQuotedTextReadsBackTheSame) {
    const std::string text = "\"Pia\" \\ \n\0 港"s;
    EXPECT_EQ(Json::Parse(Json::Quote(text))->AsText(), text);
}
