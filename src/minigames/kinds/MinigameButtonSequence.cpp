#include "minigames/kinds/MinigameButtonSequence.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/Text.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/ButtonSequenceObjectPlacer.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/SoundMarkers.h"

template class Registered<MinigameButtonSequence>;

void MinigameButtonSequence::Describe(Class<MinigameButtonSequence>& table) {
    table.Base<MinigameWithMisses>();
    table.Field<&MinigameButtonSequence::minigameMode>();
    table.Field<&MinigameButtonSequence::objectsToSpawnCount>();
    table.Field<&MinigameButtonSequence::playfield>();
    table.Field<&MinigameButtonSequence::buttonToSpawnTemplate>();
    table.Field<&MinigameButtonSequence::buttonSize>();
    table.Field<&MinigameButtonSequence::minDistanceFromBorder>();
    table.Field<&MinigameButtonSequence::validButtonToPressColor>();
    table.Field<&MinigameButtonSequence::nonValidButtonToPressColor>();
    table.Operation("ShowNextButton", &MinigameButtonSequence::ShowNextButton);
}

void MinigameButtonSequence::Prepare(const MinigameSetup& setup) {
    if (_buttons.empty()) SpawnObjects();
    MinigameWithMisses::Prepare(setup);
}

void MinigameButtonSequence::SpawnObjects() {
    for (int index = 0; index < objectsToSpawnCount; ++index) {
        Object* const button = buttonToSpawnTemplate->Copy(playfield);
        button->name = Concat(buttonToSpawnTemplate->name, index);
        const Ref<Text> number = button->FindBelow<Text>(Reach::Everything);
        if (number) number->SetText(IsInOrder() ? Concat(index + 1) : "");
        _buttons.push_back({button, button->FindBelow<MinigameElementButton>(Reach::Everything),
                            button->FindBelow<Collider>(Reach::Everything), number});
    }
}

void MinigameButtonSequence::OnStart() {
    buttonsPressedCount = 0;
    PlaceObjectsOnRandomSpots();
    _shownButtons = minigameMode == MinigameSettingsMode::ClickAndShowNextMode ? 1 : objectsToSpawnCount;
    for (int index = 0; index < std::ssize(_buttons); ++index) {
        _buttons[index].object->SetActive(index < _shownButtons);
        _buttons[index].area->SetEnabled(!IsInOrder());
    }
    OfferNext();
    MinigameWithMisses::OnStart();
}

// What lies lower is drawn in front.
void MinigameButtonSequence::PlaceObjectsOnRandomSpots() {
    const ButtonSequenceObjectPlacer placer(objectsToSpawnCount, playfield->Size() - minDistanceFromBorder);
    const std::vector<Vec2> spots = placer.GetPositionsToPlace(buttonSize);
    for (int index = 0; index < std::ssize(_buttons); ++index) {
        const auto higher = std::ranges::count_if(spots, [&](Vec2 other) { return other.y > spots[index].y; });
        _buttons[index].object->SetLocalPosition({spots[index], -1.f - higher});
    }
}

void MinigameButtonSequence::OnButtonUp(MinigameElementButton* button) {
    if (AllButtonsPressed()) return;
    const auto pressed = std::ranges::find(_buttons, button, [](const Piece& piece) { return piece.element.Get(); });
    if (!button || pressed == _buttons.end() || (IsInOrder() && pressed - _buttons.begin() != buttonsPressedCount))
        return Miss();

    ++buttonsPressedCount;
    pressed->area->SetEnabled(false);
    if (Animator* const animator = pressed->object->Get<Animator>()) animator->SetTrigger("hide");
    onClickEvent.Raise(object);
    M::AM()->PlaySound(MinigameSoundMarker::buttonSequenceClick, pressed->object);
    OfferNext();
    if (AllButtonsPressed()) StartRoutine(OnMinigameFinishWithDelay());
}

// In order, only the next can be pressed, and its number stands out.
void MinigameButtonSequence::OfferNext() {
    if (!IsInOrder()) return;
    for (int index = 0; index < std::ssize(_buttons); ++index) {
        const auto& [button, element, area, number] = _buttons[index];
        const bool isNext = index == buttonsPressedCount;
        area->SetEnabled(isNext);
        if (Animator* const animator = button->Get<Animator>()) animator->SetFlag("next", isNext);
        if (!number) continue;
        number->object->SetActive(index >= buttonsPressedCount);
        number->color = isNext ? validButtonToPressColor : nonValidButtonToPressColor;
    }
}

void MinigameButtonSequence::ShowNextButton() {
    if (minigameMode != MinigameSettingsMode::ClickAndShowNextMode || _shownButtons >= std::ssize(_buttons)) return;
    _buttons[_shownButtons++].object->SetActive(true);
}
