#pragma once

#include "engine/scene/Component.h"

// Something small that the free cursor is brought out for. While the cursor is near its collider, the press is meant
// for it, whatever station lies there too.
class CursorReceiver : public Component {
public:
    bool IsActive() const;
    bool CheckIfInCursorRange() const;

protected:
    void OnFrame() override;
};
