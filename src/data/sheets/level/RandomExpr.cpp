/*
 * Draws names from a tree of weighted groups, either independently (Random, Pick) or with a memory
 * of earlier draws (Deal). Normalize has to run once the children are added, because the draws
 * take a child's weight as its share of 1. A draw goes down from group to group until it reaches a
 * name.
 */
#include "data/sheets/level/RandomExpr.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Strings.h"

namespace {

bool Take(std::string_view& text, char letter) {
    if (!text.starts_with(letter)) return false;
    text.remove_prefix(1);
    return true;
}

// The search gives npos when digits run to the end; min turns that into the text's size.
size_t AfterDigits(std::string_view text, size_t from) {
    return std::min(text.find_first_not_of("0123456789", from), text.size());
}

}  // namespace

void RandomExpr::Add(RandomExpr child) {
    if (!_name) _children.push_back(std::move(child));
}

void RandomExpr::Normalize(float sum) {
    // Dividing the base weight, not the current one, lets a repeated call give the same shares: 3
    // and 1 become 0.75 and 0.25 each time.
    if (sum != 0) _weight = _baseWeight / sum;
    float total = 0;
    for (const RandomExpr& child : _children) total += child._baseWeight;
    for (RandomExpr& child : _children) child.Normalize(total);
}

std::string RandomExpr::Random() const { return _name ? *_name : Pick(Random::Value()); }

std::string RandomExpr::Pick(float draw) const {
    float sum = 0;
    for (const RandomExpr& child : _children) {
        sum += child._weight;
        // The last child takes whatever is left, so shares that round to slightly under 1 still
        // give a result.
        if (draw <= sum || &child == &_children.back()) return child.Random();
    }
    return _name.value_or("");
}

std::string RandomExpr::Deal() {
    if (_children.empty()) return Random();
    const auto due = [](const RandomExpr& child) { return std::max(child._due, 0.f); };
    float sum = 0;
    for (RandomExpr& child : _children) {
        // With shares 0.75 and 0.25, dealing the first child leaves dues of -0.25 and 0.25. The
        // next deal raises them to 0.5 and 0.5, so the second has caught up.
        child._due += child._weight;
        sum += due(child);
    }
    float draw = Random::Value() * sum;
    // The test itself lowers the draw by each due in turn. A child with nothing due cannot bring
    // it below 0 and is passed over.
    auto dealt = std::ranges::find_if(_children, [&](const RandomExpr& child) { return (draw -= due(child)) < 0; });
    // Reached when rounding leaves the draw at 0 or above after the last child, or when nothing is
    // due.
    if (dealt == _children.end()) dealt = std::ranges::max_element(_children, {}, &RandomExpr::_due);
    dealt->_due -= 1;
    return dealt->Deal();
}

void RandomExpr::GetAll(std::vector<std::string>& names) const {
    if (_name && std::ranges::find(names, *_name) == names.end()) names.push_back(*_name);
    for (const RandomExpr& child : _children) child.GetAll(names);
}

std::string RandomExpr::Description() const {
    std::vector<std::string> children;
    for (const RandomExpr& child : _children) children.push_back(child.Description());
    const std::string content = _name.value_or(Concat("(", Join(children, " "), ")"));
    return _weight == 1 ? content : Concat(_weight, "*", content);
}

std::optional<float> RandomExpr::TakeWeight(std::string_view& text) {
    size_t end = AfterDigits(text, 0);
    if (text.substr(end).starts_with('.')) end = AfterDigits(text, end + 1);
    if (end == 0) return {};
    float weight = ParseFloat(text.substr(0, end)).value_or(0);
    text.remove_prefix(end);
    if (Take(text, '%')) weight /= 100;
    Take(text, '*');
    return weight;
}
