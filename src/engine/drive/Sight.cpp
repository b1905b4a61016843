/*
 * Gathers what can be seen at this moment and answers questions about it by name, text or place.
 * The constructor fills one list in a fixed order: things in the world, then widgets, then the
 * ancestors of both. _indices finds an object's entry in that list, and Named and CoverOf read the
 * position there as depth. So the order of the three steps matters, and entries must not be moved
 * once added.
 */
#include "engine/drive/Sight.h"

#include <ranges>

#include "engine/base/Json.h"
#include "engine/base/Strings.h"
#include "engine/data/DataReader.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/pointer/Pointer.h"

namespace {

// Through the last camera that shows it on the screen or in a picture there; empty when none does.
Rect OnScreen(Rect inWorld, auto isShownBy) {
    // Later cameras overwrite earlier ones. Only the part inside the camera's view is kept, so an
    // object half out of view is tapped in the middle of the half that shows.
    Rect shown;
    for (const Camera* camera : Camera::All()) {
        // A camera that draws into a target counts only while some TextureImage shows it.
        if (camera->target && !TextureImage::Showing(*camera)) continue;
        if (!isShownBy(*camera) || !inWorld.Overlaps(camera->View())) continue;
        shown = TextureImage::ToScreen(*camera).Bounds(inWorld.Intersection(camera->View()));
    }
    return shown;
}

// Whether the widget is the picture in which the object is seen.
bool IsPictureOf(const Object& widget, const Object& object) {
    // Objects below a Canvas are left out, since they are widgets and not part of what the camera
    // shows in the picture.
    const auto* const image = widget.Get<TextureImage>();
    return image && image->camera && image->camera->layers.Has(object.layer) && !object.FindAbove<Canvas>();
}

// In brackets, or nothing where the object shows none.
std::string PictureOf(const Object& object) {
    const Sprite* sprite = nullptr;
    if (const auto* image = object.Get<Image>(); image && image->IsEnabled()) sprite = image->ShownSprite();
    // Where both are enabled, the sprite of the renderer replaces that of the image.
    if (const auto* renderer = object.Get<SpriteRenderer>(); renderer && renderer->IsEnabled())
        sprite = renderer->sprite.get();
    return sprite ? Concat("  [", sprite->name, "]") : "";
}

}  // namespace

Sight::Sight() {
    AddWorld();
    // Added after the world, which puts the widgets in front of it.
    for (VisibleObject& widget : VisibleObjects()) Add(std::move(widget));
    AddAncestors();
}

// Colliders come last: where an object has one, that is where it is tapped.
void Sight::AddWorld() {
    Drawable::All().ForEach([&](Drawable& drawable) {
        // What a canvas shows comes in through VisibleObjects, widget by widget.
        if (dynamic_cast<Canvas*>(&drawable)) return;
        const auto draws = [&](const Camera& camera) { return drawable.IsDrawnBy(camera); };
        Add({drawable.object, OnScreen(drawable.Bounds(), draws)});
    });
    for (const Collider* collider : Scenes::FindAll<Collider>()) {
        if (collider->object->FindAbove<Canvas>()) continue;  // seen, or not, with its widgets
        const auto sees = [&](const Camera& camera) { return camera.layers.Has(collider->object->layer); };
        Add({collider->object, OnScreen(collider->Bounds(), sees)});
    }
}

void Sight::AddAncestors() {
    // Entries below count are visible in their own right, those from count on are mere ancestors,
    // added by this loop.
    const size_t count = _objects.size();
    for (size_t i = 0; i < count; ++i) {
        // A copy, because Add may enlarge the vector and move its elements.
        const Rect area = _objects[i].onScreen;
        for (Object* above = _objects[i].object->Parent(); above; above = above->Parent()) {
            // The area is not empty, as Add let it in before, so the ancestor surely gets an
            // entry. Without one, the lookup below would create an index of 0.
            if (!_indices.contains(above)) Add({above, area});
            // An ancestor that is visible itself keeps its own area, and its own turn in the outer
            // loop takes care of what lies above it.
            if (_indices[above] < count) break;
            Rect& around = _objects[_indices[above]].onScreen;
            // Two children from x 0 to 10 and from 20 to 30 give their parent the span 0 to 30.
            around = around.Including(area.min).Including(area.max);
        }
    }
}

void Sight::Add(VisibleObject visible) {
    if (visible.onScreen.IsEmpty()) return;
    // An object added again keeps its place in the order and only its entry is replaced. This is
    // how a collider's area takes over from the drawing's.
    const auto [entry, isNew] = _indices.try_emplace(visible.object, _objects.size());
    (isNew ? _objects.emplace_back() : _objects[entry->second]) = std::move(visible);
}

std::vector<VisibleObject> Sight::Named(std::string_view name) const {
    std::vector<VisibleObject> matches;
    for (const VisibleObject& visible : std::views::reverse(_objects))
        if (visible.object->PathEndsWith(name)) matches.push_back(visible);
    return matches;
}

std::string Sight::SuggestionFor(std::string_view name) const {
    std::vector<std::string_view> names;
    for (const VisibleObject& visible : _objects) names.push_back(visible.object->name);
    return Suggestion(name, names);
}

// Only entries from VisibleObjects can have a text, as the other two steps leave it empty.
bool Sight::HasText(std::string_view part) const {
    return std::ranges::any_of(_objects, [&](const VisibleObject& visible) { return Contains(visible.text, part); });
}

Object* Sight::CoverOf(const VisibleObject& target) const {
    Object* const top = Pointer::WidgetAt(target.onScreen.Center());
    // A hit on something within the target reaches the target, and a hit on the picture that shows
    // it is the way to tap it.
    if (!top || top->IsWithin(target.object) || IsPictureOf(*top, *target.object)) return nullptr;
    const bool isWidget = target.object->FindAbove<Canvas>();
    // The pointer may pass through a widget to one behind it, which then is no cover. The target
    // must come from this Sight, or the lookup throws.
    const bool liesBehind = isWidget && _indices.contains(top) && _indices.at(top) < _indices.at(target.object);
    return liesBehind ? nullptr : top;
}

std::string Sight::Tree() const {
    std::string lines;
    for (const Scene* scene : Scenes::All())
        for (const Object* root : scene->Roots()) lines += Tree(*root);
    return lines;
}

std::string Sight::Tree(const Object& root, int depth) const {
    // Leaving out the whole branch loses nothing: had it a visible object, AddAncestors would have
    // entered this one too.
    if (!_indices.contains(&root)) return {};
    const auto& [object, area, text] = _objects[_indices.at(&root)];
    // Here y is turned to count from the top: on a screen 600 high, an upper edge at 590 is
    // written as 10.
    std::string lines =
        Concat(std::string(2 * depth, ' '), root.name, "  ", std::lround(area.min.x), " ",
               std::lround(Screen::Height() - area.max.y), " ", std::lround(area.Width()), "x",
               std::lround(area.Height()), text.empty() ? "" : "  " + Json::Quote(text), PictureOf(root), "\n");
    for (const Object* child : root.Children()) lines += Tree(*child, depth + 1);
    return lines;
}
