#pragma once

#include "engine/scene/Object.h"

class Toggle;

// Of the toggles that name it, one that goes on switches the others off.
class ToggleGroup : public Component {
public:
    Toggle* Chosen() const;  // the one that is on, or none
    void SwitchAllOff() { SwitchOffAllBut(nullptr); }

    bool allowNone = false;  // whether a click may switch off the one that is on

    static void Describe(Class<ToggleGroup>& table);

private:
    friend class Toggle;

    void SwitchOffAllBut(const Toggle* kept);

    std::vector<Ref<Toggle>> _members;
};
