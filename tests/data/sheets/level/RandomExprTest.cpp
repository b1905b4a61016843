/*
 * Checks the weighted groups that order cells are written in: taking a weight off a token, parsing
 * nested groups, and the two ways of choosing a name. Pick and Random draw by share, while Deal
 * hands out whole rounds. An empty group answers both Random and Deal with an empty name.
 */
#include <gmock/gmock.h>

#include "data/sheets/level/RandomExprParser.h"

TEST(RandomExprTest, AWeightComesOffTheFrontOfAToken) {
    const std::pair<std::string_view, std::optional<float>> cases[] = {
        {"2*G", 2}, {"2G", 2}, {"50%G", .5f}, {"50%*G", .5f}, {".5G", .5f}, {"0.05*G", .05f}, {"1.*G", 1}, {"G", {}},
    };
    // The pair is copied because TakeWeight shortens the token it is given, down to "G" in these
    // cases.
    for (auto [token, weight] : cases) {
        SCOPED_TRACE(token);
        EXPECT_EQ(RandomExpr::TakeWeight(token), weight);
        EXPECT_EQ(token, "G");
    }
}

// The shares of "a b 2c" add up to 0.25, 0.5 and 1, so 0.25 still takes a and 0.26 takes b. With
// nothing but zero weights, a draw above 0 falls through to the last name.
TEST(RandomExprTest, ADrawTakesTheFirstWhoseRunningShareReachesIt) {
    const struct {
        const char* group;
        float draw;
        const char* name;
    } cases[] = {
        {"a b 2c", 0, "a"}, {"a b 2c", .25f, "a"}, {"a b 2c", .26f, "b"},   {"a b 2c", .51f, "c"},
        {"a b 2c", 1, "c"}, {"0a 0b 0c", 0, "a"},  {"0a 0b 0c", .01f, "c"},
    };
    for (const auto& [group, draw, name] : cases)
        EXPECT_EQ(RandomExprParser::Parse(group).Pick(draw), name) << group << " at " << draw;
    EXPECT_EQ(RandomExpr().Random(), "");
}

// Weights 1, 1, 2 and 0 make rounds of four: c comes twice, d not at all, and the order within a
// round is left open.
TEST(RandomExprTest, EverybodyIsDealtInHisTurn) {
    RandomExpr group = RandomExprParser::Parse("a b 2c 0d");
    for (int round = 0; round < 50; ++round) {
        std::vector<std::string> dealt(4);
        std::ranges::generate(dealt, [&] { return group.Deal(); });
        EXPECT_THAT(dealt, testing::UnorderedElementsAre("a", "b", "c", "c"));
    }
    EXPECT_EQ(RandomExpr().Deal(), "");
}

TEST(RandomExprTest, TheParserNestsGroupsAndTellsWhereItStopped) {
    // 300% is 3 against the 1 of hot_milk, hence 0.75 and 0.25 inside the nested group.
    EXPECT_EQ(RandomExprParser::Parse("3*tea\n[hot_milk 300%{cocoa}]").Description(),
              "(0.75*tea 0.25*(0.25*hot_milk 0.75*cocoa))");
    EXPECT_EQ(RandomExprParser::Parse("5*(tea)").Description(), "tea");

    // Positions count from 0, and a text that ends too early is reported at its length. Nesting
    // stops at position 100, so a long run of brackets cannot exhaust the stack.
    const std::pair<std::string, const char*> mistakes[] = {
        {"", "Empty @0"},
        {"tea 2*", "Empty @6"},
        {"a ()", "Empty @3"},
        {"(a b]", "No matching brackets (] @4"},
        {"a)", "No matching brackets ) @1"},
        {std::string(100'000, '('), "Too many brackets @100"},
    };
    for (const auto& mistake : mistakes)
        EXPECT_THAT([&] { RandomExprParser::Parse(mistake.first); },
                    testing::ThrowsMessage<std::invalid_argument>(testing::StrEq(mistake.second)));
}
