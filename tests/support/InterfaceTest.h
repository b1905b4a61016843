#pragma once

#include "engine/input/ScriptedDevice.h"
#include "support/GameTest.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

// The game at its main menu, with the curtain up and no popup open, and hands to work it.
class InterfaceTest : public GameTest {
protected:
    void SetUp() override { StartAtRest(); }
    void StartAtRest(std::string_view edition = PREMIUM);

    // Makes objects from the text of a scene, without its brackets, and puts them last under an object of the hub.
    void AddTo(std::string_view parent, std::string_view objects);

    // A plain popup among the hub's, with these fields; it does not pause unless they say so.
    Popup& AddPopup(std::string_view name, std::string_view fields = R"("pauseGame": false)");

    void Tap(std::string_view path);
    void TapAndSettle(std::string_view path);
    void Strike(Key key);
    void PressEscape() { Strike(Key::Escape); }
    void Settle() { StepSeconds(.6); }  // longer than any popup's or the curtain's movement

    Tracked listener;

private:
    int _additions = 0;
};
