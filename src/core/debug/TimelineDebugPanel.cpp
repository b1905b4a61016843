/*
 * Drives the running level script from a panel of buttons and shows where the script stands. One
 * table ties each button to its field name and its action; Describe, Init and SetButtonsState all
 * walk through it. Clicks go to the DebugManager, the level or the timeline itself, and nothing is
 * reported back: OnFrame reads the timeline anew each frame and redraws the labels, colours and
 * enabled state from it.
 */
#include "core/debug/TimelineDebugPanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "core/debug/PanelButton.h"
#include "data/profile/PlayerProfile.h"
#include "engine/widgets/Text.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"

template class Registered<TimelineDebugPanel>;

namespace {

using Panel = TimelineDebugPanel;

constexpr Color GREEN = Color::Hex(0x3f8f3a), RED = Color::Hex(0xb8402e);  // dark enough for a light caption

// The buttons are disabled without one.
Timeline& Script() { return *M::LM()->currentTimeline; }

// Not a restart, so no timeline type is named. With 3 the level comes back three blocks before the
// present one, with 0 at the present one.
void ReloadBefore(int blocks) { M::DM()->Reload(&Script(), blocks, false, TimelineType::None, false); }

void PlayOrPause() { Script().isPaused ? Script().Play(false) : Script().Pause(); }

// The present level is completed before the next one is looked up and started. After the last
// level there is no next id, and the main manager chooses what to play.
void SkipToNextLevel() {
    LevelManager& level = *M::LM();
    level.CompleteLevel(level.levelId, true);
    const std::string next = PlayerProfile::GetNextLevel(level.levelId);
    if (next.empty()) return M::MM()->PlayContentAfterLevel();
    DebugManager::Level(next);
}

// A new button needs a member in the header and a row here, nothing more. The lambdas capture
// nothing, so they convert to plain function pointers and the table can be constexpr. Wire's
// callbacks keep a pointer to their row, so the table has to outlive the buttons, as it does at
// namespace scope.
constexpr PanelButton<Panel> BUTTONS[] = {
    {"startIntroButton", &Panel::startIntroButton, [](Panel&) { M::DM()->RestartAt(TimelineType::Intro); }},
    {"startGameplayButton", &Panel::startGameplayButton, [](Panel&) { M::DM()->RestartAt(TimelineType::Gameplay); }},
    {"startOutroButton", &Panel::startOutroButton, [](Panel&) { M::DM()->RestartAt(TimelineType::Outro); }},
    {"restartLevelButton", &Panel::restartLevelButton, [](Panel&) { M::DM()->RestartAt(TimelineType::None); }},
    {"reloadLineButton", &Panel::reloadLineButton, [](Panel&) { ReloadBefore(0); }},
    {"reloadLineDec3Button", &Panel::reloadLineDec3Button, [](Panel&) { ReloadBefore(3); }},
    {"undoToBeginButton", &Panel::undoToBeginButton, [](Panel&) { Script().Clear(); }},
    {"undo3LinesButton", &Panel::undo3LinesButton, [](Panel&) { M::DM()->Rewind(3, Script()); }},
    {"undoLineButton", &Panel::undoLineButton, [](Panel&) { M::DM()->Rewind(1, Script()); }},
    {"playPauseButton", &Panel::playPauseButton, [](Panel&) { PlayOrPause(); }},
    {"skipToNextLevelButton", &Panel::skipToNextLevelButton, [](Panel&) { SkipToNextLevel(); }},
    {"skipLineButton", &Panel::skipLineButton, [](Panel&) { DebugManager::MultiSkip(1, Script(), true); }},
    {"skip3LinesButton", &Panel::skip3LinesButton, [](Panel&) { DebugManager::MultiSkip(3, Script(), true); }},
    {"skipToEndButton", &Panel::skipToEndButton, [](Panel&) { DebugManager::SkipToEnd(Script()); }},
    {"toggleFrameButton", &Panel::toggleFrameButton, [](Panel&) { M::DM()->ToggleSceneFrame(); }},
    {"toggleAspectCommonFrameButton", &Panel::toggleAspectCommonFrameButton,
     [](Panel&) { M::DM()->ToggleAspectCommonFrame(); }},
    {"debugPanelButton", &Panel::debugPanelButton, [](Panel&) { M::DM()->TurnDebugControll(); }},
    {"completeLevelButton", &Panel::completeLevelButton, [](Panel&) { DebugManager::ForceSummary(); }},
    {"continueAfterRestartButton", &Panel::continueAfterRestartButton,
     [](Panel&) { DebugManager::SwitchContinueOnRestart(); }},
};

// The three states share one colour, so that pointing at the button or pressing it does not hide
// what the colour tells.
void SetColor(Button& button, Color color) {
    button.colors.normal = button.colors.highlighted = button.colors.pressed = color;
}

void Write(Text* label, std::string text) {
    if (label) label->SetText(std::move(text));
}

}  // namespace

void TimelineDebugPanel::Describe(Class<TimelineDebugPanel>& table) {
    table.Field<&Panel::lineText>();
    table.Field<&Panel::commentText>();
    table.Field<&Panel::timelineLabel>();
    table.Field<&Panel::playPauseText>();
    table.Field<&Panel::playText>();
    table.Field<&Panel::playColor>();
    table.Field<&Panel::pauseText>();
    table.Field<&Panel::pauseColor>();
    for (const auto& row : BUTTONS) row.Describe(table);
}

void TimelineDebugPanel::Init() {
    // The order of the two tests matters: without a DebugManager the flag stays unset, and a later
    // call can still do the work. Once set, it keeps a second call from subscribing every button
    // twice.
    if (!M::DM() || std::exchange(_initialized, true)) return;
    Write(lineText, "");
    Write(timelineLabel, "");
    for (const auto& row : BUTTONS) row.Wire(*this);
}

void TimelineDebugPanel::SetButtonsState(bool enabled) {
    for (const auto& row : BUTTONS)
        if (Button* const button = this->*row.button) button->interactable = enabled;
}

// The timeline of a level that the loader is taking down must not be played on.
void TimelineDebugPanel::OnFrame() {
    const Timeline* const timeline = M::LM()->currentTimeline;
    // The button actions use the current timeline without testing it, so they must be disabled
    // whenever there is none.
    SetButtonsState(timeline && !M::MM()->IsLoadingScene());
    UpdateContinueAfterRestartButton();
    // The state of the continue switch does not depend on a timeline, so it is refreshed before
    // this return.
    if (!timeline) return;
    ShowPlayPause(*timeline);
    ShowPosition(*timeline);
}

void TimelineDebugPanel::ShowPosition(const Timeline& timeline) {
    Write(timelineLabel, std::string(EnumName(timeline.type)));
    // The index counts from 0 and the label from 1: index 4 is shown as "Row: 5".
    Write(lineText, Concat("Row: ", timeline.currentEventIndex + 1));
    // Finished is tested first, as it outranks started. While the script is under way the comment
    // is empty.
    Write(commentText, timeline.finished ? "FINISHED" : timeline.started ? "" : "NOT STARTED");
}

void TimelineDebugPanel::ShowPlayPause(const Timeline& timeline) {
    if (!playPauseText) return;
    playPauseText->SetText(timeline.isPaused ? playText : pauseText);
    if (playPauseButton) SetColor(*playPauseButton, timeline.isPaused ? playColor : pauseColor);
}

void TimelineDebugPanel::UpdateContinueAfterRestartButton() {
    if (!continueAfterRestartButton) return;
    const bool on = DebugManager::ContinuesAfterRestart();
    SetColor(*continueAfterRestartButton, on ? GREEN : RED);
    Write(continueAfterRestartButton->object->FindBelow<Text>(), Concat("Continue on restart\n", on ? "ON" : "OFF"));
}
