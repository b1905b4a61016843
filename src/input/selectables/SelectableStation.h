#pragma once

#include <set>

#include "input/SelectableObject.h"

class SpriteRenderer;

// A station with up to four things to click, each by a face button of its own. While a player has it in focus, hints
// show which.
class SelectableStation : public SelectableObject {
public:
    struct Interaction {
        bool IsActive() const;

        Ref<Object> interactionObject;             // an entry without one does not count
        Ref<Object> controllerHintPlaceTransform;  // none: the right edge of that object
        ActionButtonType interactionButton = {};   // none: by its place in the list; a single one answers to all

        static void Describe(Class<Interaction>& table);
    };

    bool CheckIfActive() const override;
    void Select(int playerId) override;
    void OnDeselect(int playerId) override;
    Object* GetInteractionGameObject(ActionButtonType button) const override;

    // Whoever stands at the station takes the press in its place.
    void SetOverrideGameObject(Object* other);
    void ResetOverrideGameObject();

    std::vector<Interaction> interactions;
    Ref<Object> keyObject;                             // the station works only while this is active
    Ref<Object> overrideControllerHintPlaceTransform;  // none: at whoever stands there
    Ref<SpriteRenderer> spriteRenderer;                // loses its tint with the focus; may be none

    static void Describe(Class<SelectableStation>& table);

protected:
    void OnCreated() override;
    void OnAfterFrame() override;

private:
    bool AnyObjectActive() const;
    bool KeyObjectActive() const;
    bool AllConditionsAreMet() const;
    bool Answers(const Interaction& interaction, ActionButtonType button) const;
    void ShowHints(int playerId) const;

    Ref<Object> _override;
    bool _wasOverridden = false;   // it stays active until the focus has left it
    std::set<int> _hintedPlayers;  // who have it in focus
};
