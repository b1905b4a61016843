#pragma once

#include "engine/base/Ref.h"

class SelectableObject;

// One player: reads what that player does, and holds that player's focus.
class PlayerController : public Tracked {
public:
    explicit PlayerController(int playerId) : _playerId(playerId) {}

    void HandleInput();

    bool IsActive() const;  // activated, and the current view lets this player act
    void Activate() { _isActive = true; }
    void Deactivate();

    SelectableObject* CurSelectedObject() const { return _focus; }
    void SetSelectableObject(SelectableObject* target);  // refused unless the current view lists it
    void DeselectSelectedObject();

private:
    int _playerId;
    bool _isActive = false;
    Ref<SelectableObject> _focus;
};
