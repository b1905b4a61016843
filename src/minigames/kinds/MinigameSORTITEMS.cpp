/*
 * Lets things be tapped into their slots and judges the order after each glide. A tap marks the
 * thing as placed, locks input and starts the glide, whose end calls CheckButtons. That either
 * unlocks input for the next tap, sends everything back to where it began, or finishes the game
 * with input still locked.
 */
#include "minigames/kinds/MinigameSORTITEMS.h"

#include "engine/data/Class.h"
#include "engine/sound/SoundSource.h"
#include "engine/tweens/Tweens.h"
#include "minigames/MinigameElementButton.h"

template class Registered<MinigameSORTITEMS>;

namespace {

constexpr float GLIDE_SECONDS = .4f;
// Keeps a placed thing from lying at the very depth of its slot.
constexpr Vec3 BEFORE_SLOT{0, 0, -.01f};

}  // namespace

void MinigameSORTITEMS::Describe(Class<MinigameSORTITEMS>& table) {
    table.Base<StoryMinigame>();
    table.Field<&MinigameSORTITEMS::elementButtons>();
    table.Field<&MinigameSORTITEMS::slots>();
    table.Field<&MinigameSORTITEMS::placeSound>();
    table.Field<&MinigameSORTITEMS::resetSound>();
}

// A second start finds the things where the first has left them.
void MinigameSORTITEMS::Prepare(const MinigameSetup& setup) {
    for (const Element& element : std::exchange(_elements, {})) {
        // A glide still under way would otherwise carry the thing off again. Both lines must run
        // before the positions are read below, or a slot could be taken for the origin.
        Tweens::Stop(element.button->object);
        element.button->object->SetPosition(element.originPosition);
    }
    for (size_t item = 0; item < std::min(elementButtons.size(), slots.size()); ++item) {
        if (!elementButtons[item] || !slots[item]) continue;
        MinigameElementButton* const button = elementButtons[item];
        _elements.push_back({button, button->object->Position(), slots[item]->Position() + BEFORE_SLOT});
    }
    _inputLocked = false;
    StoryMinigame::Prepare(setup);
}

void MinigameSORTITEMS::OnButtonUp(MinigameElementButton* button) {
    if (!button || _inputLocked) return;
    const auto tapped = std::ranges::find(_elements, button, [](const Element& one) { return one.button.Get(); });
    // A thing that is already placed is ignored and does not count as a mistake.
    if (tapped == _elements.end() || std::exchange(tapped->placed, true)) return;
    LockInput(true);
    if (placeSound) PlayMinigameSound(*placeSound);
    Glide(*tapped, tapped->targetPosition, &MinigameSORTITEMS::CheckButtons);
}

void MinigameSORTITEMS::Glide(const Element& element, Vec3 to, void (MinigameSORTITEMS::*onEnd)()) {
    Tweens::Move(element.button->object, to, {.seconds = GLIDE_SECONDS, .onEnd = [this, onEnd] { (this->*onEnd)(); }});
}

// The placed ones must come first.
void MinigameSORTITEMS::CheckButtons() {
    const auto firstLeft = std::ranges::find(_elements, false, &Element::placed);
    // With the first and third of three things placed, the second is the first one left and a
    // placed one follows it, so the order was wrong. With the first two placed, nothing placed
    // follows and play goes on.
    if (std::any_of(firstLeft, _elements.end(), [](const Element& one) { return one.placed; })) return ResetGame();
    if (firstLeft != _elements.end()) return LockInput(false);
    StartRoutine(FinishAfter(1));
}

void MinigameSORTITEMS::ResetGame() {
    if (resetSound) PlayMinigameSound(*resetSound);
    for (Element& element : _elements) {
        element.placed = false;
        // Things that have not moved glide as well. All glides last equally long, and the end of
        // each unlocks input.
        Glide(element, element.originPosition, &MinigameSORTITEMS::OnItemReset);
    }
}
