#pragma once

#include <set>

#include "input/SelectableObject.h"

class Button;

// One focus for several buttons, each with a face button of its own. Hints lie over them for as long as a player has
// the group in focus.
class SelectableButtonGroup : public SelectableObject {
public:
    struct ButtonGroupElement {
        Ref<Button> interactionButton;
        ActionButtonType actionType{};
        Ref<Object> hintMatch;  // the hint takes its place and size

        static void Describe(Class<ButtonGroupElement>& table);
    };

    bool TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) override;
    void OnHover(int playerId) override;
    void OnDeselect(int playerId) override;

    std::vector<ButtonGroupElement> interactions;
    bool showHints = true;

    static void Describe(Class<SelectableButtonGroup>& table);

protected:
    void OnAfterFrame() override;

private:
    // Of several with one face button the first that works, else the first to be seen; may be none.
    const ButtonGroupElement* ElementFor(ActionButtonType button) const;
    void ShowHintsTo(int playerId) const;

    std::set<int> _hintedPlayers;
};
