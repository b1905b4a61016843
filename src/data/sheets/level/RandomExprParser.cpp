/*
 * Parses by recursive descent: a List gathers Expressions, and each of these is a Word or a
 * Bracketed part that holds a List again. All of them consume the front of the shared _rest, while
 * _text stays whole so that Fail can work out the position. Weights are stored as written and
 * become shares only at the end of Parse.
 */
#include "data/sheets/level/RandomExprParser.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Strings.h"

namespace {

constexpr std::string_view OPENING = "([{", CLOSING = ")]}";
constexpr int MAX_DEPTH = 100;

bool IsWordLetter(char c) { return c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

}  // namespace

RandomExpr RandomExprParser::Parse(std::string_view text) {
    RandomExprParser parser(text);
    RandomExpr root = parser.List(0);
    // List stops at a closing bracket without taking it, so text left over here begins with one
    // that nothing opened.
    if (!parser._rest.empty()) parser.Fail(Concat("No matching brackets ", parser._rest.front()));
    // A text with a single item, such as "3*tea", returns that item as the root, still with its
    // weight of 3.
    root._weight = root._baseWeight = 1;
    root.Normalize();
    return root;
}

RandomExpr RandomExprParser::List(int depth) {
    RandomExpr list;
    while (SkipToExpression()) list.Add(Expression(depth));
    if (list._children.empty()) Fail("Empty");
    // A lone item replaces its group and keeps its weight: "(3*tea) coffee" gives tea 0.75. A
    // weight before the bracket overwrites it in Expression.
    if (list._children.size() == 1) return std::move(list._children.front());
    return list;
}

RandomExpr RandomExprParser::Expression(int depth) {
    const auto weight = RandomExpr::TakeWeight(_rest);
    if (!weight && _rest.starts_with('*')) _rest.remove_prefix(1);
    RandomExpr expression = _rest.find_first_of(OPENING) == 0 ? Bracketed(depth + 1) : Word();
    if (weight) expression._weight = expression._baseWeight = *weight;
    return expression;
}

RandomExpr RandomExprParser::Bracketed(int depth) {
    // Bounds the recursion, and with it the stack: 100 nested brackets pass, the next one fails.
    if (depth > MAX_DEPTH) Fail("Too many brackets");
    const char opening = _rest.front(), closing = CLOSING[OPENING.find(opening)];
    _rest.remove_prefix(1);
    RandomExpr list = List(depth);
    if (!_rest.starts_with(closing)) Fail(Concat("No matching brackets ", opening, _rest.substr(0, 1)));
    _rest.remove_prefix(1);
    return list;
}

RandomExpr RandomExprParser::Word() {
    // Digits end a word, so "tea2coffee" reads as tea and 2*coffee.
    const std::string word(_rest.begin(), std::ranges::find_if_not(_rest, IsWordLetter));
    if (word.empty()) Fail("Empty");
    _rest.remove_prefix(word.size());
    return {word, 1};
}

// False at the end of the text and at a closing bracket.
bool RandomExprParser::SkipToExpression() {
    _rest.remove_prefix(std::min(_rest.find_first_not_of(" \t\r\n"), _rest.size()));
    return !_rest.empty() && CLOSING.find(_rest.front()) == CLOSING.npos;
}

void RandomExprParser::Fail(std::string_view what) const {
    throw std::invalid_argument(Concat(what, " @", _text.size() - _rest.size()));
}
