#include "engine/input/Input.h"

#include <array>
#include <deque>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/input/InputEvent.h"

namespace {

constexpr float PRESSED_FROM = 0.5f;

// A key, a control or an action, now and as the frame began.
struct Level {
    bool IsHeld() const { return std::abs(now) >= PRESSED_FROM; }
    bool WasHeld() const { return std::abs(before) >= PRESSED_FROM; }
    bool HasFlipped() const { return IsHeld() != WasHeld(); }
    ButtonState State() const { return {IsHeld() && !WasHeld(), IsHeld(), !IsHeld() && WasHeld()}; }

    float now = 0, before = 0;
};

struct Player {
    std::array<Level, PAD_PARTS> parts;
    std::array<Level, std::size(BINDINGS)> actions;  // each at the index of its first row
    std::optional<ButtonLabels> controller;          // while there is one
};

struct State {
    std::deque<InputEvent> queue;

    std::array<Level, KEY_COUNT> keys;
    std::array<bool, KEY_COUNT> usedForTyping{};  // until it is pressed anew, so that it outlasts the typing
    std::optional<Key> struck;
    std::optional<Rect> typingField;
    std::string typedText, composition;

    std::array<Level, 3> mouseButtons;
    Vec2 mousePosition, wheel;
    bool hasPointer = false;
    int touchCount = 0;

    std::array<Player, Input::PLAYER_COUNT> players;
    Company company = Company::Together;
    int inHand = 0;  // whose controller the first player has
} state;

auto& At(auto& list, auto index) { return list.at(static_cast<size_t>(index)); }

Player& PlayerAt(int player) { return state.players[CheckedPlayer(player)]; }

// The first player may have taken up another's controller, who has the first's meanwhile.
int Swapped(int player) { return player == 0 ? state.inHand : player == state.inHand ? 0 : player; }

void Age(auto& levels) {
    for (Level& level : levels) level.before = level.now;
}

// An event waits when it would undo, or blur the order of, what this frame already shows.
bool MustWait(const auto&) { return false; }
bool MustWait(const PartMoved& event) {
    const Level& part = At(PlayerAt(event.player).parts, event.part);
    return part.HasFlipped() && part.IsHeld() != Level{event.value}.IsHeld();
}
bool MustWait(const KeyChanged& event) {
    if (event.down && state.struck == event.key) return false;  // repeats faster than frames must not pile up
    return state.struck || !state.typedText.empty() || At(state.keys, event.key).HasFlipped();
}

void Apply(const KeyChanged& event) {
    Level& key = At(state.keys, event.key);
    if (event.down && !key.IsHeld())
        At(state.usedForTyping, event.key) = Input::IsTyping() && !std::ranges::count(KEYS_BESIDE_TYPING, event.key);
    if (event.down) state.struck = event.key;
    key.now = event.down;
}
void Apply(const TextTyped& event) {
    if (Input::IsTyping()) state.typedText += event.text;
    state.composition.clear();
}
void Apply(const TextComposed& event) {
    if (Input::IsTyping()) state.composition = event.text;
}
void Apply(const MouseMoved& event) {
    state.mousePosition = event.position;
    state.hasPointer = true;
}
void Apply(const MouseLeft&) { state.hasPointer = false; }
void Apply(const MouseButtonChanged& event) { At(state.mouseButtons, event.button).now = event.down; }
void Apply(const WheelTurned& event) { state.wheel += event.notches; }
void Apply(const TouchesChanged& event) { state.touchCount = event.count; }

void Apply(const PartMoved& event) {
    Level& part = At(PlayerAt(event.player).parts, event.part);
    part.now = event.value;
    if (state.company == Company::Alone && part.IsHeld()) state.inHand = event.player;
}

void Tell(Event<int>& event, int player) {
    try {
        event.Raise(player);
    } catch (...) {
        Log::Exception("at the coming or going of a controller");
    }
}

void Apply(const ControllerPlugged& event) {
    PlayerAt(event.player).controller = event.labels;
    Tell(Input::ControllerFound(), Swapped(event.player));
}
void Apply(const ControllerUnplugged& event) {
    Player& player = PlayerAt(event.player);
    player.controller.reset();
    for (Level& part : player.parts) part.now = 0;
    Tell(Input::ControllerLost(), Swapped(event.player));
}

void TakeEvents() {
    // A click ends the frame's share, so that it is seen where it happened.
    while (!state.queue.empty() && std::ranges::none_of(state.mouseButtons, &Level::HasFlipped)) {
        if (std::visit([](const auto& event) { return MustWait(event); }, state.queue.front())) return;
        const InputEvent next = std::move(state.queue.front());
        state.queue.pop_front();
        std::visit([](const auto& event) { Apply(event); }, next);
    }
}

int OwnerOfKeys(int half) {
    const bool lends =
        state.company == Company::Together && Input::HasController(half) && !Input::HasController(1 - half);
    return lends ? 1 - half : half;
}

float ValueOf(const ActionBinding& row, int player, float Level::*when) {
    float value = row.part ? At(state.players[Swapped(player)].parts, *row.part).*when : 0;
    for (int half = 0; half < KEYBOARD_PLAYERS; ++half) {
        const auto key = OwnerOfKeys(half) == player ? row.keys[half] : std::nullopt;
        if (key && !At(state.usedForTyping, *key)) value += At(state.keys, *key).*when;
    }
    return row.direction * value;
}

// What is held while it changes hands is no new press, and what was held with another controller is let go of.
void UpdateActions(int player) {
    auto& actions = state.players[player].actions;
    const auto last = std::exchange(actions, {});
    for (const ActionBinding& row : BINDINGS)
        for (const auto when : {&Level::now, &Level::before})
            if (const float value = ValueOf(row, player, when)) actions[FirstBinding(row.action)].*when += value;
    for (size_t i = 0; i < actions.size(); ++i)
        if (last[i].IsHeld()) actions[i].before = last[i].now;
}

}  // namespace

ButtonState Input::Keyboard(Key key) { return At(state.keys, key).State(); }
bool Input::Struck(Key key) { return state.struck == key; }
bool Input::IsShiftHeld() { return Keyboard(Key::LeftShift).held || Keyboard(Key::RightShift).held; }
bool Input::IsControlHeld() { return Keyboard(Key::LeftControl).held || Keyboard(Key::RightControl).held; }

void Input::StartTyping(Rect field) { state.typingField = field; }

void Input::StopTyping() {
    state.typingField.reset();
    state.composition.clear();
}

bool Input::IsTyping() { return state.typingField.has_value(); }
Rect Input::TypingField() { return state.typingField.value_or(Rect{}); }
const std::string& Input::TypedText() { return state.typedText; }
const std::string& Input::Composition() { return state.composition; }

ButtonState Input::Mouse(MouseButton button) { return At(state.mouseButtons, button).State(); }
Vec2 Input::MousePosition() { return state.mousePosition; }
bool Input::HasPointer() { return state.hasPointer; }
Vec2 Input::Wheel() { return state.wheel; }
int Input::TouchCount() { return state.touchCount; }

ButtonState Input::Action(int player, std::string_view name) {
    return PlayerAt(player).actions[FirstBinding(name)].State();
}

float Input::Axis(int player, std::string_view name) {
    return std::clamp(PlayerAt(player).actions[FirstBinding(name)].now, -1.f, 1.f);
}

ButtonState Input::Button(std::string_view name) {
    const auto* button = std::ranges::find(CLICK_BUTTONS, name);
    if (button == std::end(CLICK_BUTTONS)) throw std::invalid_argument(Concat("there is no button ", Quoted(name)));
    return Action(button - CLICK_BUTTONS, CLICK_ACTION);
}

bool Input::HasController(int player) { return LabelsOf(player).has_value(); }
std::optional<ButtonLabels> Input::LabelsOf(int player) { return OwnLabelsOf(Swapped(player)); }
std::optional<ButtonLabels> Input::OwnLabelsOf(int player) { return PlayerAt(player).controller; }

Event<int>& Input::ControllerFound() {
    static Event<int> event;
    return event;
}

Event<int>& Input::ControllerLost() {
    static Event<int> event;
    return event;
}

void Input::SetCompany(Company company) {
    state.company = company;
    if (company != Company::Alone) state.inHand = 0;
    if (company == Company::Together || state.players[state.inHand].controller) return;
    const auto plugged =
        std::ranges::find_if(state.players, [](const Player& one) { return one.controller.has_value(); });
    if (plugged != state.players.end()) state.inHand = static_cast<int>(plugged - state.players.begin());
}

void Input::Send(InputEvent event) { state.queue.push_back(std::move(event)); }
bool Input::HasEventsWaiting() { return !state.queue.empty(); }

void Input::BeginFrame() {
    Age(state.keys);
    Age(state.mouseButtons);
    for (Player& player : state.players) Age(player.parts);
    state.struck.reset();
    state.typedText.clear();
    state.wheel = {};

    TakeEvents();
    for (int player = 0; player < PLAYER_COUNT; ++player) UpdateActions(player);
}

void Input::Reset() {
    state = {};
    ControllerFound().Clear();
    ControllerLost().Clear();
}
