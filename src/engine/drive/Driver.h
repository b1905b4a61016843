#pragma once

#include <filesystem>
#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/input/VirtualDevices.h"

class DriveLine;

// Plays the game by the lines of a script, in frames of a fixed length, as fast as the machine can. The commands are
// told in docs/driving.md.
class Driver {
public:
    // `startGame` is called before the first command that is not `size`, and answers whether the game runs.
    Driver(std::ostream& output, std::filesystem::path shotFolder, std::function<bool()> startGame);

    // Ends at the first line that fails, with an error in the log and what was on screen in the output.
    bool Run(std::istream& script, std::string_view scriptName);

private:
    struct Command {
        std::string_view name, arguments;
        void (Driver::*run)(DriveLine&);
    };
    static const Command COMMANDS[];

    void Execute(std::string_view text);
    void OpenDevices();
    void Start();

    void Size(DriveLine& line);
    void Wait(DriveLine& line);
    void Until(DriveLine& line);
    void Gone(DriveLine& line);
    void See(DriveLine& line);
    void Tap(DriveLine& line);
    void Press(DriveLine& line);
    void Release(DriveLine& line);
    void Drag(DriveLine& line);
    void Move(DriveLine& line);
    void Wheel(DriveLine& line);
    void StrikeKey(DriveLine& line);
    void Type(DriveLine& line);
    void Hold(DriveLine& line);
    void Plug(DriveLine& line);
    void Unplug(DriveLine& line);
    void MovePad(DriveLine& line);
    void Touch(DriveLine& line);
    void Focus(DriveLine& line);
    void Shot(DriveLine& line);
    void Tree(DriveLine& line);
    void Quit(DriveLine& line);

    std::ostream& _output;
    std::filesystem::path _shotFolder;
    std::function<bool()> _startGame;  // empty once it was called

    std::unique_ptr<VirtualDevices> _devices;  // from the first command that needs them
    std::map<int, std::unique_ptr<VirtualController>> _controllers;
};
