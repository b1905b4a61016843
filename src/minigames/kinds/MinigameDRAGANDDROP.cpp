#include "minigames/kinds/MinigameDRAGANDDROP.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/sound/SoundSource.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/MinigamePopup.h"
#include "presentation/camera/CameraManager.h"
#include "ui/UIManager.h"

template class Registered<MinigameDRAGANDDROP>;

void MinigameDRAGANDDROP::Describe(Class<MinigameDRAGANDDROP>& table) {
    table.Base<StoryMinigame>();
    table.Field<&MinigameDRAGANDDROP::elementButtons>();
    table.Field<&MinigameDRAGANDDROP::slots>();
    table.Field<&MinigameDRAGANDDROP::acceptanceAreaRadius>();
    table.Field<&MinigameDRAGANDDROP::failedAttemptDelay>();
    table.Field<&MinigameDRAGANDDROP::originalScale>();
    table.Field<&MinigameDRAGANDDROP::upScale>();
    table.Field<&MinigameDRAGANDDROP::padding>();
    table.Field<&MinigameDRAGANDDROP::zShift>();
    table.Field<&MinigameDRAGANDDROP::resetPositionMode>();
    table.Field<&MinigameDRAGANDDROP::victoryCondition>();
    table.Field<&MinigameDRAGANDDROP::dragType>();
    table.Field<&MinigameDRAGANDDROP::onFailedAttempt>();
    table.Field<&MinigameDRAGANDDROP::liftSound>();
    table.Field<&MinigameDRAGANDDROP::placeSound>();
    table.Operation("HideActiveElement", &MinigameDRAGANDDROP::HideActiveElement);
    table.Operation("ShowActiveElementWithDelay", &MinigameDRAGANDDROP::ShowActiveElementWithDelay);
}

void MinigameDRAGANDDROP::Prepare(const MinigameSetup& setup) {
    PutBack();
    if (!_area && (_area = object->Get<ClickCallback>())) {
        _area->AddAction(ActionButtonEventType::ButtonHold, this, &MinigameDRAGANDDROP::OnAreaHold);
        _area->AddAction(ActionButtonEventType::ButtonUp, this, &MinigameDRAGANDDROP::OnAreaUp);
    }
    std::vector<int> slotOf;
    for (Object* slot : slots) {
        slotOf.push_back(slot ? static_cast<int>(_slots.size()) : NO_SLOT);
        if (!slot) continue;
        _slots.push_back({slot, slot->FindDescendant("ElementPivot"), slot->FindDescendant("Highlight")});
        ShowSlotHighlight(std::ssize(_slots) - 1, false);
    }
    slotOf.resize(std::max(slotOf.size(), elementButtons.size()), NO_SLOT);
    for (size_t piece = 0; piece < elementButtons.size(); ++piece) {
        MinigameElementButton* const button = elementButtons[piece];
        if (button) _elements.push_back({button, button->object->Position(), slotOf[piece]});
    }
    StoryMinigame::Prepare(setup);
}

// A second start finds the pieces where the first has left them.
void MinigameDRAGANDDROP::PutBack() {
    for (const Element& element : std::exchange(_elements, {})) {
        Object& piece = *element.button->object;
        piece.SetPosition(element.originPosition);
        piece.SetScale({originalScale, originalScale});
        piece.SetActive(true);
    }
    _slots.clear();
    _isDragging = false;
}

void MinigameDRAGANDDROP::OnButtonDown(MinigameElementButton* button) {
    _previousPointer = button->clickCallback->eventPosition;
    if (_isDragging) return;
    const auto pressed = std::ranges::find_if(
        _elements, [&](const Element& element) { return element.button == button && !element.placed; });
    if (pressed == _elements.end()) return;
    _isDragging = true;
    ShiftElements(pressed - _elements.begin());
    button->object->SetScale({upScale, upScale});
    if (liftSound) PlayMinigameSound(*liftSound);
}

// To the top of the pile. What is placed keeps its depth.
void MinigameDRAGANDDROP::ShiftElements(size_t element) {
    std::rotate(_elements.begin() + element, _elements.begin() + element + 1, _elements.end());
    for (size_t place = 0; place < _elements.size(); ++place) {
        const Element& moved = _elements[place];
        if (moved.placed) continue;
        const Vec2 spot = moved.button->object->Position().XY();
        moved.button->object->SetPosition({spot, moved.originPosition.z + zShift * static_cast<float>(place)});
    }
}

// A quick pointer runs ahead of its piece, over others.
void MinigameDRAGANDDROP::OnButtonHold(MinigameElementButton* button) { Drag(button->clickCallback->eventPosition); }

void MinigameDRAGANDDROP::OnAreaHold() { Drag(_area->eventPosition); }

void MinigameDRAGANDDROP::Drag(Vec2 pointer) {
    if (!_isDragging) return;
    MoveActiveElement(pointer);
    CheckPlaceItem();
}

void MinigameDRAGANDDROP::MoveActiveElement(Vec2 pointer) {
    Object& piece = *Active().button->object;
    const Vec3 position = piece.Position();
    const Vec2 to = dragType == DragType::Pivot ? pointer : position.XY() + pointer - _previousPointer;
    piece.SetPosition({to, position.z});
    if (const Camera* const camera = minigamePopup ? M::UI()->GetMinigamePopupCamera(*minigamePopup) : nullptr)
        CameraManager::ClampToBoundaries(piece, *camera, padding);
    _previousPointer = pointer;
}

void MinigameDRAGANDDROP::CheckPlaceItem() {
    const int slot = GetMatchSlot(Active());
    const bool isOwn = slot != NO_SLOT && slot == Active().slot;
    for (int other = 0; other < std::ssize(_slots); ++other) ShowSlotHighlight(other, isOwn && other == slot);
    const float scale = isOwn ? originalScale : upScale;
    Active().button->object->SetScale({scale, scale});
}

int MinigameDRAGANDDROP::GetMatchSlot(const Element& element) const {
    const Vec2 spot = element.button->object->Position().XY();
    const auto isNear = [&](const Slot& slot) {
        return (slot.object->Position().XY() - spot).Length() <= acceptanceAreaRadius;
    };
    const auto match = std::ranges::find_if(_slots, isNear);
    return match == _slots.end() ? NO_SLOT : static_cast<int>(match - _slots.begin());
}

void MinigameDRAGANDDROP::ShowSlotHighlight(int slot, bool shown) const {
    if (Object* const highlight = _slots[slot].highlight) highlight->SetActive(shown);
}

void MinigameDRAGANDDROP::OnAreaUp() {
    if (!std::exchange(_isDragging, false)) return;
    Element& dropped = Active();
    Object& piece = *dropped.button->object;
    const int slot = GetMatchSlot(dropped);
    piece.SetScale({originalScale, originalScale});
    if (slot != NO_SLOT) ShowSlotHighlight(slot, false);
    if (slot != NO_SLOT && slot == dropped.slot) return Place(dropped);
    if (GoesBack(dropped)) piece.SetPosition({dropped.originPosition.XY(), piece.Position().z});
    if (slot != NO_SLOT) onFailedAttempt.Raise(&piece);
}

void MinigameDRAGANDDROP::Place(Element& element) {
    Slot& slot = _slots[element.slot];
    element.placed = slot.filled = true;
    const Vec3 place = slot.elementPivot ? slot.elementPivot->Position() : slot.object->Position() + Vec3{0, 0, -.01f};
    element.button->object->SetPosition(place);
    if (placeSound) PlayMinigameSound(*placeSound);
    CheckFinishGame();
}

bool MinigameDRAGANDDROP::GoesBack(const Element& element) const {
    switch (resetPositionMode) {
        case ResetPositionMode::None:
            return false;
        case ResetPositionMode::ElementsWithoutSlots:
            return element.slot == NO_SLOT;
        case ResetPositionMode::ElementsWithSlots:
            return element.slot != NO_SLOT;
        case ResetPositionMode::AllAlements:
            return true;
    }
    return false;
}

void MinigameDRAGANDDROP::CheckFinishGame() {
    const bool isWon = victoryCondition == VictoryCondition::FillAllSlots
                           ? std::ranges::all_of(_slots, &Slot::filled)
                           : std::ranges::all_of(_elements, &Element::placed);
    if (isWon) StartRoutine(OnMinigameFinishWithDelay());
}

void MinigameDRAGANDDROP::HideActiveElement(Object* piece) { piece->SetActive(false); }
void MinigameDRAGANDDROP::ShowActiveElementWithDelay(Object* piece) { StartRoutine(ShowAfterDelay(piece)); }

Routine MinigameDRAGANDDROP::ShowAfterDelay(Ref<Object> piece) {
    co_await Seconds(failedAttemptDelay);
    if (piece) piece->SetActive(true);
}
