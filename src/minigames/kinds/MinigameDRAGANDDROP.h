#pragma once

#include "minigames/kinds/StoryMinigame.h"

class ClickCallback;

// Pieces are dragged to their slots, and snap into place there.
class MinigameDRAGANDDROP : public StoryMinigame {
public:
    enum class ResetPositionMode { None, ElementsWithoutSlots, ElementsWithSlots, AllAlements };
    enum class VictoryCondition { PlaceAllElements, FillAllSlots };  // pieces without a slot are decoys for the second
    enum class DragType { Pivot, Offset };

    void Prepare(const MinigameSetup& setup) override;
    void OnButtonDown(MinigameElementButton* button) override;
    void OnButtonHold(MinigameElementButton* button) override;
    void OnButtonUp(MinigameElementButton*) override { OnAreaUp(); }

    void HideActiveElement(Object* piece);
    void ShowActiveElementWithDelay(Object* piece);  // after `failedAttemptDelay`

    std::vector<Ref<MinigameElementButton>> elementButtons;
    std::vector<Ref<Object>> slots;  // of the pieces in the same order; "ElementPivot" and "Highlight" may lie below
    float acceptanceAreaRadius = .1f;
    float failedAttemptDelay = 1;
    float originalScale = 1, upScale = 1;                           // at rest, and while it is dragged
    float padding = .1f;                                            // to the edge of the picture
    float zShift = -.01f;                                           // from each piece to the one that lies on it
    ResetPositionMode resetPositionMode = ResetPositionMode::None;  // which go back when they are dropped elsewhere
    VictoryCondition victoryCondition = VictoryCondition::PlaceAllElements;
    DragType dragType = DragType::Pivot;     // the piece jumps under the pointer, or keeps its distance from it
    SceneEvent<Object*> onFailedAttempt;     // dropped on the slot of another
    Ref<SoundSource> liftSound, placeSound;  // may be none

    static void Describe(Class<MinigameDRAGANDDROP>& table);

private:
    struct Slot {
        Ref<Object> object, elementPivot, highlight;
        bool filled = false;
    };
    static constexpr int NO_SLOT = -1;
    struct Element {
        Ref<MinigameElementButton> button;
        Vec3 originPosition;
        int slot = NO_SLOT;
        bool placed = false;
    };

    void PutBack();
    void OnAreaHold();
    void OnAreaUp();
    void ShiftElements(size_t element);
    void Drag(Vec2 pointer);
    void MoveActiveElement(Vec2 pointer);
    void CheckPlaceItem();
    int GetMatchSlot(const Element& element) const;  // the first in reach, or `NO_SLOT`
    void ShowSlotHighlight(int slot, bool shown) const;
    void Place(Element& element);
    bool GoesBack(const Element& element) const;
    void CheckFinishGame();
    Routine ShowAfterDelay(Ref<Object> piece);

    Element& Active() { return _elements.back(); }  // what is dragged lies on top

    Ref<ClickCallback> _area;
    std::vector<Slot> _slots;
    std::vector<Element> _elements;  // the topmost last
    bool _isDragging = false;
    Vec2 _previousPointer;
};
