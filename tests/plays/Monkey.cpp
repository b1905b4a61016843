/*
 * Makes up a random player's input as lines of script, which the caller drives. NextAct serves the
 * whole game and NextActInLevel the work in a level; both draw an act from a table, now and then
 * follow a hint, and as a rule end with a pause. Acts aimed at a control go through Targets, which
 * lists what the pointer can reach, and Appeal, which favours the controls of the present whim and
 * then the untouched. The whim and the taps are remembered from act to act, so one monkey drifts
 * through the game over hundreds of calls.
 */
#include "plays/Monkey.h"

#include <iomanip>
#include <sstream>

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/VisibleObjects.h"
#include "engine/widgets/controls/Control.h"
#include "engine/widgets/pointer/Pointer.h"
#include "plays/player/Finger.h"
#include "plays/player/Glance.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/widgets/Text.h"

const Monkey::Act Monkey::ACTS[] = {
    {46, &Monkey::Tap},          {10, &Monkey::DoubleTap}, {6, &Monkey::TapTwo},      {8, &Monkey::TapAnywhere},
    {3, &Monkey::Drag},          {1, &Monkey::Scroll},     {7, &Monkey::PressEscape}, {7, &Monkey::PressReturn},
    {3, &Monkey::PressOtherKey}, {3, &Monkey::TypeName},   {5, &Monkey::ChangeFocus}, {.5f, &Monkey::Resize},
};
const Monkey::Act Monkey::PAD_ACTS[] = {{60, &Monkey::PushStick}, {40, &Monkey::PressPad}, {1, &Monkey::ReplugPad}};

namespace {

// By even chances nobody fills four slots, or empties them. So the monkey has one whim after the other, and is drawn
// to the controls whose paths end so.
struct Whim {
    std::vector<std::string_view> controls;
    int mostActs;
    bool (*isMet)() = [] { return false; };
};
const Whim WHIMS[] = {
    {{"Profile", "New", "Accept", "ToMainMenu", "MapMenu/Back", "Scene/Skip", "Yes"},
     800,
     [] { return C::IF_ENABLE_FREE_TO_PLAY || !M::PP()->AvailableSlots(); }},
    {{"Play", "Marker1/Visit", "Buttons/1_1", "Pause", "Options"}, 150},
    {{"Settings", "Credits", "Map", "Yes", "MapMenu/Back", "Scene/Skip"},
     300,
     [] { return M::MM()->GetContentType() == ContentType::CutsceneCredits; }},
    {{"Gallery", "Journal", "Paper/Story", "PlaceChapters", "Marker1/Visit", "Play", "Map", "Yes", "Scene/Skip"}, 200},
    {{"Language", "Settings", "Help", "Map", "Yes", "MapMenu/Back"}, 150},
    {{"Profile", "Delete", "Yes", "ToMainMenu", "MapMenu/Back", "Scene/Skip"},
     400,
     [] { return C::IF_ENABLE_FREE_TO_PLAY || M::PP()->IsNameless(); }},
    {{}, 200},
    {{"PlaceChapters", "Marker1/Visit", "Play", "Scene/Skip"}, 100},
};
// Against 1 for a known control and 4 for a new one: beside ten known controls, one of the whim's
// is chosen 30 times in 40.
constexpr float PULL_OF_A_WHIM = 30;

constexpr std::string_view NAMES[] = {
    "Ann",
    "Ann",
    "Bo Jangles",
    "Zoë",
    "みなと",
    "level",
    "ui_yes",
    "[name]",
    "O'Neil",
    "",
    "",
    "x",
    "   ",
    "　　　",
    "#blank_slot_name",
    "a\"b\\c\"",
    "<color=red>Al",
    "%s%n{}",
    "../../x",
    "🐙🐙🐙",
    "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW",
};
constexpr std::string_view KEYS[] = {"Backspace", "Delete", "Space",         "Tab",           "KeypadEnter",
                                     "Home",      "End",    "LeftControl+A", "LeftControl+X", "LeftControl+V"};
constexpr std::string_view PUSHES[] = {"StickX", "-StickX", "StickY", "-StickY", "Left", "Right", "Up", "Down"};
constexpr std::string_view PAD_BUTTONS[] = {"A", "A", "A", "A", "B", "X", "Y", "Start", "LeftBumper", "RightBumper"};
constexpr std::string_view SIZES[] = {"1280 720", "1024 768", "2560 1080", "640 360"};

struct Pause {
    float weight;
    int leastFrames, mostFrames;
};
// The weights add up to 100: 35 pauses in 100 are no pause at all, and 4 last from 25 to 90
// frames.
constexpr Pause PAUSES[] = {{35, 0, 0}, {30, 1, 6}, {31, 7, 24}, {4, 25, 90}};

// Places count y from the bottom, the script from the top: at a height of 720, (100, 20) becomes
// "100 700".
std::string Pixel(Vec2 place) {
    return Concat(static_cast<int>(place.x), ' ', static_cast<int>(Screen::Height() - place.y));
}

// The same popup asks other questions too, so the main menu and the title tell this one apart.
bool IsAskedAboutQuitting() {
    const ConfirmationPopup& question = *M::UI()->confirmationPopup;
    return question.IsListed() && M::MM()->GetContentType() == ContentType::MainMenu &&
           question.titleText->GetText() == M::LANG()->Item("escape_main_title");
}

}  // namespace

auto& Monkey::OneOf(auto& list, auto weightOf) {
    constexpr int STEPS = 1'000'000;
    float total = 0;
    for (auto& entry : list) total += weightOf(entry);
    // The lot falls between 0 and the total, and the entry that takes it below zero wins: with
    // weights 4 and 1, a lot of 3.9 picks the first and 4.2 the second.
    float lot = total * Below(STEPS) / STEPS;
    for (auto& entry : list)
        if ((lot -= weightOf(entry)) < 0) return entry;
    // Reached when rounding leaves the lot at zero or above. The list must hold an entry.
    return list[0];
}

Monkey::Lines Monkey::NextAct() {
    // The old whim is tested before the act, so the call that ends it already acts on the next
    // one; after the last the first comes round again.
    if (++_actsOfWhim > WHIMS[_whim].mostActs || WHIMS[_whim].isMet()) {
        _whim = (_whim + 1) % std::size(WHIMS);
        _actsOfWhim = 0;
    }
    if (const auto hint = Glance::AskedFor(); hint && Below(4) == 0) {
        const Vec2 place = Finger::PlaceOf(*hint);
        if (Rect{{}, Screen::Size()}.Contains(place)) return {"tap " + Pixel(place), Wait()};  // not while it slides in
    }
    const bool types = Input::IsTyping() && Below(3) == 0;
    const auto make =
        HoldsPads() ? OneOf(PAD_ACTS, std::mem_fn(&Act::weight)).make : OneOf(ACTS, std::mem_fn(&Act::weight)).make;
    Lines lines = types ? TypeName() : (this->*make)();
    lines.push_back(Wait());
    return lines;
}

Monkey::Lines Monkey::NextActInLevel() {
    if (Below(40) == 0) return Resize();
    if (Below(12) == 0 || !M::UI()->openPopups.empty()) return NextAct();
    if (Glance::AskedFor()) return NextAct();
    // Without pads, seven taps in eight go to an object with a collider and one to a random pixel.
    Lines lines = HoldsPads() ? (this->*OneOf(PAD_ACTS).make)() : Below(8) ? TapThePlace() : TapAnywhere();
    lines.push_back(Below(4) ? Wait() : "wait 1.5");
    return lines;
}

Monkey::Lines Monkey::TapThePlace() {
    std::vector<Vec2> places;
    for (const VisibleObject& visible : VisibleObjects())
        if (visible.object->Get<Collider>()) places.push_back(visible.onScreen.Center());
    return places.empty() ? TapAnywhere() : Lines{"tap " + Pixel(OneOf(places))};
}

Monkey::Lines Monkey::Tap() { return {"tap " + SomeControl()}; }

Monkey::Lines Monkey::DoubleTap() {
    // Chosen once, so both taps land on the same pixel even if the control moves in between.
    const std::string tap = "tap " + SomeControl();
    return {tap, Concat("wait ", Below(10) * Frame::FIXED_STEP), tap};
}

// The second is where a control was before the first.
Monkey::Lines Monkey::TapTwo() { return {"tap " + SomeControl(), "tap " + SomeControl()}; }

Monkey::Lines Monkey::TapAnywhere() { return {"tap " + Anywhere()}; }

Monkey::Lines Monkey::Drag() {
    const std::string from = SomeControl();
    return {Concat("drag ", from, ' ', Anywhere(), " 0.1")};
}

Monkey::Lines Monkey::Scroll() { return {"move " + SomeControl(), Concat("wheel ", Below(21) - 10)}; }

Monkey::Lines Monkey::PressEscape() { return {"key Escape"}; }
Monkey::Lines Monkey::PressReturn() { return ShiesFromQuitting() ? PressEscape() : Lines{"key Return"}; }
Monkey::Lines Monkey::PressOtherKey() {
    return ShiesFromQuitting() ? PressEscape() : Lines{Concat("key ", OneOf(KEYS))};
}

Monkey::Lines Monkey::TypeName() {
    std::ostringstream name;
    // std::quoted escapes quotes and backslashes, so that a name with spaces or quotes stays one
    // argument of the line.
    name << std::quoted(Below(2) ? Concat("Sailor ", Below(100)) : std::string(OneOf(NAMES)));
    return {"key LeftControl+A", "key Backspace", "type " + name.str()};
}

Monkey::Lines Monkey::ChangeFocus() {
    if (!App::HasFocus()) return {"focus on"};
    // One time in four the focus stays away, and later acts go on without it until this act comes
    // up again.
    return Below(4) ? Lines{"focus off", Wait(), "focus on"} : Lines{"focus off"};
}

Monkey::Lines Monkey::Resize() { return {Concat("size ", OneOf(SIZES))}; }

// Half of the time, where there are any.
bool Monkey::HoldsPads() { return Input::HasController(0) && Below(2); }

// The second controller is the one that is less in use.
Monkey::Lines Monkey::PushStick() {
    return {Concat("pad ", Below(5) ? 1 : 2, ' ', OneOf(PUSHES), ' ', (1 + Below(20)) * Frame::FIXED_STEP)};
}

Monkey::Lines Monkey::PressPad() {
    // While the game asks about quitting, B mostly stands in for the button drawn, since A could
    // say yes.
    const std::string_view button = ShiesFromQuitting() ? "B" : OneOf(PAD_BUTTONS);
    return {Concat("pad ", Below(5) ? 1 : 2, ' ', button, ' ', Below(4) ? 0 : .5f)};
}

Monkey::Lines Monkey::ReplugPad() {
    const int number = 1 + Below(2);
    return {Concat("unplug ", number), Wait(), Concat("plug ", number)};
}

std::string Monkey::Wait() {
    const Pause& pause = OneOf(PAUSES, std::mem_fn(&Pause::weight));
    // Both ends are included: for 7 and 24, Below(18) adds 0 to 17.
    return Concat("wait ", (pause.leastFrames + Below(pause.mostFrames - pause.leastFrames + 1)) * Frame::FIXED_STEP);
}

std::string Monkey::SomeControl() {
    std::vector<Target> targets = Targets();
    if (ShiesFromQuitting()) std::erase_if(targets, [](const Target& target) { return target.path.ends_with("/Yes"); });
    if (targets.empty()) return Anywhere();
    const Target& chosen = OneOf(targets, [this](const Target& target) { return Appeal(target); });
    // Counted by path, so Appeal knows the control again when it turns up on a later visit.
    ++_taps[chosen.path];
    return Pixel(chosen.place);
}

std::string Monkey::Anywhere() {
    // Drawn in a line of its own, as C++ leaves open in which order the arguments of one call are
    // evaluated.
    const int x = Below(Screen::Width());
    return Concat(x, ' ', Below(Screen::Height()));
}

// What is new draws it more than what it knows.
float Monkey::Appeal(const Target& target) const {
    const auto& whim = WHIMS[_whim].controls;
    // The slash makes it a whole name: "Map" fits a path that ends in /Map but not one in
    // /WorldMap. A whim's control keeps its pull however often it was tapped.
    if (std::ranges::any_of(whim, [&](std::string_view end) { return target.path.ends_with(Concat('/', end)); }))
        return PULL_OF_A_WHIM;
    return _taps.contains(target.path) ? 1 : 4;
}

// Mostly; or half of its time would go into starting the game.
bool Monkey::ShiesFromQuitting() { return IsAskedAboutQuitting() && Below(20) > 0; }

// Disabled controls too, which must do nothing.
std::vector<Monkey::Target> Monkey::Targets() {
    std::vector<Target> targets;
    for (const VisibleObject& visible : VisibleObjects()) {
        if (!visible.object->Get<Control>()) continue;
        // A control that something else covers at its centre is left out; a hit on one of its
        // children counts as its own.
        const Object* const hit = Pointer::WidgetAt(visible.onScreen.Center());
        if (hit && hit->IsWithin(visible.object))
            targets.push_back({visible.object->Path(), visible.onScreen.Center()});
    }
    return targets;
}
