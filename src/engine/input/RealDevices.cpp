#include "engine/input/RealDevices.h"

#include <SDL.h>

#include <set>
#include <utility>

#include "engine/base/Log.h"
#include "engine/graphics/Screen.h"
#include "engine/input/ControllerSeats.h"
#include "engine/input/InputEvent.h"
#include "engine/input/PadTables.h"

namespace {

constexpr float STICK_SLACK = 0.15f;  // a stick at rest is rarely at 0

// Letters and function keys run in order on both sides.
constexpr std::pair<SDL_Scancode, Key> KEYS[] = {
    {SDL_SCANCODE_ESCAPE, Key::Escape},
    {SDL_SCANCODE_RETURN, Key::Return},
    {SDL_SCANCODE_KP_ENTER, Key::KeypadEnter},
    {SDL_SCANCODE_SPACE, Key::Space},
    {SDL_SCANCODE_TAB, Key::Tab},
    {SDL_SCANCODE_BACKSPACE, Key::Backspace},
    {SDL_SCANCODE_DELETE, Key::Delete},
    {SDL_SCANCODE_INSERT, Key::Insert},
    {SDL_SCANCODE_LEFT, Key::Left},
    {SDL_SCANCODE_RIGHT, Key::Right},
    {SDL_SCANCODE_UP, Key::Up},
    {SDL_SCANCODE_DOWN, Key::Down},
    {SDL_SCANCODE_HOME, Key::Home},
    {SDL_SCANCODE_END, Key::End},
    {SDL_SCANCODE_PAGEUP, Key::PageUp},
    {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
    {SDL_SCANCODE_GRAVE, Key::BackQuote},
    {SDL_SCANCODE_COMMA, Key::Comma},
    {SDL_SCANCODE_PERIOD, Key::Period},
    {SDL_SCANCODE_SLASH, Key::Slash},
    {SDL_SCANCODE_LSHIFT, Key::LeftShift},
    {SDL_SCANCODE_RSHIFT, Key::RightShift},
    {SDL_SCANCODE_LCTRL, Key::LeftControl},
    {SDL_SCANCODE_RCTRL, Key::RightControl},
    {SDL_SCANCODE_LALT, Key::LeftAlt},
    {SDL_SCANCODE_RALT, Key::RightAlt},
};

constexpr std::pair<int, MouseButton> MOUSE_BUTTONS[] = {
    {SDL_BUTTON_LEFT, MouseButton::Left},
    {SDL_BUTTON_RIGHT, MouseButton::Right},
    {SDL_BUTTON_MIDDLE, MouseButton::Middle},
};

std::set<SDL_FingerID> fingers;
std::optional<SDL_FingerID> pointingFinger;
std::optional<Rect> typingField;

template <class Theirs, class Ours, size_t N>
std::optional<Ours> Translate(const std::pair<Theirs, Ours> (&table)[N], int theirs) {
    for (const auto& [name, ours] : table)
        if (name == theirs) return ours;
    return {};
}

Key After(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

std::optional<Key> KeyOf(const SDL_Keysym& key) {
    const int place = key.scancode;
    if (key.sym >= SDLK_a && key.sym <= SDLK_z) return After(Key::A, key.sym - SDLK_a);
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12) return After(Key::F1, key.sym - SDLK_F1);
    const bool isOtherScript = key.sym > 0x7f && place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z;
    return isOtherScript ? After(Key::A, place - SDL_SCANCODE_A) : Translate(KEYS, place);
}

void TakeKey(const SDL_KeyboardEvent& event) {
    if (const auto key = KeyOf(event.keysym)) Input::Send(KeyChanged{*key, event.state == SDL_PRESSED});
}

// To the middle of the window's point, so that its last row and column lie inside the screen.
void MoveMouse(int x, int y) { Input::Send(MouseMoved{Screen::FromWindow({x + .5f, y + .5f})}); }

void TakeMouseButton(const SDL_MouseButtonEvent& event) {
    const auto button = Translate(MOUSE_BUTTONS, event.button);
    if (!button) return;
    MoveMouse(event.x, event.y);
    Input::Send(MouseButtonChanged{*button, event.state == SDL_PRESSED});
}

// A finger is the pointer until it is lifted, and then the next to touch.
void PointWith(const SDL_TouchFingerEvent& event) {
    if (event.type == SDL_FINGERDOWN && !pointingFinger) pointingFinger = event.fingerId;
    if (pointingFinger != event.fingerId) return;

    Input::Send(MouseMoved{Screen::FromWindow(Vec2{event.x, event.y} * Screen::WindowSize())});
    if (event.type == SDL_FINGERMOTION) return;
    Input::Send(MouseButtonChanged{MouseButton::Left, event.type == SDL_FINGERDOWN});
    if (event.type == SDL_FINGERDOWN) return;
    Input::Send(MouseLeft{});
    pointingFinger.reset();
}

// It counts from before its press until after its release, so that what it clicks knows it for a finger.
void TakeFinger(const SDL_TouchFingerEvent& event) {
    const auto tellCount = [] { Input::Send(TouchesChanged{static_cast<int>(fingers.size())}); };
    if (event.type == SDL_FINGERDOWN && fingers.insert(event.fingerId).second) tellCount();
    PointWith(event);
    if (event.type == SDL_FINGERUP && fingers.erase(event.fingerId) > 0) tellCount();
}

void MovePart(SDL_JoystickID id, std::optional<Pad> part, float value) {
    if (const auto player = ControllerSeats::PlayerOf(id); player && part)
        Input::Send(PartMoved{*player, *part, value});
}

void TakeAxis(const SDL_ControllerAxisEvent& event) {
    const float value = static_cast<float>(event.value) / SDL_JOYSTICK_AXIS_MAX;
    const float upwards = event.axis == SDL_CONTROLLER_AXIS_LEFTY ? -value : value;
    MovePart(event.which, Translate(PAD_AXES, event.axis), std::abs(value) < STICK_SLACK ? 0 : upwards);
}

}  // namespace

void RealDevices::Open() {
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // `TakeFinger` makes its own
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "1");
    SDL_StopTextInput();  // it begins switched on, and an input method would swallow the game's keys
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0) Log::Warning("Controllers do not work: ", SDL_GetError());
}

void RealDevices::Close() {
    ControllerSeats::Clear();
    fingers.clear();
    pointingFinger.reset();
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void RealDevices::Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return TakeKey(event.key);
        case SDL_TEXTINPUT:
            return Input::Send(TextTyped{event.text.text});
        case SDL_TEXTEDITING:
            return Input::Send(TextComposed{event.edit.text});
        case SDL_MOUSEMOTION:
            return MoveMouse(event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return TakeMouseButton(event.button);
        case SDL_MOUSEWHEEL:
            return Input::Send(WheelTurned{{event.wheel.preciseX, event.wheel.preciseY}});
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return TakeFinger(event.tfinger);
        case SDL_CONTROLLERDEVICEADDED:
            return ControllerSeats::Fill();
        case SDL_CONTROLLERDEVICEREMOVED:
            return ControllerSeats::Leave(event.cdevice.which);
        case SDL_CONTROLLERAXISMOTION:
            return TakeAxis(event.caxis);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            return MovePart(event.cbutton.which, Translate(PAD_BUTTONS, event.cbutton.button),
                            event.cbutton.state == SDL_PRESSED);
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_LEAVE) Input::Send(MouseLeft{});
    }
}

void RealDevices::TakeAll() {
    for (SDL_Event event; SDL_PollEvent(&event);) Take(event);
}

void RealDevices::ApplyTyping() {
    const auto wanted = Input::IsTyping() ? std::optional(Input::TypingField()) : std::nullopt;
    if (wanted == typingField) return;
    const bool wasTyping = std::exchange(typingField, wanted).has_value();
    if (!wanted) return SDL_StopTextInput();

    const Vec2 corner = Screen::ToWindow({wanted->min.x, wanted->max.y});
    const Vec2 size = Screen::ToWindow({wanted->max.x, wanted->min.y}) - corner;
    SDL_Rect place{int(corner.x), int(corner.y), int(size.x), int(size.y)};
    SDL_SetTextInputRect(&place);
    if (!wasTyping) SDL_StartTextInput();
}
