#include "engine/widgets/Canvas.h"

#include <unordered_map>

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/TextureImage.h"

template class Registered<Canvas>;

namespace {

constexpr float BEFORE_THE_WORLD = -1000;
constexpr Rect EVERYWHERE{{-1e6f, -1e6f}, {1e6f, 1e6f}};

std::vector<Ref<Canvas>> canvases;  // in order of creation, the disabled ones too

enum class Role { Widget, Canvas, Other };

// Every frame asks this of every component of the interface, and a cast that fails is slow: so once for each class.
Role RoleOf(const Component& component) {
    static std::unordered_map<const std::type_info*, Role> known;
    const auto [entry, isNew] = known.try_emplace(&typeid(component), Role::Other);
    if (isNew && dynamic_cast<const Widget*>(&component)) entry->second = Role::Widget;
    if (isNew && dynamic_cast<const Canvas*>(&component)) entry->second = Role::Canvas;
    return entry->second;
}

// Of the cameras that draw its layer, one that has it in view goes first, and then the main one.
Camera* CameraSeeing(const Object& object) {
    std::vector<Camera*> cameras = Camera::All();
    std::erase_if(cameras, [&](const Camera* camera) { return !camera->layers.Has(object.layer); });
    const auto merit = [&, main = Camera::Main()](const Camera* camera) {
        const Rect view = camera->View();
        return std::pair(view.Contains(object.WorldBounds().ClosestPoint(view.Center())), camera == main);
    };
    return cameras.empty() ? nullptr : std::ranges::max(cameras, {}, merit);
}

const Camera* UpcomingCamera() {
    const Object* const tagged = Scenes::FindTagged(Camera::MAIN_TAG);
    return tagged ? tagged->Get<Camera>() : Scenes::Find<Camera>();
}

}  // namespace

void Canvas::Describe(Class<Canvas>& table) {
    table.Base<Drawable>();
    table.Field<&Canvas::space>();
    table.Field<&Canvas::camera>();
    table.Field<&Canvas::referenceSize>();
    table.Field<&Canvas::ownOrder>();
}

const Canvas& Canvas::Root() const {
    const Canvas* const outer = Outer();
    return outer ? outer->Root() : *this;
}

Camera* Canvas::GetCamera() const {
    const Canvas& root = Root();
    if (root.space == Space::Overlay) return nullptr;
    if (root.camera) return root.camera;
    return root.space == Space::Camera ? Camera::Main() : CameraSeeing(*root.object);
}

bool Canvas::IsShown() const {
    if (!IsActiveAndEnabled()) return false;
    const Canvas* const outer = Outer();
    return !outer || outer->IsShown();
}

float Canvas::ScaleFactor() const { return (ToScreen() * Root().object->WorldMatrix()).yAxis.Length(); }

Affine Canvas::ToScreen() const {
    const Camera* const eye = GetCamera();
    return eye ? TextureImage::ToScreen(*eye) : Affine{};
}

Vec2 Canvas::ScreenToLocal(const Object& rectangle, Vec2 screenPoint) {
    const Canvas* const canvas = Of(rectangle);
    return rectangle.WorldMatrix().Inverse() * (canvas ? canvas->ScreenToWorld(screenPoint) : screenPoint);
}

Rect Canvas::ScreenRect(const Object& rectangle) {
    const Canvas* const canvas = Of(rectangle);
    return ((canvas ? canvas->ToScreen() : Affine{}) * rectangle.WorldMatrix()).Bounds(rectangle.LocalRect());
}

void Canvas::UpdateAll() {
    std::erase(canvases, nullptr);
    for (Canvas* canvas : canvases)
        if (canvas->object->IsActiveInHierarchy()) canvas->Follow(canvas->GetCamera());
    for (const Canvas* layer : Layers()) {
        const auto members = layer->Members();
        for (const int axis : {0, 1})
            for (const Member& member : members) member.widget->Guard([&] { member.widget->Arrange(axis); });
        for (const Member& member : members)
            if (member.widget->IsActiveAndEnabled())
                member.widget->Guard([&] { member.widget->Refresh(member.surroundings); });
    }
}

std::vector<Canvas*> Canvas::Layers() {
    if (canvases.empty()) return {};
    const auto cameras = Camera::All();
    using Rank = std::tuple<ptrdiff_t, int, float>;
    std::vector<std::pair<Rank, Canvas*>> ranked;
    for (Canvas* canvas : canvases) {
        if (!canvas || !canvas->IsLayer()) continue;
        const auto eye = std::ranges::find(cameras, canvas->GetCamera());
        if (eye == cameras.end() && !canvas->IsOverlay()) continue;
        ranked.push_back({{eye - cameras.begin(), canvas->sortingOrder, -canvas->Depth()}, canvas});
    }
    std::ranges::stable_sort(ranked, {}, &std::pair<Rank, Canvas*>::first);
    std::vector<Canvas*> layers;
    for (const auto& entry : ranked) layers.push_back(entry.second);
    return layers;
}

std::vector<Canvas::Member> Canvas::Members() const {
    Surroundings above = object->Parent() ? Surroundings::Of(*object->Parent()) : Surroundings{};
    above.clip.reset();
    std::vector<Member> members;
    Gather(*object, above, members);
    return members;
}

Rect Canvas::Bounds() const { return EVERYWHERE; }

void Canvas::Draw(Painter& painter) {
    for (const auto& [widget, surroundings] : Members())
        if (surroundings.alpha > 0) widget->Render(painter, surroundings);
}

bool Canvas::IsDrawnBy(const Camera& other) const {
    if (!IsLayer()) return false;
    return IsInWorld() && !Root().camera ? other.layers.Has(Root().object->layer) : GetCamera() == &other;
}

float Canvas::Depth() const { return object->Position().z + (IsInWorld() ? 0 : BEFORE_THE_WORLD); }
bool Canvas::IsOverlay() const { return IsLayer() && !IsInWorld() && !GetCamera(); }

void Canvas::OnCreated() {
    Drawable::OnCreated();
    canvases.push_back(this);
    Canvas::OnEnabled();
}

// A camera further down in the same scene is not running yet, but is there to be found.
void Canvas::OnEnabled() {
    const Camera* const eye = GetCamera();
    Follow(!eye && space == Space::Camera && !Outer() ? UpcomingCamera() : eye);
}

Canvas* Canvas::Outer() const { return object->Parent() ? Of(*object->Parent()) : nullptr; }
bool Canvas::IsLayer() const { return IsShown() && (ownOrder || !Outer()); }

void Canvas::Follow(const Camera* eye) {
    if (space == Space::World || Outer()) return;
    const Vec2 pixels = eye ? eye->PixelSize() : Screen::Size();
    const Rect view = eye ? eye->View() : Rect{{}, pixels};
    const Vec2 outerScale = object->Parent() ? object->Parent()->WorldScale() : Vec2{1, 1};
    const float pixelsPerUnit = std::min(pixels.x / referenceSize.x, pixels.y / referenceSize.y);
    if (!(pixelsPerUnit > 0) || !std::isfinite(pixelsPerUnit) || outerScale.x * outerScale.y == 0) return;

    const Vec2 size = pixels / pixelsPerUnit;
    const float scale = view.Height() / size.y;
    object->SetSize(size);
    object->SetScale({scale / outerScale.x, scale / outerScale.y});
    const Vec3 world{view.At(object->Pivot()), 0};
    const Vec3 local = object->Parent() ? object->Parent()->ToLocal(world) : world;
    object->SetLocalPosition({local.XY(), object->LocalPosition().z});
}

void Canvas::Gather(const Object& from, Surroundings surroundings, std::vector<Member>& members) const {
    const size_t first = members.size();
    for (Component* component : from.Components()) {
        const Role role = RoleOf(*component);
        if (role == Role::Widget) {
            auto* const widget = static_cast<Widget*>(component);
            if (!widget->IsEnabled()) continue;
            widget->Enclose(surroundings);
            members.push_back({widget, {}});
        } else if (role == Role::Canvas && component != this) {
            const auto* const inner = static_cast<Canvas*>(component);
            if (!inner->IsEnabled() || inner->ownOrder) return members.resize(first);
        }
    }
    for (size_t i = first; i < members.size(); ++i) members[i].surroundings = surroundings;
    for (const Object* child : from.Children())
        if (child->IsActiveInHierarchy()) Gather(*child, surroundings, members);
}
