#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A name, or a group of such expressions, with the weight by which it is drawn among its neighbours.
class RandomExpr {
public:
    RandomExpr() = default;  // an empty group
    RandomExpr(std::string name, float weight) : _name(std::move(name)), _weight(weight), _baseWeight(weight) {}

    void Add(RandomExpr child);  // does nothing to a name

    // Turns the weights into shares of their group. A sum of 0 leaves them as written.
    void Normalize(float sum = 0);

    std::string Random() const;          // empty for an empty group
    std::string Pick(float draw) const;  // what a draw from 0 to 1 gives

    // As Random, but who has just been dealt waits until the others have had their share.
    std::string Deal();

    // Appends the names that the list does not hold yet.
    void GetAll(std::vector<std::string>& names) const;

    float Weight() const { return _weight; }
    float BaseWeight() const { return _baseWeight; }
    std::string Description() const;  // "(0.25*tea 0.75*coffee)"

    // Takes a weight off the front of a text: "2", "2*", ".5", "50%", "50%*". None when it does not begin with one.
    static std::optional<float> TakeWeight(std::string_view& text);

private:
    friend class RandomExprParser;

    std::optional<std::string> _name;
    std::vector<RandomExpr> _children;
    float _weight = 1, _baseWeight = 1;
    float _due = 0;  // how many times more than so far it should have been dealt
};
