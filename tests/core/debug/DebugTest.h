#pragma once

#include "engine/app/Options.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Selection.h"
#include "support/GameTest.h"
#include "ui/UIManager.h"

// The game in debug mode, worked by its keys and buttons.
class DebugTest : public GameTest {
protected:
    DebugTest() { Options::Set("debug"); }

    // Past the question for the player's name, whose text field would take the keys.
    void StartGame(std::string_view edition = PREMIUM) {
        GameTest::StartGame(edition);
        StepSeconds(1);
        M::UI()->CloseOpenPopups();
        Selection::Clear();
        Step();
    }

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
