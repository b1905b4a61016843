/*
 * Keeps the list of cameras, settles their drawing order and converts between world units and
 * pixels. Both conversions build on View, which follows from the object's position, the half
 * height and the shape of the target.
 */
#include "engine/graphics/Camera.h"

#include "engine/data/Class.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/scene/Roster.h"

template class Registered<Camera>;

namespace {

// Keeps the view from having no height, by which WorldToScreen divides.
constexpr float SMALLEST_HALF_HEIGHT = 1e-3f;

Roster<Camera> cameras;

}  // namespace

void Camera::Describe(Class<Camera>& table) {
    table.Field<&Camera::halfHeight>();
    table.Field<&Camera::layers>();
    table.Field<&Camera::order>();
    table.Field<&Camera::clears>();
    table.Field<&Camera::background>();
    table.Field<&Camera::target>();
}

void Camera::OnCreated() { cameras.Join(this); }

Camera* Camera::Main() {
    const std::vector<Camera*> all = All();
    auto main = std::ranges::find_if(all, [](const Camera* camera) { return camera->object->tag == MAIN_TAG; });
    if (main == all.end()) main = std::ranges::find_if(all, [](const Camera* camera) { return !camera->target; });
    return main == all.end() ? nullptr : *main;
}

std::vector<Camera*> Camera::All() {
    std::vector<Camera*> all;
    cameras.ForEach([&](Camera& camera) { all.push_back(&camera); });
    // False sorts before true, so cameras with a texture come first and the screen's can show
    // their results. Equal ones keep the roster's order.
    std::ranges::stable_sort(all, {}, [](const Camera* camera) { return std::pair(!camera->target, camera->order); });
    return all;
}

Vec2 Camera::PixelSize() const { return target ? target->Size() : Screen::Size(); }
float Camera::Aspect() const { return PixelSize().x / PixelSize().y; }

// A half height of 5.76 on 1920 x 1080 pixels gives a view of 20.48 x 11.52 units, or 93.75 pixels
// to the unit.
Rect Camera::View() const {
    const float height = 2 * std::max(halfHeight, SMALLEST_HALF_HEIGHT);
    return Rect::Around(object->WorldMatrix().origin, {height * Aspect(), height});
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
    const Rect view = View();
    return (world - view.min) * (PixelSize().y / view.Height());
}

Vec2 Camera::ScreenToWorld(Vec2 pixel) const {
    const Rect view = View();
    return view.min + pixel * (view.Height() / PixelSize().y);
}
