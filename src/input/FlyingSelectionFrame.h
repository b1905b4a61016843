#pragma once

#include "engine/scene/Object.h"

class SelectableObject;

// The frame around what one player has in focus. It flies there at a steady speed, taking the size of its target on
// the way, and follows a target that moves; all in real time, and also while it is hidden.
class FlyingSelectionFrame : public Component {
public:
    void Color(::Color color);
    void ChangeFrameVisibility(bool visible);
    bool IsShown() const;

    void SetTarget(SelectableObject* target) { _currTarget = target; }

    float margin = 12;  // pixels of its canvas between the target and the frame

    static void Describe(Class<FlyingSelectionFrame>& table);

protected:
    void OnCreated() override { ChangeFrameVisibility(false); }
    void OnAfterFrame() override;

private:
    Ref<SelectableObject> _currTarget;
};
