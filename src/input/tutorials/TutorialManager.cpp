/*
 * Builds the tutorials from the worksheet and lets them open one at a time. Init makes and starts
 * them; a tutorial whose trigger has fired comes back through OnActivateTutorialEvent and is
 * activated at once or by a routine that waits for a free moment. currentTutorial is the last one
 * activated, open or not, and OnFrame updates it while it is open.
 */
#include "input/tutorials/TutorialManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"
#include "input/tutorials/TutorialKinds.h"
#include "input/tutorials/TutorialsSheet.h"
#include "level/timeline/TimelineEvent.h"

template class Registered<TutorialManager>;

namespace {

template <class Kind>
std::unique_ptr<Tutorial> Make(TutorialRow row) {
    return std::make_unique<Kind>(std::move(row));
}

// The keyword has to equal the row's kind exactly. A new kind needs an entry here, or its rows are
// reported and left out.
constexpr std::pair<std::string_view, std::unique_ptr<Tutorial> (*)(TutorialRow)> KINDS[] = {
    {"tut_ShowGameObject", Make<TutorialShowGameObject>},
    {"tut_ShowMarker", Make<TutorialLocationMarker>},
    {"tut_ShowOnPopup", Make<TutorialShowOnPopup>},
    {"tut_ShowUIElement", Make<TutorialShowUIElement>},
    {"tut_ShowElementOnOrder", Make<TutorialShowElementOnOrder>},
    {"tut_PointOnExactElement", Make<TutorialPointOnExactElement>},
    {"tut_PointOnElement", Make<TutorialPointOnElement>},
    {"tut_ClosePopup", Make<ClosePopupTriggerAction>},
    {"tut_Minigame", Make<TutorialMinigame>},
};

std::unique_ptr<Tutorial> MakeTutorial(const TutorialsSheetData& cells) {
    auto row = TutorialRow::Parse(cells);
    if (!row) return nullptr;
    for (const auto& [keyword, make] : KINDS)
        if (keyword == row->kind) return make(std::move(*row));
    DebugManager::LogError(Concat("Tutorial ", row->uniqueId, " is of an unknown kind: ", row->kind));
    return nullptr;
}

}  // namespace

TutorialManager::TutorialManager() = default;
TutorialManager::~TutorialManager() = default;

void TutorialManager::Describe(Class<TutorialManager>& table) { table.Field<&TutorialManager::tutorialArrowParent>(); }

void TutorialManager::Init() {
    for (const auto& [id, cells] : M::MM()->tutorialsSheet->rows) {
        auto tutorial = MakeTutorial(cells);
        if (!tutorial) continue;
        tutorial->Init();
        tutorials.push_back(std::move(tutorial));
    }
    // Hints of a level must not outlast it, whether open or still waiting.
    M::EM()->LevelFinished.Subscribe(this, &TutorialManager::ForceFinishCurrentTutorial);
}

void TutorialManager::OnActivateTutorialEvent(Tutorial& tutorial) {
    if (tutorial.row.delay > 0 || !IsReady() || tutorial.IsCovered()) {
        Expect(StartRoutine(WaitUntilContentLoadAndActivate(&tutorial)));
    } else {
        Activate(tutorial);
    }
}

Routine TutorialManager::WaitUntilContentLoadAndActivate(Ref<Tutorial> tutorial) {
    // The delay and the obstacles run side by side: with a delay of 2 seconds and a scene that
    // loads for 3 without a pause, the hint opens on the first ready frame, not 2 seconds later.
    // As readiness is asked again after each frame, a second waiting hint stays here once the
    // first is open.
    for (float waited = 0; waited < tutorial->row.delay || !IsReady() || tutorial->IsCovered();) {
        co_await NextFrame();
        if (!M::MM()->IsPaused()) waited += Time::Delta();
    }
    Activate(*tutorial);
}

void TutorialManager::Activate(Tutorial& tutorial) {
    currentTutorial = &tutorial;
    tutorial.Activate();
}

// A sequence or a block of the input counts as much as an open hint, so the two sorts of tutorial
// do not overlap.
bool TutorialManager::IsBusy() const {
    return (currentTutorial && currentTutorial->IsOpen()) || !M::IN()->UITutorialSequences.empty() ||
           M::IN()->TutorialBlockActive();
}

bool TutorialManager::IsReady() const { return !IsBusy() && !M::MM()->IsLoadingScene(); }

void TutorialManager::Expect(RoutineHandle hint) {
    // Handles of routines that have ended are dropped at each new one, which keeps the list from
    // growing.
    std::erase_if(_due, [](const RoutineHandle& earlier) { return !earlier.IsRunning(); });
    _due.push_back(std::move(hint));
}

bool TutorialManager::IsHintDue() const { return std::ranges::any_of(_due, &RoutineHandle::IsRunning); }

void TutorialManager::ForceFinishCurrentTutorial() {
    // Comes before the early return, so that waiting hints are dropped even when none is open.
    StopAllRoutines();
    if (!currentTutorial || !currentTutorial->IsOpen()) return;
    DebugManager::Log("REMOVED TUTORIAL : " + currentTutorial->row.kind);
    currentTutorial->CloseTutorial();
}

void TutorialManager::OnFrame() {
    if (currentTutorial && currentTutorial->IsOpen()) currentTutorial->Update();
}
