#pragma once

#include "minigames/kinds/MinigameWithMisses.h"

class Collider;
class Text;

enum class MinigameSettingsMode {
    ClickAndShowNextMode,  // each appears when `ShowNextButton` is called; bind `onClickEvent` to it
    requireClickOrder,     // by the numbers on them
    noClickOrder,
};

// Buttons lie scattered over a field, and all of them are to be pressed.
class MinigameButtonSequence : public MinigameWithMisses {
public:
    void Prepare(const MinigameSetup& setup) override;
    void OnStart() override;
    void OnButtonUp(MinigameElementButton* button) override;

    MinigameSettingsMode minigameMode = MinigameSettingsMode::requireClickOrder;
    int objectsToSpawnCount = 5;
    Ref<Object> playfield;
    Ref<Object> buttonToSpawnTemplate;  // its animator takes "hide" and "next"; a text below shows the number
    Vec2 buttonSize;                    // buttons of this size never overlap
    Vec2 minDistanceFromBorder;
    Color validButtonToPressColor, nonValidButtonToPressColor;  // of the number that is next, and of the others

    int buttonsPressedCount = 0;

    static void Describe(Class<MinigameButtonSequence>& table);

private:
    struct Piece {
        Ref<Object> object;
        Ref<MinigameElementButton> element;
        Ref<Collider> area;
        Ref<Text> number;
    };

    void SpawnObjects();
    void PlaceObjectsOnRandomSpots();
    void ShowNextButton();
    void OfferNext();
    bool IsInOrder() const { return minigameMode == MinigameSettingsMode::requireClickOrder; }
    bool AllButtonsPressed() const { return buttonsPressedCount == std::ssize(_buttons); }

    std::vector<Piece> _buttons;  // made at the first start
    int _shownButtons = 0;
};
