#pragma once

#include "engine/widgets/Widget.h"

// Cuts the widgets on its object and below it to the upright rectangle around the object, for eye and pointer.
class Mask : public Widget {
public:
    void Enclose(Surroundings& surroundings) const override;

    Margins padding;

    static void Describe(Class<Mask>& table);
};
