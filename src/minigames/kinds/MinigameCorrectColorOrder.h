#pragma once

#include "engine/resources/Resources.h"
#include "minigames/kinds/StoryMinigame.h"

class ColorButton;
class Sprite;
enum class ColorType;

// What a player is told about one colour of a guess.
enum class CodePeg { Incorrect, Question, Correct };  // not in the code; in another place of it; right

// The pegs stand at the places that they judge.
std::vector<CodePeg> JudgeColors(const std::vector<ColorType>& chosen, const std::vector<ColorType>& code);

// Find the hidden code: each full row is judged, and another one follows until the tries are used up. Then the board
// starts over.
class MinigameCorrectColorOrder : public StoryMinigame {
public:
    void OnStart() override;
    void OnButtonUp(MinigameElementButton* button) override;
    void OnMinigameRestart() override;

    std::vector<ColorType> correctColors;  // the code, of four colours at least
    int ammountOfTries = 8;
    std::string fullBoard;  // the text that says why the board starts over; may be empty

    // The first row: a slot for each colour, on which its peg lies as the only child, and the slot of the result.
    Ref<Object> row;
    int maxRowCountPerColumn = 4;
    float distanceToRightColumn = 0, distanceBetweenRows = 0;
    Asset<Sprite> correctPointSprite, questionPointSprite, incorrectPointSprite;
    float timeToFade = .7f;  // seconds, of the marks on the buttons

    static void Describe(Class<MinigameCorrectColorOrder>& table);

private:
    void ClearBoard();
    void ThereIsNoCorrectColors();
    void Place(const ColorButton& button);
    void JudgeRow();
    void CreateNewRow();
    Routine StartOver();
    Asset<Sprite> SpriteOf(CodePeg peg) const;

    std::vector<Ref<Object>> _rowsToDelete;
    Ref<Object> _currentRow;
    std::vector<ColorType> _chosenColors;  // of the current row
    int _currentTry = 0;
    RoutineHandle _startingOver;
};
