#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

class Sprite;

// Worksheets name the values of the first two, or give their numbers.
enum class BubbleType {
    Simple,
    Hearts,
    Fill,
    Thought,
    Compound,
    Mind,
    SimpleNoTip,
    TutorialQuestion,
    TutorialQuestionNoTip,
};
enum class TipType { Simple, SimpleLong, SimpleCentered, Mind, Jagged, Tilt };

// The side of the body on which the tip sits: with `Left` the body hangs to the right of the speaker's point.
enum class TipPlace { Down, Left, Right };

using BubbleSprites = std::vector<std::shared_ptr<Sprite>>;

// Nothing, a text that is already translated, a picture, or several.
using BubbleContent = std::variant<std::monostate, std::string, std::shared_ptr<Sprite>, BubbleSprites>;

struct BubbleOptions {
    bool flipH = false;
    bool flipV = false;                   // it hangs below its point
    std::function<void()> onOpened = {};  // when it has had the time to appear and to find its place
    bool takeFromPool = true;
};
