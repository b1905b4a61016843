#include "engine/input/ControllerSeats.h"

#include <array>
#include <string>

#include "engine/input/InputEvent.h"

namespace {

struct Seat {
    SDL_GameController* controller = nullptr;
    std::string owned;  // what tells the last controller from others
};

std::array<Seat, Input::PLAYER_COUNT> seats;

// Controllers without a serial number are known by their model alone.
std::string IdentityOf(SDL_GameController* controller) {
    char model[33] = {};
    SDL_JoystickGetGUIDString(SDL_JoystickGetGUID(SDL_GameControllerGetJoystick(controller)), model, sizeof model);
    const char* const serial = SDL_GameControllerGetSerial(controller);
    return std::string(model) + (serial ? serial : "");
}

Seat* SeatFor(const std::string& identity) {
    Seat* first = nullptr;
    for (Seat& seat : seats) {
        if (seat.controller) continue;
        if (seat.owned == identity) return &seat;
        if (!first) first = &seat;
    }
    return first;
}

ButtonLabels LabelsOf(SDL_GameController* controller) {
    switch (SDL_GameControllerGetType(controller)) {
        case SDL_CONTROLLER_TYPE_PS3:
        case SDL_CONTROLLER_TYPE_PS4:
        case SDL_CONTROLLER_TYPE_PS5:
            return ButtonLabels::Shapes;
        default:
            return ButtonLabels::Letters;
    }
}

void Take(SDL_GameController* controller) {
    const std::string identity = IdentityOf(controller);
    Seat* const seat = SeatFor(identity);
    if (!seat) return SDL_GameControllerClose(controller);
    *seat = {controller, identity};
    Input::Send(ControllerPlugged{static_cast<int>(seat - seats.data()), LabelsOf(controller)});
}

}  // namespace

void ControllerSeats::Fill() {
    for (int device = 0; device < SDL_NumJoysticks(); ++device) {
        if (!SDL_IsGameController(device) || PlayerOf(SDL_JoystickGetDeviceInstanceID(device))) continue;
        if (SDL_GameController* const controller = SDL_GameControllerOpen(device)) Take(controller);
    }
}

void ControllerSeats::Leave(SDL_JoystickID id) {
    const auto player = PlayerOf(id);
    if (!player) return;
    SDL_GameControllerClose(std::exchange(seats[*player].controller, nullptr));
    Input::Send(ControllerUnplugged{*player});
    Fill();  // a fifth one may have been waiting
}

std::optional<int> ControllerSeats::PlayerOf(SDL_JoystickID id) {
    const SDL_GameController* const controller = SDL_GameControllerFromInstanceID(id);
    const auto seat = std::ranges::find(seats, controller, &Seat::controller);
    return !controller || seat == seats.end() ? std::nullopt : std::optional<int>(seat - seats.begin());
}

void ControllerSeats::Clear() {
    for (Seat& seat : seats)
        if (seat.controller) SDL_GameControllerClose(seat.controller);
    seats = {};
}
