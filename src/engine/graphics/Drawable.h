#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Roster.h"

class Camera;
class Painter;

// Base of everything that cameras draw: by rising sorting order, then from far to near, then in order of creation.
class Drawable : public Component {
public:
    bool IsVisible() const;  // active, enabled, and with its bounds in the view of some camera that draws it

    virtual Rect Bounds() const = 0;  // in the world; outside them it is not asked to draw
    virtual void Draw(Painter& painter) = 0;
    virtual bool IsDrawnBy(const Camera& camera) const;  // by its object's layer
    virtual float Depth() const;                         // its object's z

    // An overlay is drawn by no camera but after them all, in a world whose units are the screen's pixels.
    virtual bool IsOverlay() const { return false; }

    int sortingOrder = 0;

    static void Describe(Class<Drawable>& table);
    static Roster<Drawable>& All();

protected:
    void OnCreated() override;  // an override calls this one
};
