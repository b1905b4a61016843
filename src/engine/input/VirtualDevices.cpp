#include "engine/input/VirtualDevices.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/base/Strings.h"
#include "engine/graphics/Screen.h"
#include "engine/input/PadTables.h"
#include "engine/input/RealDevices.h"

namespace {

constexpr Uint16 MAKER = 0x1234;
constexpr const char* MODELS = "0x1234/0x0001,0x1234/0x0002,0x1234/0x0003,0x1234/0x0004";

int DeviceOf(SDL_JoystickID id) {
    int device = SDL_NumJoysticks() - 1;
    while (device >= 0 && SDL_JoystickGetDeviceInstanceID(device) != id) --device;
    return device;
}

void PushFinger(SDL_EventType type, Vec2 position) {
    const Vec2 screen = Screen::Size();
    SDL_Event event{};
    event.tfinger.type = type;
    event.tfinger.x = position.x / screen.x;
    event.tfinger.y = 1 - position.y / screen.y;
    SDL_PushEvent(&event);
}

}  // namespace

VirtualDevices::VirtualDevices() {
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_IGNORE_DEVICES_EXCEPT, MODELS);
    RealDevices::Open();
}

VirtualDevices::~VirtualDevices() { RealDevices::Close(); }

void VirtualDevices::Touch(Vec2 position) { PushFinger(SDL_FINGERDOWN, position); }
void VirtualDevices::Lift(Vec2 position) { PushFinger(SDL_FINGERUP, position); }

VirtualController::VirtualController(int model) {
    const SDL_VirtualJoystickDesc description{.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION,
                                              .type = SDL_JOYSTICK_TYPE_GAMECONTROLLER,
                                              .naxes = SDL_CONTROLLER_AXIS_MAX,
                                              .nbuttons = SDL_CONTROLLER_BUTTON_MAX,
                                              .vendor_id = MAKER,
                                              .product_id = static_cast<Uint16>(model)};
    const int device = SDL_JoystickAttachVirtualEx(&description);
    if (device < 0) throw std::runtime_error(Concat("no controller can be made up: ", SDL_GetError()));
    _id = SDL_JoystickGetDeviceInstanceID(device);
    _joystick = SDL_JoystickOpen(device);
    Move(Pad::RightTrigger, 0);
}

VirtualController::~VirtualController() {
    SDL_JoystickClose(_joystick);
    if (const int device = DeviceOf(_id); device >= 0) SDL_JoystickDetachVirtual(device);
}

void VirtualController::Move(Pad part, float value) {
    for (const auto& [button, named] : PAD_BUTTONS)
        if (named == part) SDL_JoystickSetVirtualButton(_joystick, button, value != 0 ? SDL_PRESSED : SDL_RELEASED);
    for (const auto& [axis, named] : PAD_AXES) {
        if (named != part) continue;
        const float raw = part == Pad::StickY ? -value : part == Pad::RightTrigger ? value * 2 - 1 : value;
        SDL_JoystickSetVirtualAxis(_joystick, axis, static_cast<Sint16>(raw * SDL_JOYSTICK_AXIS_MAX));
    }
}
