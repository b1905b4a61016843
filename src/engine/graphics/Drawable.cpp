/*
 * Registers everything drawable in one roster and decides whether a drawable can be seen, by
 * testing its bounds against the screen or the cameras' views.
 */
#include "engine/graphics/Drawable.h"

#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"

void Drawable::Describe(Class<Drawable>& table) { table.Field<&Drawable::sortingOrder>(); }

Roster<Drawable>& Drawable::All() {
    static Roster<Drawable> roster;
    return roster;
}

void Drawable::OnCreated() { All().Join(this); }

bool Drawable::IsVisible() const {
    if (!IsActiveAndEnabled()) return false;
    const Rect bounds = Bounds();
    // Overlay bounds are in screen pixels, so comparing them with a camera's view would mean
    // nothing.
    if (IsOverlay()) return bounds.Overlaps({{}, Screen::Size()});
    return std::ranges::any_of(
        Camera::All(), [&](const Camera* camera) { return IsDrawnBy(*camera) && bounds.Overlaps(camera->View()); });
}

bool Drawable::IsDrawnBy(const Camera& camera) const { return camera.layers.Has(object->layer); }
float Drawable::Depth() const { return object->Position().z; }
