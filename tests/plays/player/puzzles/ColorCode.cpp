/*
 * Breaks a color code by elimination. At each look the board is read afresh, Guess takes the first
 * code that agrees with all judged rows, and the color for the next free place is tapped. Nothing
 * is remembered between looks: while a row is being filled the judged rows stay the same, so Guess
 * finds the same code again and the row is completed from it.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "minigames/kinds/ColorButton.h"
#include "minigames/kinds/MinigameCorrectColorOrder.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// A judged row, as the board shows it.
struct Hint {
    std::vector<ColorType> colors;
    // Stays empty until the row is judged, which is how ReadBoard tells the current row from the
    // others.
    std::vector<CodePeg> pegs;
};

struct Board {
    std::vector<Hint> judged;
    std::vector<ColorType> current;
};

Board ReadBoard(const MinigameCorrectColorOrder& code, const std::vector<ColorButton*>& buttons) {
    Board board;
    for (const Object* row : code.row->Parent()->Children()) {
        if (row->name != code.row->name) continue;
        Hint hint;
        for (size_t place = 0; place < code.correctColors.size(); ++place) {
            const Object& slot = *row->Child(static_cast<int>(place));
            // Places fill up from the first, so the first inactive slot ends the row.
            if (!slot.IsActiveSelf()) break;
            const auto picked = std::ranges::find_if(buttons, [&](const ColorButton* button) {
                // A slot shows just a picture, so its color is that of the button with the same
                // sprite.
                return button->object->Get<SpriteRenderer>()->sprite == slot.Get<SpriteRenderer>()->sprite;
            });
            hint.colors.push_back((*picked)->colorType);
            if (!slot.Child(0)->IsActiveSelf()) continue;
            const auto peg = slot.Child(0)->Get<SpriteRenderer>()->sprite;
            hint.pegs.push_back(peg == code.correctPointSprite    ? CodePeg::Correct
                                : peg == code.questionPointSprite ? CodePeg::Question
                                                                  : CodePeg::Incorrect);
        }
        if (hint.pegs.empty()) {
            board.current = hint.colors;
        } else {
            board.judged.push_back(std::move(hint));
        }
    }
    return board;
}

// Goes through all codes, and takes the first that could still be it.
std::vector<ColorType> Guess(const Board& board, const std::vector<ColorButton*>& buttons, size_t length) {
    // Counts like an odometer whose first place turns fastest: with six buttons 5 0 0 0 is
    // followed by 0 1 0 0.
    std::vector<size_t> choice(length);
    for (;;) {
        std::vector<ColorType> code;
        for (const size_t button : choice) code.push_back(buttons[button]->colorType);
        // If this code were the solution, each judged row would have to get the very pegs it
        // shows. Before any row is judged the first code passes, which is the first button in all
        // places.
        if (std::ranges::all_of(board.judged,
                                [&](const Hint& hint) { return JudgeColors(hint.colors, code) == hint.pegs; }))
            return code;
        size_t place = 0;
        while (++choice[place] == buttons.size()) choice[place++] = 0;
    }
}

const Puzzle<MinigameCorrectColorOrder> CODE([](MinigameCorrectColorOrder& code) {
    const auto buttons = code.object->FindAllBelow<ColorButton>();
    const Board board = ReadBoard(code, buttons);
    const auto isSolved = [](const Hint& hint) {
        return std::ranges::count(hint.pegs, CodePeg::Correct) == std::ssize(hint.pegs);
    };
    if (std::ranges::any_of(board.judged, isSolved)) return;
    // With two colors in the row the index is 2, the third place of the guess.
    const ColorType next = Guess(board, buttons, code.correctColors.size())[board.current.size()];
    Finger::Tap(*(*std::ranges::find(buttons, next, &ColorButton::colorType))->object);
});

}  // namespace
