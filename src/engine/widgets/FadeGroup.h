#pragma once

#include "engine/widgets/Widget.h"

// Fades, locks or lets the pointer through everything on its object and below it.
class FadeGroup : public Widget {
public:
    void Show();                  // alpha 1, interactable, taking pointers
    void Hide();                  // none of these
    void Deafen(double seconds);  // of real time, in which it takes no pointers

    void Enclose(Surroundings& surroundings) const override;

    float alpha = 1;
    bool interactable = true;
    bool takesPointers = true;  // what takes none answers no key either

    static void Describe(Class<FadeGroup>& table);

private:
    double _deafUntil = 0;  // real time
};
