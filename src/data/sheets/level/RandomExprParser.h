#pragma once

#include "data/sheets/level/RandomExpr.h"

// Builds a weighted tree from a text such as "3*tea 50%(coffee 2*cocoa)".
class RandomExprParser {
public:
    // Normalised. Throws `std::invalid_argument`, which tells the position.
    static RandomExpr Parse(std::string_view text);

private:
    explicit RandomExprParser(std::string_view text) : _text(text), _rest(text) {}

    RandomExpr List(int depth);
    RandomExpr Expression(int depth);
    RandomExpr Bracketed(int depth);
    RandomExpr Word();
    bool SkipToExpression();
    [[noreturn]] void Fail(std::string_view what) const;

    std::string_view _text, _rest;
};
