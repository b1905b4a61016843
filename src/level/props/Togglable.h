#pragma once

#include <string_view>

#include "engine/scene/Component.h"

// A prop that level scripts switch by its object's name. Its children are its states, of which it shows one.
class Togglable : public Component {
public:
    void Init() { Reset(); }
    virtual void Toggle(std::string_view newState);  // the child of that name; without one, the next in turn
    virtual void Reset();                            // the first child

    int state = 0;  // the index of the child that is shown

private:
    void ShowChild(int index);
};
