/*
 * Gives each piece a random angle in whole steps and lets the player turn it back, either by
 * dragging around its middle or by a click that animates one step. A press picks the active piece,
 * OnUpdate turns it while it is held, and the release counts as a click only if no drag step was
 * made. Both ways end in CheckWin, which tells the animators and finishes the game once all pieces
 * are upright. `_allowRotation` shuts out input during an animated step and after the win.
 */
#include "minigames/kinds/MinigameRotatePuzzle.h"

#include <numbers>

#include "core/debug/DebugManager.h"
#include "engine/animators/Animator.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/MinigamePopup.h"
#include "presentation/audio/SoundMarkers.h"

namespace {

float AngleOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }
// Brings a difference of angles into the half turn on either side of zero, so that 350 degrees
// becomes -10.
float ShortestWay(float degrees) { return WrapDegrees(degrees + 180) - 180; }

}  // namespace

template class Registered<MinigameRotatePuzzle>;

void MinigameRotatePuzzle::Describe(Class<MinigameRotatePuzzle>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameRotatePuzzle::elementButtons>();
    table.Field<&MinigameRotatePuzzle::rotationIncrement>();
    table.Field<&MinigameRotatePuzzle::rotationTime>();
    table.Field<&MinigameRotatePuzzle::allowedRotationRepetitions>();
}

void MinigameRotatePuzzle::OnStart() {
    std::erase(elementButtons, nullptr);
    Minigame::OnStart();
    _activeButton = nullptr;
    SetInitRotation();
    // Comes after the random angles, so that the animators start with the right flag.
    TellUpright();
    _allowRotation = true;
}

// Angles are drawn from a list of those that are still to be had; a few pieces may begin upright, but never all.
void MinigameRotatePuzzle::SetInitRotation() {
    const int steps = static_cast<int>(360 / rotationIncrement);
    // Steps run from 0 up to and including the last, so at 30 degrees there are 13 entries, 0 to
    // 12.
    std::vector<int> available, uses(steps + 1);
    for (int step = 0; step <= steps; ++step) available.push_back(step);
    for (MinigameElementButton* piece : elementButtons) {
        const int step = Random::Pick(available);
        piece->object->SetRotation(rotationIncrement * step);
        // With two repetitions allowed, the first piece to draw a step leaves it in the list and
        // the second takes it out.
        if (++uses[step] < allowedRotationRepetitions) continue;
        // The last step stays in the list even when it is used up, as the next piece must have
        // something to draw from.
        if (available.size() > 1) {
            std::erase(available, step);
        } else {
            DebugManager::PromptWarning(
                Concat(object->name, " : too many elements to solve random rotation with given parameters"));
        }
    }
    // An empty list also counts as solved, hence the second check before the first piece is
    // touched.
    if (IsSolved() && !elementButtons.empty()) elementButtons.front()->object->SetRotation(rotationIncrement);
}

Vec2 MinigameRotatePuzzle::FromPressed() const {
    return minigamePopup->PointerPosition() - _activeButton->object->Position().XY();
}

void MinigameRotatePuzzle::OnButtonDown(MinigameElementButton* button) {
    if (!std::ranges::count(elementButtons, button, &Ref<MinigameElementButton>::Get)) return;
    _wasDragged = false;
    _activeButton = button;
    // Needs the active piece, which is therefore set first.
    _touchVector = FromPressed();
}

void MinigameRotatePuzzle::OnUpdate(float deltaTime) {
    Minigame::OnUpdate(deltaTime);
    if (_allowRotation && _activeButton) Drag();
}

// By whole steps: the pointer has to gather one before the piece follows.
void MinigameRotatePuzzle::Drag() {
    const Vec2 now = FromPressed();
    // The cast cuts towards zero: a pointer that went from 80 to 145 degrees gives 65 / 30, so two
    // steps. From 170 to -150 the difference of -320 is first brought to 40, which gives one step
    // onwards instead of ten back.
    const int steps = static_cast<int>(ShortestWay(AngleOf(now) - AngleOf(_touchVector)) / rotationIncrement);
    if (steps == 0) return;
    Object& piece = *_activeButton->object;
    piece.SetRotation(piece.Rotation() + rotationIncrement * steps);
    // Moved on only after a step, so that smaller movements add up until they make one.
    _touchVector = now;
    _wasDragged = true;
    PlayMinigameSound(MinigameSoundMarker::pipeRotation);
    CheckWin();
}

// Right of its middle it turns to the right.
void MinigameRotatePuzzle::OnButtonUp(MinigameElementButton* button) {
    const Ref<MinigameElementButton> pressed = _activeButton;
    // Worked out before the active piece is cleared, because FromPressed reads it.
    const float sign = pressed && FromPressed().x >= 0 ? -1 : 1;
    _activeButton = nullptr;
    // A release over another piece, after a drag or during an animated step turns nothing.
    if (!pressed || button != pressed || _wasDragged || !_allowRotation) return;
    onClickEvent.Raise(pressed->object);
    PlayMinigameSound(MinigameSoundMarker::pipeRotation);
    StartRoutine(RotateButton(pressed->object, sign));
}

Routine MinigameRotatePuzzle::RotateButton(Ref<Object> piece, float sign) {
    _allowRotation = false;
    const float from = piece->Rotation();
    for (float share = 0; share < 1; share += Time::Delta() / rotationTime) {
        piece->SetRotation(from + rotationIncrement * sign * share);
        co_await NextFrame();
    }
    // The loop stops short of a full share or skips past it, so the exact angle is set here and no
    // error builds up over many clicks.
    piece->SetRotation(from + rotationIncrement * sign);
    // Has to come before CheckWin, which locks the pieces again if this step has solved the
    // puzzle.
    _allowRotation = true;
    CheckWin();
}

bool MinigameRotatePuzzle::IsUpright(float degrees, float tolerance) {
    // Works from both sides of a full turn: with a tolerance of 1, both .5 and 359.5 degrees are
    // upright.
    return std::abs(ShortestWay(degrees)) <= tolerance;
}

bool MinigameRotatePuzzle::IsSolved() const {
    return std::ranges::all_of(elementButtons, [](const Ref<MinigameElementButton>& piece) {
        return IsUpright(piece->object->Rotation(), TOLERANCE);
    });
}

void MinigameRotatePuzzle::TellUpright() const {
    for (const MinigameElementButton* piece : elementButtons)
        if (Animator* const animator = piece->object->Get<Animator>())
            animator->SetFlag("upright", IsUpright(piece->object->Rotation(), TOLERANCE));
}

void MinigameRotatePuzzle::CheckWin() {
    TellUpright();
    if (!IsSolved()) return;
    _allowRotation = false;
    StartRoutine(FinishAfter(1));
}
