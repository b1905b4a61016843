#include "minigames/kinds/MinigameCorrectColorOrder.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tweens/Tweens.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/ColorButton.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<MinigameCorrectColorOrder>;

namespace {

constexpr size_t SHORTEST_CODE = 4;
constexpr float READING_SECONDS = 2.5f;  // for the pegs of the last row, before the board starts over

void Show(Object& slot, const Asset<Sprite>& sprite, float delay = 0) {
    slot.SetActive(true);
    Needed(slot.Get<SpriteRenderer>()).sprite = sprite;
    slot.SetScale({});
    Tweens::Scale(&slot, {1, 1}, {.seconds = .25f, .delay = delay, .ease = Ease::OutBack});
}

void HideChildren(const Object& parent) {
    for (Object* child : parent.Children()) child->SetActive(false);
}

}  // namespace

std::vector<CodePeg> JudgeColors(const std::vector<ColorType>& chosen, const std::vector<ColorType>& code) {
    std::vector<CodePeg> pegs;
    for (size_t place = 0; place < chosen.size(); ++place) {
        const bool isRight = place < code.size() && chosen[place] == code[place];
        const bool isInCode = std::ranges::count(code, chosen[place]) > 0;
        pegs.push_back(isRight ? CodePeg::Correct : isInCode ? CodePeg::Question : CodePeg::Incorrect);
    }
    return pegs;
}

void MinigameCorrectColorOrder::Describe(Class<MinigameCorrectColorOrder>& table) {
    table.Base<StoryMinigame>();
    table.Field<&MinigameCorrectColorOrder::correctColors>();
    table.Field<&MinigameCorrectColorOrder::ammountOfTries>();
    table.Field<&MinigameCorrectColorOrder::fullBoard>();
    table.Field<&MinigameCorrectColorOrder::row>();
    table.Field<&MinigameCorrectColorOrder::maxRowCountPerColumn>();
    table.Field<&MinigameCorrectColorOrder::distanceToRightColumn>();
    table.Field<&MinigameCorrectColorOrder::distanceBetweenRows>();
    table.Field<&MinigameCorrectColorOrder::correctPointSprite>();
    table.Field<&MinigameCorrectColorOrder::questionPointSprite>();
    table.Field<&MinigameCorrectColorOrder::incorrectPointSprite>();
    table.Field<&MinigameCorrectColorOrder::timeToFade>();
}

void MinigameCorrectColorOrder::OnStart() {
    Minigame::OnStart();
    if (!IsActive()) return;
    if (correctColors.size() < SHORTEST_CODE) return ThereIsNoCorrectColors();
    for (const Object* slot : row->Children()) Needed(slot->Get<SpriteRenderer>());  // nobody could fill it, or go on
    TogglePads({MinigamePad::Restart}, true);
    ClearBoard();
}

void MinigameCorrectColorOrder::ThereIsNoCorrectColors() {
    M::UI()->confirmationPopup->Open({}, "Protopype Error",
                                     "There are no correct colors asigned, or its size is lower then 4", "ui_ok");
    OnMinigameFinish(false);
}

void MinigameCorrectColorOrder::ClearBoard() {
    _startingOver.Stop();
    for (Object* extra : std::exchange(_rowsToDelete, {}))
        if (extra) extra->Destroy();
    for (const ColorButton* button : object->FindAllBelow<ColorButton>(Reach::Everything)) button->HideMarker(0, 0);
    HideChildren(*row);
    _currentRow = row;
    _chosenColors.clear();
    _currentTry = 0;
}

void MinigameCorrectColorOrder::OnMinigameRestart() {
    if (_chosenColors == correctColors) return;
    ClearBoard();
    Minigame::OnMinigameRestart();
}

// Closing the frame releases no button.
void MinigameCorrectColorOrder::OnButtonUp(MinigameElementButton* button) {
    auto* const color = dynamic_cast<ColorButton*>(button);
    if (!color) return;
    onClickEvent.Raise(color->object);
    M::AM()->PlaySound(MinigameSoundMarker::colorPick, color->object);
    Tweens::PunchScale(color->object, {-.12f, -.12f}, {.seconds = .25f});
    if (_chosenColors.size() < correctColors.size()) Place(*color);
}

void MinigameCorrectColorOrder::Place(const ColorButton& button) {
    if (minigamePopup) minigamePopup->ShowInstruction(instruction);
    Object& slot = Needed(_currentRow->Child(static_cast<int>(_chosenColors.size())));
    Show(slot, Needed(button.object->Get<SpriteRenderer>()).sprite);
    HideChildren(slot);
    button.ShowMarker(timeToFade);
    _chosenColors.push_back(button.colorType);
    if (_chosenColors.size() == correctColors.size()) JudgeRow();
}

void MinigameCorrectColorOrder::JudgeRow() {
    ++_currentTry;
    const std::vector<CodePeg> pegs = JudgeColors(_chosenColors, correctColors);
    for (size_t place = 0; place < pegs.size(); ++place)
        Show(Needed(Needed(_currentRow->Child(static_cast<int>(place))).Child(0)), SpriteOf(pegs[place]),
             .12f * (place + 1));

    const bool isSolved = _chosenColors == correctColors;
    Show(Needed(_currentRow->Child(static_cast<int>(pegs.size()))),
         SpriteOf(isSolved ? CodePeg::Correct : CodePeg::Incorrect), .12f * (pegs.size() + 1));
    if (isSolved) {
        PlayMinigameSound(MinigameSoundMarker::mastermindComplete);
        StartRoutine(OnMinigameFinishWithDelay());
    } else if (_currentTry < ammountOfTries) {
        for (const ColorButton* button : object->FindAllBelow<ColorButton>())
            button->HideMarker(timeToFade, timeToFade);
        CreateNewRow();
    } else {
        _startingOver = StartRoutine(StartOver());
    }
}

void MinigameCorrectColorOrder::CreateNewRow() {
    const int lines = maxRowCountPerColumn > 0 ? maxRowCountPerColumn : ammountOfTries;
    const int column = _currentTry / lines, line = _currentTry % lines;
    _currentRow = row->Copy(row->Parent());
    _currentRow->SetLocalPosition(row->LocalPosition() +
                                  Vec3{column * distanceToRightColumn, -line * distanceBetweenRows, 0});
    HideChildren(*_currentRow);
    _rowsToDelete.push_back(_currentRow);
    _chosenColors.clear();
}

// The instruction tells it, until the new board has its first flag.
Routine MinigameCorrectColorOrder::StartOver() {
    if (minigamePopup && !fullBoard.empty()) minigamePopup->ShowInstruction(fullBoard);
    co_await Seconds(READING_SECONDS);
    OnMinigameRestart();
}

Asset<Sprite> MinigameCorrectColorOrder::SpriteOf(CodePeg peg) const {
    if (peg == CodePeg::Incorrect) return incorrectPointSprite;
    return peg == CodePeg::Correct ? correctPointSprite : questionPointSprite;
}
