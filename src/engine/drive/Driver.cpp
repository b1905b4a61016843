/*
 * Runs a script line by line against the game: Run reads a line, Execute looks its first word up
 * in COMMANDS and starts the game if need be, and the method found there takes its own arguments
 * from the DriveLine. Commands act by feeding input and stepping frames, and find named targets
 * through a fresh Sight. Failures travel as exceptions up to Run: std::invalid_argument for a
 * mistake in the words, Disappointment when the game did not do as the line says. Input still
 * waiting after a command is delivered before the next line is read.
 */
#include "engine/drive/Driver.h"

#include <istream>
#include <ostream>
#include <ranges>

#include "engine/app/App.h"
#include "engine/app/Frame.h"
#include "engine/base/Log.h"
#include "engine/data/DataReader.h"
#include "engine/drive/DriveLine.h"
#include "engine/drive/Sight.h"
#include "engine/files/Files.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputEvent.h"
#include "engine/input/RealDevices.h"
#include "engine/input/ScriptedDevice.h"

// The middle column is only shown to the writer of a script after a mistake. The methods read
// their words on their own, so a change of arguments has to be made in both places.
const Driver::Command Driver::COMMANDS[] = {
    {"size", "W H", &Driver::Size},
    {"wait", "S", &Driver::Wait},
    {"until", "NAME [S]", &Driver::Until},
    {"gone", "NAME [S]", &Driver::Gone},
    {"see", "TEXT [S]", &Driver::See},
    {"tap", "NAME|X Y", &Driver::Tap},
    {"press", "NAME|X Y", &Driver::Press},
    {"release", "", &Driver::Release},
    {"drag", "NAME|X Y NAME|X Y S", &Driver::Drag},
    {"move", "NAME|X Y", &Driver::Move},
    {"wheel", "N", &Driver::Wheel},
    {"key", "NAME[+NAME]", &Driver::StrikeKey},
    {"type", "TEXT", &Driver::Type},
    {"hold", "PLAYER [-]ACTION S", &Driver::Hold},
    {"plug", "NUMBER", &Driver::Plug},
    {"unplug", "NUMBER", &Driver::Unplug},
    {"pad", "NUMBER [-|+]PART [S]", &Driver::MovePad},
    {"touch", "NAME|X Y", &Driver::Touch},
    {"focus", "on|off", &Driver::Focus},
    {"shot", "FILE", &Driver::Shot},
    {"tree", "[NAME]", &Driver::Tree},
    {"quit", "", &Driver::Quit},
};

namespace {

// How long until, gone and see wait when the line names no time.
constexpr float USUAL_PATIENCE = 30;  // seconds
constexpr int SMALLEST_SIDE = 16, LARGEST_SIDE = 8192;

// The line was understood, but the game did not do what it says.
struct Disappointment : std::runtime_error {
    // Not a std::invalid_argument, so it passes Execute without the list of arguments, and Run can
    // tell it from other failures.
    explicit Disappointment(const auto&... parts) : runtime_error(Concat(parts...)) {}
};

// Rounds to the nearest frame, so a very short time gives 0. Commands that must last at least one
// frame raise it to 1 themselves.
int FramesIn(float seconds) { return std::lround(seconds / Frame::FIXED_STEP); }

// Stops early once the game is quitting, so a caller cannot count on all its frames having run.
void Step(int frames = 1) {
    for (; frames > 0 && !App::IsQuitting(); --frames) Frame::RunFixed();
}

// Runs as many frames as it takes until no event waits, and none at all when none does.
void DeliverInput() {
    while (Input::HasEventsWaiting() && !App::IsQuitting()) Step();
}

void Await(DriveLine& line, std::string_view complaint, const std::function<bool(const Sight&)>& holds) {
    const float patience = line.IsAtEnd() ? USUAL_PATIENCE : line.Seconds();
    // Checked before the wait, because Execute would find a word too many only after it.
    line.ExpectEnd();
    // The condition is tested before a frame is run, so what already holds costs no time, and a
    // patience of 0 still gets one look. With 3 frames of patience there are four looks and three
    // steps. Each look needs a new Sight, as the old one is stale after a step.
    for (int frames = FramesIn(patience); !holds(Sight()); --frames, Step()) {
        if (App::IsQuitting()) throw Disappointment("the game has quit");
        if (frames == 0) throw Disappointment(complaint, " after ", patience, " s");
    }
}

// Never returns an empty list, so callers may take the first match, which is the topmost, without
// asking.
std::vector<VisibleObject> Require(const Sight& sight, std::string_view name) {
    auto matches = sight.Named(name);
    if (matches.empty()) throw Disappointment(Quoted(name), " is not on screen", sight.SuggestionFor(name));
    return matches;
}

// A script counts the pixels of a shot, from its upper left corner.
std::optional<Vec2> ReadPixel(DriveLine& line) {
    const auto pixel = line.Pixel();
    if (!pixel) return {};
    if (!Rect{{}, Screen::Size()}.Contains(*pixel))
        throw std::invalid_argument(Concat("the picture ends at ", Screen::Width() - 1, " ", Screen::Height() - 1));
    // The screen counts y from its lower edge, a shot from its upper one, and the half aims at the
    // middle of the pixel: on a screen 600 high, pixel 10 0 becomes 10.5, 599.5.
    return Vec2{pixel->x + .5f, Screen::Height() - pixel->y - .5f};
}

// Takes the topmost match even when something covers it, which suits a mere move or the end of a
// drag. Commands that press use ReadUncoveredPlace.
Vec2 ReadPlace(DriveLine& line) {
    if (const auto pixel = ReadPixel(line)) return *pixel;
    return Require(Sight(), line.Word()).front().onScreen.Center();
}

Vec2 ReadUncoveredPlace(DriveLine& line) {
    if (const auto pixel = ReadPixel(line)) return *pixel;
    const Sight sight;
    const auto matches = Require(sight, line.Word());
    // Several objects may share a name, so the topmost one that is free is taken, and the command
    // fails only if all are covered. A place given as a pixel is not tested for covers.
    for (const VisibleObject& match : matches)
        if (!sight.CoverOf(match)) return match.onScreen.Center();
    // The loop found a cover for every match, so CoverOf gives an object here.
    throw Disappointment(matches[0].object->Path(), " is covered by ", sight.CoverOf(matches[0])->Path());
}

// In a frame of its own, as a hand hovers before it presses.
void MoveTo(Vec2 place) {
    ScriptedDevice::MoveMouse(place);
    DeliverInput();
}

// Finds an enum value by its name in either letter case. An unknown name throws
// std::invalid_argument with a suggestion, so Execute adds the arguments of the command.
template <class E>
E Named(std::string_view kind, std::string_view name) {
    if (const auto value = ParseEnum<E>(name, EqualsIgnoringCase)) return *value;
    std::vector<std::string_view> names;
    for (const EnumEntry& entry : EnumEntries<E>()) names.push_back(entry.name);
    throw std::invalid_argument(Concat("there is no ", kind, " ", Quoted(name), Suggestion(name, names)));
}

// Only for the first shot: most scripts take none, and then need no renderer.
void OpenScreen() {
    const Screen::Settings settings{.width = Screen::Width(),
                                    .height = Screen::Height(),
                                    .fullScreen = Screen::IsFullScreen(),
                                    .offscreen = true,
                                    .seldomDrawn = true};
    // From the second shot on the screen is already open and nothing happens here.
    if (!Screen::IsOpen() && !Screen::Open(settings)) throw std::runtime_error("nothing can be drawn");
}

// What never ends a line is no script, and would fill the memory.
std::string NextLine(std::istream& script) {
    constexpr size_t LONGEST = 1 << 16;
    std::string line(LONGEST, ' ');
    // At the very end getline reads nothing and fails, but also sets eof: that is an empty last
    // line and no error. Failing without eof means that the buffer was full before a line break
    // came.
    const bool isWhole = script.getline(line.data(), LONGEST) || script.eof();
    line.resize(script.gcount());
    if (!isWhole) throw std::runtime_error(Concat("a line ends after ", LONGEST, " characters at the latest"));
    // gcount includes the line break, though getline stores a null character in its place. The
    // last line may end without a break, and then there is nothing to remove.
    if (!script.eof()) line.pop_back();  // the line break
    return line;
}

}  // namespace

Driver::Driver(std::ostream& output, std::filesystem::path shotFolder, std::function<bool()> startGame)
    : _output(output), _shotFolder(std::move(shotFolder)), _startGame(std::move(startGame)) {}

bool Driver::Run(std::istream& script, std::string_view scriptName) {
    Drawing::SetSkipped(true);
    std::string text;
    // The end is tested after a line was run, so a last line without a line break counts too.
    for (int number = 1; !script.eof(); ++number) {
        try {
            text = NextLine(script);
            Execute(text);
        } catch (const std::exception& failure) {
            Log::Error(scriptName, ":", number, ": ", Trim(text), ": ", failure.what());
            // Only here does the screen differ from what the script expected, so only here does
            // the tree help to explain it.
            if (dynamic_cast<const Disappointment*>(&failure))
                _output << "On screen:\n" << Sight().Tree() << std::flush;
            return false;
        }
    }
    return true;
}

void Driver::Execute(std::string_view text) {
    DriveLine line(text);
    // A blank line or a comment neither starts the game nor runs a frame.
    if (line.IsAtEnd()) return;
    const std::string name = line.Word();
    // Looked up before Start, so a misspelled first command does not start the game.
    const Command* command = std::ranges::find(COMMANDS, name, &Command::name);
    if (command == std::end(COMMANDS)) {
        const auto names = std::views::transform(COMMANDS, &Command::name);
        throw std::invalid_argument(Concat("there is no such command", Suggestion(name, {names.begin(), names.end()})));
    }
    // A second quit is allowed, so a script can end with it even if the game has quit by then.
    if (App::IsQuitting() && command->run != &Driver::Quit) throw std::runtime_error("the game has quit");
    // These two can come before the start, so that the size and the controllers are there when the
    // game begins.
    if (command->run != &Driver::Size && command->run != &Driver::Plug) Start();

    try {
        (this->*command->run)(line);
        // Most commands have acted by the time a word too many is noticed here.
        line.ExpectEnd();
    } catch (const std::invalid_argument& mistake) {
        // "wait" without a time reports "a word is missing [wait S]". Trim removes the blank that
        // follows a command without arguments.
        throw std::invalid_argument(Concat(mistake.what(), " [", Trim(Concat(name, " ", command->arguments)), "]"));
    }
    DeliverInput();
}

void Driver::Start() {
    if (!_startGame) return;
    // The member is emptied before the call, so the game is started at most once, even if that
    // fails. Size also reads the empty member as a sign that the game is running.
    if (!std::exchange(_startGame, nullptr)()) throw std::runtime_error("the game did not start");
    Step();
}

void Driver::Size(DriveLine& line) {
    // Read in a statement of its own, because C++ does not fix the order in which the arguments of
    // one call are evaluated, and width and height could change places.
    const int width = line.Integer(SMALLEST_SIDE, LARGEST_SIDE);
    Screen::SetSize(width, line.Integer(SMALLEST_SIDE, LARGEST_SIDE));
    // Before the start there is no game to run a frame of.
    if (!_startGame) Step();
}

void Driver::Wait(DriveLine& line) { Step(FramesIn(line.Seconds())); }

void Driver::Until(DriveLine& line) {
    const std::string name = line.Word();
    Await(line, "it is not on screen", [&](const Sight& sight) { return !sight.Named(name).empty(); });
}

void Driver::Gone(DriveLine& line) {
    const std::string name = line.Word();
    Await(line, "it is still on screen", [&](const Sight& sight) { return sight.Named(name).empty(); });
}

void Driver::See(DriveLine& line) {
    const std::string text = line.Word();
    Await(line, "no text on screen says so", [&](const Sight& sight) { return sight.HasText(text); });
}

void Driver::Tap(DriveLine& line) {
    const Vec2 place = ReadUncoveredPlace(line);
    MoveTo(place);
    // Only queued here. The frames that deliver it are run at the end of Execute.
    ScriptedDevice::Click(place);
}

void Driver::Press(DriveLine& line) {
    MoveTo(ReadUncoveredPlace(line));
    // The button stays down over the following lines until release.
    ScriptedDevice::PressMouse();
}

void Driver::Release(DriveLine&) { ScriptedDevice::ReleaseMouse(); }

void Driver::Drag(DriveLine& line) {
    const Vec2 from = ReadUncoveredPlace(line);
    // Both places are read before the mouse moves, so the end of the drag is where the target was
    // at the start, and a target that appears only while dragging cannot be named.
    const Vec2 to = ReadPlace(line);
    const int frames = std::max(1, FramesIn(line.Seconds()));
    MoveTo(from);
    ScriptedDevice::PressMouse();
    // With 4 frames the mouse goes to 1/4, 1/2, 3/4 and then the whole way. It has arrived, and
    // that move is delivered, before the button is released.
    for (int frame = 1; frame <= frames; ++frame) MoveTo(Lerp(from, to, static_cast<float>(frame) / frames));
    ScriptedDevice::ReleaseMouse();
}

void Driver::Move(DriveLine& line) { MoveTo(ReadPlace(line)); }
void Driver::Wheel(DriveLine& line) { ScriptedDevice::TurnWheel({0, line.Number()}); }

void Driver::StrikeKey(DriveLine& line) {
    std::vector<Key> keys;
    // All names are read before the first key goes down, so an unknown name leaves no key pressed.
    for (const std::string& name : Split(line.Word(), '+')) keys.push_back(Named<Key>("key", name));
    for (const Key key : keys) ScriptedDevice::Press(key);
    // In reverse, so that the first key is held around the others, as a hand does with a modifier.
    for (const Key key : std::views::reverse(keys)) ScriptedDevice::Release(key);
}

// Words are joined by one blank each. Wider gaps, or a word that begins with #, need quotes.
void Driver::Type(DriveLine& line) {
    std::string text = line.Word();
    while (!line.IsAtEnd()) text += Concat(" ", line.Word());
    ScriptedDevice::Type(text);
}

void Driver::Hold(DriveLine& line) {
    // Players count from 0 here, while plug, unplug and pad count controllers from 1.
    const int player = line.Integer(0, Input::PLAYER_COUNT - 1);
    const std::string word = line.Word();
    const bool backwards = word.starts_with('-');
    const std::string action = word.substr(backwards ? 1 : 0);
    // With 0 frames the action would be set and cleared again before the game could see it.
    const int frames = std::max(1, FramesIn(line.Seconds()));
    ScriptedDevice::SetAction(player, action, backwards ? -1 : 1);
    Step(frames);
    ScriptedDevice::SetAction(player, action, 0);
}

// Called by each command that needs the virtual devices. Once made, they stay as long as the
// driver does.
void Driver::OpenDevices() {
    if (!_devices) _devices = std::make_unique<VirtualDevices>();
}

void Driver::Plug(DriveLine& line) {
    OpenDevices();
    const int number = line.Integer(1, Input::PLAYER_COUNT);
    _controllers[number] = std::make_unique<VirtualController>(number);
    RealDevices::TakeAll();
}

void Driver::Unplug(DriveLine& line) {
    // A number that is not plugged in is no mistake: nothing is erased.
    _controllers.erase(line.Integer(1, Input::PLAYER_COUNT));
    if (_devices) RealDevices::TakeAll();
}

void Driver::MovePad(DriveLine& line) {
    const auto controller = _controllers.find(line.Integer(1, Input::PLAYER_COUNT));
    if (controller == _controllers.end()) throw std::invalid_argument("that controller is not plugged in");
    const std::string word = line.Word();
    // A minus moves the part the other way. A plus leaves it moved after the command, until a
    // later pad command for the same part without a plus sets it back to 0.
    const bool backwards = word.starts_with('-'), stays = word.starts_with('+');
    const Pad part = Named<Pad>("part of a controller", word.substr(backwards || stays ? 1 : 0));
    const int frames = line.IsAtEnd() ? 1 : std::max(1, FramesIn(line.Seconds()));
    controller->second->Move(part, backwards ? -1 : 1);
    RealDevices::TakeAll();
    Step(frames);
    if (stays) return;
    controller->second->Move(part, 0);
    RealDevices::TakeAll();
}

void Driver::Touch(DriveLine& line) {
    OpenDevices();
    const Vec2 place = ReadUncoveredPlace(line);
    VirtualDevices::Touch(place);
    // No frame runs between touch and lift.
    VirtualDevices::Lift(place);
    RealDevices::TakeAll();
}

void Driver::Focus(DriveLine& line) {
    const std::string word = line.Word();
    if (word != "on" && word != "off") throw std::invalid_argument(Concat(Quoted(word), " is neither on nor off"));
    App::SetFocus(word == "on");
    // Lets the game run a frame with the new focus before the next line.
    Step();
}

void Driver::Shot(DriveLine& line) {
    Files::Path file = _shotFolder / line.Word();
    // "menu/start" is saved as menu/start.png, and the folder menu is made if need be.
    if (!file.has_extension()) file += ".png";
    if (const FileResult made = Files::MakeFolder(file.parent_path()); !made) throw std::runtime_error(made.error);
    OpenScreen();
    if (!Drawing::Shot().SavePng(file)) throw std::runtime_error("the picture was not saved");
}

void Driver::Tree(DriveLine& line) {
    const Sight sight;
    if (line.IsAtEnd()) {
        _output << sight.Tree();
    } else {
        // Each match is written with all that lies below it, so a match inside another one appears
        // twice.
        for (const VisibleObject& match : Require(sight, line.Word())) _output << sight.Tree(*match.object);
    }
    _output.flush();
}

void Driver::Quit(DriveLine&) { App::Quit(); }
