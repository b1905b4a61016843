#pragma once

#include "engine/scene/Component.h"

// An obstacle that gives way after some knocks. The animator beside it takes the triggers "crush" and "reset".
class CrushableObject : public Component {
public:
    void Init(int crushes);
    void Crush();
    bool IsGone() const { return _crushesLeft <= 0; }

private:
    int _crushesLeft = 0;
};
