#pragma once

#include "engine/app/Options.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "support/GameTest.h"

// The game in debug mode, worked by its keys and buttons.
class DebugTest : public GameTest {
protected:
    DebugTest() { Options::Set("debug"); }

    void Strike(Key key) {
        ScriptedDevice::Strike(key);
        Step(2);
    }

    void Click(std::string_view button) {
        At<Button>(button).OnClick({});
        Step();
    }

    static std::string TextAt(std::string_view path) { return At<Text>(path).GetText(); }
    static bool IsShown(std::string_view path) { return At(path).IsActiveInHierarchy(); }
};
