/*
 * Builds the developer tools and shows the collected reports. Init subscribes to the game's events
 * and, in debug mode, copies the tools from a template and looks up their parts. Once content has
 * loaded with the tools in place, OnFrame starts to handle reloads, keys and touches. Timeline
 * errors appear on the debug screen, other errors and warnings in a popup. The remaining methods
 * switch single tools on and off or make controls for the panels.
 */
#include "core/debug/DebugManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/AnimationViewer.h"
#include "core/debug/AspectCommonFrame.h"
#include "core/debug/CommonDebugPanel.h"
#include "core/debug/TimelineDebugPanel.h"
#include "engine/data/Class.h"
#include "engine/scene/Template.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/layout/ContentFit.h"
#include "engine/widgets/layout/Layout.h"
#include "engine/widgets/layout/LineLayout.h"
#include "level/LevelManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "world/paths/PathDrawing.h"

template class Registered<DebugManager>;

namespace {

// Every entry begins with a line break, the first one too, so the entries a and b with the prefix
// ERROR: become two lines after an empty one. This lets two results be joined without a separator.
std::string Lines(const std::vector<std::string>& entries, std::string_view prefix = {}) {
    std::string text;
    for (const std::string& entry : entries) text += Concat('\n', prefix, entry);
    return text;
}

void Toggle(Object& shown) { shown.SetActive(!shown.IsActiveSelf()); }

// The other panel is closed on every call, so the two are not left open together. The layout is
// applied after the toggle, when the panel has its new state.
void TurnPanel(Object& panel, Object& other) {
    Toggle(panel);
    Layout::Apply(panel);
    other.SetActive(false);
}

template <class T>
T* Part(Object& tools, std::string_view name) {
    // Parts are found by name, so renaming an object in the template means changing the name in
    // MakeTools.
    return Ref<Object>(tools.FindDescendant(name))->Get<T>();
}

}  // namespace

void DebugManager::Describe(Class<DebugManager>& table) { table.Field<&DebugManager::toolsTemplate>(); }

void DebugManager::Init() {
    EventManager& events = *M::EM();
    events.ContentLoaded.Subscribe(this, [this](ContentType content, ContentType source, const std::string&) {
        OnContentLoaded(content, source);
    });
    events.TimelineStarted.Subscribe(this, &DebugManager::OnTimelineStarted);
    events.TimelineSkipped.Subscribe(this, [this](TimelineType type, Timeline*, int, bool) {
        // Skipping the gameplay counts as completing it, except in a run with cutsceneOnJournal.
        // The subscription is made in every mode, not just for debugging.
        if (type == TimelineType::Gameplay && !M::LM()->ThisRun().cutsceneOnJournal) ForceComplete();
    });
    if (C::IF_DEBUG_MODE) MakeTools();
}

void DebugManager::MakeTools() {
    const auto original = Resources::Load<Template>(toolsTemplate);
    // Without the template debugScreen stays unset, which keeps _debugMode off and the shortcuts
    // idle.
    if (!original) return LogError(Concat("The developer tools' template ", Quoted(toolsTemplate), " is missing"));

    Object& tools = *original->Root()->Copy(object);
    debugScreen = tools.FindDescendant("DebugScreen");
    debugText = Part<Text>(tools, "DebugText");
    debugPopup = Part<ConfirmationPopup>(tools, "LogPopup");
    timelineControll = Part<TimelineDebugPanel>(tools, "TimelinePanel");
    debugControll = Part<CommonDebugPanel>(tools, "CommonPanel");
    animationViewer = Part<AnimationViewer>(tools, "AnimationViewer");
    minSceneFrame = tools.FindDescendant("MinSceneFrame");
    aspectCommonFrame = Part<AspectCommonFrame>(tools, "AspectCommonFrame");
    pathDrawing = Part<PathDrawing>(tools, "PathDrawing");
    buttonTemplate = Part<Button>(tools, "ButtonTemplate");

    // The panels are set up after all parts have been found, and the screen is refreshed last,
    // since it writes to the debug text.
    timelineControll->Init();
    debugControll->Init();
    debugPopup->Init();
    ShowDebugScreen(false);
}

void DebugManager::OnContentLoaded(ContentType content, ContentType source) {
    // Decided at each load of content, so no shortcut works before the first one.
    _debugMode = C::IF_DEBUG_MODE && debugScreen;
    if (!_debugMode) return;
    if (!errorLog.empty())
        ShowDebugScreen(false);  // a change of content closes every popup, and none opens at start-up
    // The timeline panel is closed outside gameplay; the common panel stays as it is.
    if (content != ContentType::GamePlay) timelineControll->object->SetActive(false);
    if (content != source) EndReload();  // the level ended before the timeline came that a reload was waiting for
}

void DebugManager::OnFrame() {
    if (!_debugMode || _reloading) return;
    // A waiting skip comes first, so the shortcuts below meet the timeline at its target block.
    CatchUpWithReload();
    HandleShortcuts();
    HandleTouches();
}

// Before the interface is ready no popup can open; the reports wait in their lists.
void DebugManager::ShowDebugScreen(bool force) {
    if (!C::IF_DEBUG_MODE || !debugScreen) return;
    debugText->SetText(Lines(timelineErrorLog));
    // The screen itself depends on timeline errors alone. Other errors and warnings open the
    // popup, and force opens it even when both lists are empty.
    debugScreen->SetActive(!timelineErrorLog.empty());
    if (M::UI()->Initialized() && (force || !errorLog.empty() || !warningLog.empty())) OpenLogPopup();
}

// Errors come from worksheets, as a rule: the designer mends them, and the button reads them again.
void DebugManager::OpenLogPopup() {
    ConfirmationPopup::Action confirm = &DebugManager::ReloadMainSheets;
    // With warnings only, closing is enough and nothing is read again. The currency display is
    // hidden meanwhile, and OnDebugPopupClose brings it back on the map.
    if (errorLog.empty()) {
        if (C::IF_ENABLE_FREE_TO_PLAY) M::UI()->currencyCanvas->Hide();
        confirm = [this] { OnDebugPopupClose(); };
    }
    debugPopup->Open(confirm, "LOG", Lines(errorLog, "ERROR: ") + Lines(warningLog, "WARNING: "), "X");
}

void DebugManager::OnDebugPopupClose() {
    // Only the map gets the display back; in other contents it is left hidden.
    if (C::IF_ENABLE_FREE_TO_PLAY && M::MM()->GetContentType() == ContentType::MapMenu)
        M::UI()->currencyCanvas->Show(true, true);
    debugPopup->Close();
}

void DebugManager::TurnDebugControll() { TurnPanel(*debugControll->object, *timelineControll->object); }

void DebugManager::TurnTimelineControll() { TurnPanel(*timelineControll->object, *debugControll->object); }

void DebugManager::ToggleAnimationViewer() {
    if (!animationViewer) return;
    // The viewer has its own Show and Hide, so it is not switched through SetActive like the
    // simpler tools.
    animationViewer->object->IsActiveSelf() ? animationViewer->Hide() : animationViewer->Show();
}

void DebugManager::ToggleSceneFrame() {
    if (minSceneFrame) Toggle(*minSceneFrame);
}

void DebugManager::ToggleAspectCommonFrame() { aspectCommonFrame->ToggleDisplay(); }
void DebugManager::TogglePathDrawing() { Toggle(*pathDrawing->object); }

Button* DebugManager::NewButton(std::string name, std::function<void()> callback, Object* parent, bool fitContent) {
    Button* const button = CopyOf(*buttonTemplate, parent);
    // The name serves twice, so the object takes a copy before the label takes the string itself.
    button->object->name = name;
    // The copy is switched on here so that it shows even if the template is inactive.
    button->object->SetActive(true);
    Needed(button->object->FindBelow<Text>(Reach::Everything)).SetText(std::move(name));
    button->onClick.Subscribe(this, std::move(callback));
    // Fitting to the content is optional, because a panel that stretches its children sets their
    // width itself.
    if (fitContent) button->object->Add<ContentFit>()->width = true;
    return button;
}

Object* DebugManager::NewHorizontalControllPanel(std::string name, Object* parent) {
    Object* const panel = Object::Create(std::move(name), parent);
    auto* const layout = panel->Add<HorizontalLayout>();
    // The layout sets the width of the children and stretches them across the panel, while the
    // height of the panel follows its content.
    layout->controlWidth = layout->stretchWidth = true;
    panel->Add<ContentFit>()->height = true;
    return panel;
}
