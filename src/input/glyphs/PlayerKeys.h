#pragma once

#include "engine/scene/Component.h"

// Shows what one of two players will press, whoever leads now, also to who still holds the mouse.
// The children "Left", "Up", "Right", "Down" and "Confirm" take the pictures.
class PlayerKeys : public Component {
public:
    int player = 0;

    static void Describe(Class<PlayerKeys>& table);

protected:
    void OnEnabled() override { Refresh(); }
    void OnFirstFrame() override;

private:
    void Refresh();
};
