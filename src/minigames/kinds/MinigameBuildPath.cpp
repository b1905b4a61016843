#include "minigames/kinds/MinigameBuildPath.h"

#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/BuildPathElement.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameBuildPath>;

void MinigameBuildPath::OnStart() {
    Minigame::OnStart();
    if (!IsActive()) return;
    TogglePads({MinigamePad::Restart}, true);
    _minigameComplete = false;
    RandomizeRotation();
    Flow();
}

std::vector<BuildPathElement*> MinigameBuildPath::Pieces() const {
    return object->FindAllBelow<BuildPathElement>(Reach::Everything);
}

// Few pieces fit from the start, and never all.
void MinigameBuildPath::RandomizeRotation() {
    constexpr int GIFTS = 5;
    for (BuildPathElement* piece : Pieces()) {
        piece->SetStableRotation(Random::Pick(DIRS));
        if (piece->IsCorrect() && ++_availableCorrectAngles > GIFTS) piece->SetStableRotation(Random::Pick(DIRS));
    }
    for (BuildPathElement* piece : Pieces()) {
        if (!CheckIfWin()) break;
        piece->SetStableRotation(Clockwise(piece->currentDirection));
    }
    for (BuildPathElement* piece : Pieces()) piece->initialDirection = piece->currentDirection;
}

bool MinigameBuildPath::CheckIfWin() const { return std::ranges::all_of(Pieces(), &BuildPathElement::IsCorrect); }

void MinigameBuildPath::Flow() const {
    constexpr float FROM_PIECE_TO_PIECE = .06f;  // seconds
    float delay = 0;
    bool isReached = true;
    for (BuildPathElement* piece : Pieces()) {
        if (!piece->IsOnPath()) continue;
        isReached &= piece->IsCorrect();
        if (piece->IsFilled() == isReached) continue;
        piece->SetFilled(isReached, delay);
        if (isReached) delay += FROM_PIECE_TO_PIECE;
    }
}

void MinigameBuildPath::OnButtonUp(MinigameElementButton* button) {
    if (_minigameComplete) return;
    if (auto* const piece = dynamic_cast<BuildPathElement*>(button)) {
        piece->Rotate();
        onClickEvent.Raise(object);
        PlayMinigameSound(MinigameSoundMarker::pipeRotation);
        Flow();
    }
    if (!CheckIfWin()) return;
    _minigameComplete = true;
    PlayMinigameSound(MinigameSoundMarker::pipeWaterFlow);
    StartRoutine(OnMinigameFinishWithDelay());
}

void MinigameBuildPath::OnMinigameRestart() {
    if (_minigameComplete) return;
    for (BuildPathElement* piece : Pieces()) piece->RestartElement();
    Flow();
    Minigame::OnMinigameRestart();
}
