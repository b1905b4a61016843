/*
 * Turns keys and touches into developer actions. The manager calls HandleShortcuts and
 * HandleTouches from its OnFrame, so neither runs while a reload is under way. Keys are matched
 * against one table, in which a key may have several rows.
 */
#include "core/debug/DebugManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/AnimationViewer.h"
#include "data/profile/PlayerProfile.h"
#include "engine/input/Input.h"
#include "engine/widgets/controls/TextInput.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"

namespace {

constexpr Key VIEWER_KEY = Key::V;
constexpr int PANEL_FINGERS = 3;

// The action is a plain function pointer, so the lambdas in the table may not capture; they reach
// the manager through the argument.
struct Shortcut {
    Key key;
    void (*action)(DebugManager& debug);
};

// Keys that go down in one frame act in this order. docs/developer-tools.md lists them too.
constexpr Shortcut SHORTCUTS[] = {
    {Key::F8, [](DebugManager& debug) { debug.ToggleSceneFrame(); }},
    {Key::F9, [](DebugManager&) { M::MM()->TimeScaleDebugSet(0); }},
    {Key::F10, [](DebugManager&) { M::MM()->TimeScaleDebugMultiply(.5f); }},
    {Key::F11, [](DebugManager&) { M::MM()->TimeScaleDebugSet(1); }},
    {Key::F12, [](DebugManager&) { M::MM()->TimeScaleDebugMultiply(2); }},
    {Key::T, [](DebugManager& debug) { debug.TurnTimelineControll(); }},
    {Key::D, [](DebugManager& debug) { debug.TurnDebugControll(); }},
    {Key::BackQuote, [](DebugManager& debug) { debug.ShowDebugScreen(true); }},
    {Key::A, [](DebugManager& debug) { debug.ToggleAutoplay(); }},
    {VIEWER_KEY, [](DebugManager& debug) { debug.ToggleAnimationViewer(); }},
    {Key::C, [](DebugManager& debug) { debug.ToggleAspectCommonFrame(); }},
    {Key::W, [](DebugManager& debug) { debug.TogglePathDrawing(); }},
    {Key::I, [](DebugManager& debug) { debug.RestartAt(TimelineType::Intro); }},
    {Key::P, [](DebugManager& debug) { debug.RestartAt(TimelineType::Gameplay); }},
    {Key::O, [](DebugManager& debug) { debug.RestartAt(TimelineType::Outro); }},
    {Key::B, [](DebugManager&) { DebugManager::UnlockAchievementTest(); }},
    {Key::B,
     [](DebugManager&) {
         // This is the second row for B: one press runs the achievement test and then takes a
         // life, except in a run with cutsceneOnJournal.
         if (!M::LM()->ThisRun().cutsceneOnJournal) M::PP()->RemoveLife();
     }},
    {Key::S, [](DebugManager&) { DebugManager::ShowTestCloudSaveChoosePopup(); }},
    {Key::G, [](DebugManager&) { DebugManager::GrantInfiniteLives(); }},
};

}  // namespace

void DebugManager::HandleShortcuts() {
    const TextInput* const field = M::IN()->activeInputField;
    // While text is being typed, letters such as T or D belong to the field.
    if (field && field->IsEditing()) return;
    for (const auto& [key, action] : SHORTCUTS) {
        // Asked again for each key, because an action may have opened or closed the viewer within
        // this loop. While it is open only its own key acts, so it can still be closed.
        const bool isViewing = animationViewer && animationViewer->object->IsActiveSelf();
        if (Input::Keyboard(key).wentDown && (!isViewing || key == VIEWER_KEY)) action(*this);
    }
}

void DebugManager::HandleTouches() {
    // The new count is stored as the old one is taken out. Three resting fingers therefore turn
    // the panel once, and going from four to three turns it again.
    const int before = std::exchange(_previousTouchCount, Input::TouchCount());
    if (Input::TouchCount() == PANEL_FINGERS && before != PANEL_FINGERS) TurnDebugControll();
}
