#pragma once

#include "engine/widgets/pointer/Pointer.h"

// Makes its object the pointer while it is active, in the world and on the interface: in place of mouse and touch, the
// confirm button of whoever moves it presses what it points at.
class ReticleCursorInputModule : public Component, public PointerSource {
public:
    PointerState ReadPointer() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _mayPress = false;  // not by the press that has brought it out
};
