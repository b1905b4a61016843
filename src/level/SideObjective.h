#pragma once

#include "engine/scene/Component.h"

// A level's second goal, besides its score.
class SideObjective : public Component {
public:
    virtual void Complete(bool succeeded);
    bool IsComplete() const { return _complete; }

    bool success = false;

private:
    bool _complete = false;
};
