#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/input/Key.h"

// What a key, a button or an action does in this frame. It never goes down and up in the same frame: the second half
// of a very short press comes a frame later.
struct ButtonState {
    bool wentDown = false;
    bool held = false;  // also in the frame in which it went down
    bool wentUp = false;
};

enum class MouseButton { Left, Right, Middle };
enum class ButtonLabels { Letters, Shapes };  // A B X Y, or cross, circle, square and triangle

// Who holds which controller.
enum class Company {
    Together,  // each their own; somebody without one also has the keys of somebody with one
    Led,       // the first player acts for all, and while their own is gone, with any
    Alone,     // the first player the one that was pressed last
};

// The devices as they stand in this frame. Tests and the driver move them through `ScriptedDevice`.
namespace Input {

constexpr int PLAYER_COUNT = 4;

// At most one key goes down or repeats in a frame, and what was typed in that frame comes after it.
ButtonState Keyboard(Key key);
bool Struck(Key key);  // went down, or repeats because it is held
bool IsShiftHeld();
bool IsControlHeld();

// Between these two, text arrives, and keys that edit it drive no action. `field` is where the input method shows its
// candidates, in screen pixels; call it again when that moves.
void StartTyping(Rect field);
void StopTyping();
bool IsTyping();
const std::string& TypedText();    // UTF-8, of this frame
const std::string& Composition();  // what the input method has not committed yet

// The first finger on a touch screen is the left button.
ButtonState Mouse(MouseButton button = MouseButton::Left);
Vec2 MousePosition();  // in pixels of the screen, from its lower left corner
bool HasPointer();     // not before the mouse first moves, when it has left the window, or after a finger was lifted
Vec2 Wheel();          // notches in this frame; y is positive away from the player
int TouchCount();

// By the names in Bindings.h, for players 0 to 3: Action(0, "Escape"). An unknown name or player throws.
ButtonState Action(int player, std::string_view name);
float Axis(int player, std::string_view name);  // from -1 to 1, right and up positive
ButtonState Button(std::string_view name);      // one that names its player itself: "P2Click"

// A controller that was lost goes back to its player, and a new one to the first player without one.
bool HasController(int player);
std::optional<ButtonLabels> LabelsOf(int player);     // of the controller in that player's hands; none without one
std::optional<ButtonLabels> OwnLabelsOf(int player);  // of the one that they have while all play together
Event<int>& ControllerFound();                        // with the player
Event<int>& ControllerLost();

void SetCompany(Company company);

// For the frame loop.
void BeginFrame();
void Reset();

}  // namespace Input
