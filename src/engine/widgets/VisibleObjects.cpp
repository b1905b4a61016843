#include "engine/widgets/VisibleObjects.h"

#include <unordered_map>

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/TextureImage.h"

namespace {

class Census {
public:
    void TakeIn(const Canvas& layer);

    std::vector<VisibleObject> objects;

private:
    VisibleObject& Note(Object& object, Rect shown, Rect window);

    std::unordered_map<const Object*, size_t> _indices;
};

// The part of the screen in which the canvas can be seen.
Rect WindowOf(const Canvas& layer) {
    const Rect screen{{}, Screen::Size()};
    const Camera* const camera = layer.GetCamera();
    if (!camera || !camera->target) return screen;
    const TextureImage* const panel = TextureImage::Showing(*camera);
    const bool seen = panel && Surroundings::Of(*panel->object).alpha > 0;
    return seen ? screen.Intersection(Canvas::ScreenRect(*panel->object)) : Rect{};
}

// Where a widget shows something or takes the pointer, in its own space.
Rect ExtentOf(Widget& widget) {
    const Rect rect = widget.object->LocalRect();
    const auto* const graphic = dynamic_cast<Graphic*>(&widget);
    if (!graphic) return widget.TakesPointerAt(rect.Center()) ? rect : Rect{};
    if (graphic->color.a <= 0) return {};
    auto* const text = dynamic_cast<Text*>(&widget);
    if (!text) return rect;
    if (text->GetText().empty()) return {};
    return rect.IsEmpty() ? text->ShownLayout().Bounds(rect) : rect;
}

void Census::TakeIn(const Canvas& layer) {
    const Affine toScreen = layer.ToScreen();
    const Rect whole = WindowOf(layer);
    for (const auto& [widget, surroundings] : layer.Members()) {
        if (surroundings.alpha <= 0 || (surroundings.clip && surroundings.clip->IsEmpty())) continue;
        const Rect window = surroundings.clip ? whole.Intersection(toScreen.Bounds(*surroundings.clip)) : whole;
        const Rect extent = ExtentOf(*widget);
        const Rect shown = (toScreen * widget->object->WorldMatrix()).Bounds(extent).Intersection(window);
        if (extent.IsEmpty() || shown.IsEmpty()) continue;
        VisibleObject& entry = Note(*widget->object, shown, window);
        if (auto* text = dynamic_cast<Text*>(widget)) entry.text = text->ShownLayout().PlainText();
    }
}

// Ancestors come first. One without a rectangle of its own is as large as what it shows.
VisibleObject& Census::Note(Object& object, Rect shown, Rect window) {
    if (object.Parent()) Note(*object.Parent(), shown, window);
    const auto [index, isNew] = _indices.try_emplace(&object, objects.size());
    const bool hasRect = !object.LocalRect().IsEmpty() && Canvas::Of(object);
    if (isNew) {
        const Rect own = hasRect ? Canvas::ScreenRect(object).Intersection(window) : Rect{};
        objects.push_back({&object, own.IsEmpty() ? shown : own, {}});
    }
    VisibleObject& entry = objects[index->second];
    if (!hasRect) entry.onScreen = entry.onScreen.Including(shown.min).Including(shown.max);
    return entry;
}

}  // namespace

std::vector<VisibleObject> VisibleObjects() {
    Census census;
    for (const Canvas* layer : Canvas::Layers()) census.TakeIn(*layer);
    return std::move(census.objects);
}
