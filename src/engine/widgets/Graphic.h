#pragma once

#include "engine/widgets/Widget.h"

// A widget that is seen: later siblings cover earlier ones, and children their parents.
class Graphic : public Widget {
public:
    // The size that it would like along an axis; the height is that at the present width.
    virtual float PreferredSize(int /*axis*/) { return 0; }

    void Render(Painter& painter, const Surroundings& surroundings) final;
    bool TakesPointerAt(Vec2 local) const override;

    Color color;
    bool takesPointers = true;
    Color tint;  // multiplies the colour; it belongs to the control that shows its state here

    static void Describe(Class<Graphic>& table);

protected:
    // In the object's own space, to which the painter is set. `shade` is colour, tint and the groups' alpha in one.
    virtual void Draw(Painter& painter, Color shade) = 0;
};
