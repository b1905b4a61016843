/*
 * Turns the pointer's position, button and wheel into calls on the handlers of the widget under
 * it. Each Dispatch reads the pointer, finds the target, updates hovering, and then starts,
 * continues or ends a gesture. What must last between dispatches sits in `state`. Handlers run in
 * the middle of this and may call SetEnabled or SetSource, which end the gesture, so the code
 * changes `state` before it calls them and checks the gesture again afterwards.
 */
#include "engine/widgets/pointer/Pointer.h"

#include <ranges>

#include "engine/base/Time.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/pointer/Selection.h"

namespace {

constexpr float DRAG_THRESHOLD = 16;  // reference pixels
constexpr double MULTI_CLICK_SECONDS = .5;

// From the press to the release.
struct Gesture {
    Ref<Object> origin;
    Ref<PressHandler> pressed;
    Ref<DragHandler> dragged;
    // Cleared when a drag begins or when the handlers have been asked about one, so they are asked
    // once per press.
    bool mayDrag = true;
};

// Outlives single dispatches. Components are held by Ref because they may be destroyed between two
// of them.
struct State {
    Ref<PointerSource> source;
    bool enabled = true;
    ButtonState button;
    PointerEvent event;
    std::vector<Ref<HoverHandler>> hovered;
    std::optional<Gesture> gesture;
    Ref<PressHandler> lastPressed;
    double lastPressTime = 0;
} state;

// What a component answers to a method of one of its interfaces; nothing when it is gone, or throws.
template <class T, class Method, class... Args>
auto Ask(Ref<T> asked, Method method, Args... args) {
    std::invoke_result_t<Method, T&, Args...> answer{};
    if (auto* component = asked.template As<Component>())
        component->Guard([&] { answer = std::invoke(method, *asked, args...); });
    return answer;
}

Widget* TopmostIn(const Canvas& layer, Vec2 screenPoint) {
    const Vec2 world = layer.ScreenToWorld(screenPoint);
    const auto members = layer.Members();
    // Goes from the last member to the first, so that of overlapping widgets the later one gets
    // the pointer.
    for (const auto& [widget, surroundings] : members | std::views::reverse) {
        if (!surroundings.takesPointers || (surroundings.clip && !surroundings.clip->Contains(world))) continue;
        const Affine& toWorld = widget->object->WorldMatrix();
        // A widget scaled to nothing has no inverse matrix to bring the point into its own space.
        if (toWorld.Determinant() == 0) continue;
        if (Ask(Ref<Widget>(widget), &Widget::TakesPointerAt, toWorld.Inverse() * world)) return widget;
    }
    return nullptr;
}

// Among the canvases that are drawn into a texture, or with none onto the screen.
Widget* Topmost(Vec2 screenPoint, const Sprite* texture) {
    const auto layers = Canvas::Layers();
    for (const Canvas* layer : layers | std::views::reverse) {
        const Camera* const camera = layer->GetCamera();
        // A canvas without a camera, or whose camera has no target, counts as drawn onto the
        // screen.
        if ((camera ? camera->target.get() : nullptr) != texture) continue;
        if (Widget* widget = TopmostIn(*layer, screenPoint)) return widget;
    }
    return nullptr;
}

// The enabled ones from an object upwards.
template <class Handler>
std::vector<Ref<Handler>> HandlersAbove(const Object* object) {
    std::vector<Ref<Handler>> handlers;
    // Starts at the object itself, so the front of the list is the nearest handler.
    for (; object; object = object->Parent())
        for (Component* component : object->Components())
            if (auto* handler = dynamic_cast<Handler*>(component); handler && component->IsActiveAndEnabled())
                handlers.push_back(handler);
    return handlers;
}

template <class Handler>
Ref<Handler> NearestHandler(const Object* object) {
    const auto handlers = HandlersAbove<Handler>(object);
    return handlers.empty() ? nullptr : handlers.front();
}

template <class Handler>
void Send(Ref<Handler> handler, void (Handler::*method)(const PointerEvent&)) {
    // Hands out a copy, because the handler may cause `state.event` to change while it still reads
    // its argument.
    const PointerEvent event = state.event;
    if (auto* component = handler.template As<Component>()) component->Guard([&] { (handler.Get()->*method)(event); });
}

PointerState ReadDevices() {
    return {Input::MousePosition(), Input::HasPointer(), Input::Mouse().held, Input::Wheel()};
}

void Hover(const Object* target) {
    const auto now = HandlersAbove<HoverHandler>(target);
    // The new list is stored before anyone is told, so a nested call compares against it.
    // Ancestors are in both lists when the pointer moves between two children of one parent, so
    // the parent hears neither exit nor enter.
    const auto before = std::exchange(state.hovered, now);
    for (const auto& handler : before)
        if (std::ranges::count(now, handler.Get(), &Ref<HoverHandler>::Get) == 0)
            Send(handler, &HoverHandler::OnPointerExit);
    for (const auto& handler : now)
        if (std::ranges::count(before, handler.Get(), &Ref<HoverHandler>::Get) == 0)
            Send(handler, &HoverHandler::OnPointerEnter);
}

float Threshold() { return DRAG_THRESHOLD * Screen::Density(); }

void CountClicks(const Ref<PressHandler>& pressed) {
    // Each press restarts the time limit: presses at 0, .4 and .8 seconds on one handler count 1,
    // 2 and 3. Another handler, a longer wait or a press too far off starts again at 1.
    const bool again = pressed && pressed.Get() == state.lastPressed.Get() &&
                       Time::RealNow() - state.lastPressTime < MULTI_CLICK_SECONDS &&
                       (state.event.position - state.event.pressPosition).Length() < Threshold();
    state.event.clickCount = again ? state.event.clickCount + 1 : 1;
    state.lastPressed = pressed;
    state.lastPressTime = Time::RealNow();
}

// A drag takes the press away from any other handler: a button in a list that scrolls is not clicked.
void BeginDrag(Ref<DragHandler> handler) {
    // A handler that is both pressed and dragged keeps its press. Any other is taken out of the
    // gesture before its OnPointerUp, so EndGesture has no one left to click.
    if (state.gesture->pressed.As<Component>() != handler.As<Component>())
        Send(std::exchange(state.gesture->pressed, nullptr), &PressHandler::OnPointerUp);
    if (!state.gesture) return;

    state.gesture->dragged = handler;
    state.gesture->mayDrag = false;
    Send(handler, &DragHandler::OnDragBegin);
    if (state.gesture) Send(handler, &DragHandler::OnDrag);
}

// Any handler may end the gesture, so it is looked at anew after each.
void Press() {
    const Ref<Object> target = state.event.target;
    const auto pressed = NearestHandler<PressHandler>(target);
    // Has to run before the next line, since it measures the distance from the previous press
    // position.
    CountClicks(pressed);
    state.event.pressPosition = state.event.position;
    state.gesture = Gesture{.origin = target};
    // A press on the selected control or on anything below it keeps the selection. Clearing comes
    // before OnPointerDown, so the pressed control can then select itself.
    if (const Control* selected = Selection::Current(); selected && !(target && target->IsWithin(selected->object)))
        Selection::Clear();
    const auto draggers = HandlersAbove<DragHandler>(target);
    for (const auto& handler : draggers) Send(handler, &DragHandler::OnDragPossible);
    if (!state.gesture) return;
    // Stored only now: had a handler ended the gesture above, `pressed` would have received an
    // OnPointerUp without an OnPointerDown.
    state.gesture->pressed = pressed;
    Send(pressed, &PressHandler::OnPointerDown);
    if (state.gesture && !draggers.empty() && Ask(draggers[0], &DragHandler::DragsAtOnce)) BeginDrag(draggers[0]);
}

void Hold() {
    // Points into `state.gesture`, so it must not be used once a handler has ended the gesture.
    Gesture& gesture = *state.gesture;
    if (const auto* dragged = gesture.dragged.As<Component>()) {
        if (dragged->IsActiveAndEnabled() && state.event.delta != Vec2{}) Send(gesture.dragged, &DragHandler::OnDrag);
        return;
    }
    const Vec2 way = state.event.position - state.event.pressPosition;
    if (!gesture.origin || !gesture.mayDrag || way.Length() < Threshold()) return;
    gesture.mayDrag = false;
    const auto handlers = HandlersAbove<DragHandler>(gesture.origin);
    // 1 if the pointer went further up or down than sideways. All handlers are asked about that
    // axis first, nearest first, and then about the other. So a mostly vertical pull on a
    // TextInput, which wants only axis 0, goes to an ancestor that wants axis 1.
    const int axis = std::abs(way.y) > std::abs(way.x);
    for (const int wanted : {axis, 1 - axis})
        for (const auto& handler : handlers)
            if (Ask(handler, &DragHandler::WantsDragAlong, wanted)) return BeginDrag(handler);
}

void EndGesture(const Object* releasedOver) {
    // Taken out of `state` first, so a handler that ends the gesture again finds none and no one
    // is told twice.
    const auto gesture = std::exchange(state.gesture, std::nullopt);
    if (!gesture) return;
    // Decided before OnPointerUp, which might hide or move what lies under the pointer. Releasing
    // over another child of the same press handler still clicks.
    const bool clicked = gesture->pressed.Get() == NearestHandler<PressHandler>(releasedOver).Get();
    Send(gesture->pressed, &PressHandler::OnPointerUp);
    if (clicked) Send(gesture->pressed, &PressHandler::OnClick);
    Send(gesture->dragged, &DragHandler::OnDragEnd);
}

// Breaks off without a click, since with nothing under the release no pressed handler can match.
void LetGo() {
    EndGesture(nullptr);
    Hover(nullptr);
    state.event.target = nullptr;
}

}  // namespace

Object* Pointer::WidgetAt(Vec2 screenPoint) {
    Widget* widget = Topmost(screenPoint, nullptr);
    // An image that shows a texture passes the point on to the canvases drawn into that texture,
    // one level deep. If nothing there takes it, the image itself is the answer.
    if (const auto* panel = dynamic_cast<TextureImage*>(widget); panel && panel->ShownTexture())
        if (Widget* inner = Topmost(screenPoint, panel->ShownTexture())) widget = inner;
    return widget ? widget->object : nullptr;
}

bool Pointer::IsOverInterface() { return state.event.target.GetLifetime() != Lifetime{}; }
Vec2 Pointer::Position() { return state.event.position; }
ButtonState Pointer::Button() { return state.button; }

void Pointer::SetSource(PointerSource* source) {
    if (source == state.source) return;
    state.source = source;
    // A gesture begun with one source must not go on with the positions of another.
    LetGo();
}

void Pointer::SetEnabled(bool enabled) {
    state.enabled = enabled;
    if (!enabled) LetGo();
}

void Pointer::Dispatch() {
    const PointerState now = state.source ? Ask(state.source, &PointerSource::ReadPointer) : ReadDevices();
    const bool wasHeld = state.button.held;
    state.button = {now.held && !wasHeld, now.held, !now.held && wasHeld};
    PointerEvent& event = state.event;
    event.delta = now.position - std::exchange(event.position, now.position);
    event.wheel = now.wheel;
    // Position and button are brought up to date even while disabled, so a button already held
    // when the pointer is enabled again is not taken for a new press.
    if (!state.enabled) return;

    // `wasHeld` covers the dispatch of the release: a pointer that no longer hovers still needs a
    // target there, or no click could come about.
    event.target = now.hovers || now.held || wasHeld ? WidgetAt(now.position) : nullptr;
    Hover(event.target);
    if (now.held && !wasHeld) {
        Press();
    } else if (state.gesture) {
        // Runs in the dispatch of the release too, so a drag receives its last movement before
        // OnDragEnd.
        Hold();
    }
    if (!now.held) EndGesture(event.target);
    if (!now.held && !now.hovers) Hover(nullptr);
    if (now.wheel != Vec2{}) Send(NearestHandler<WheelHandler>(event.target), &WheelHandler::OnWheel);
}

// Forgets everything without telling the handlers: no exit, release or end of a drag is sent.
void Pointer::Reset() { state = {}; }
