#include "level/timeline/Timeline.h"

#include "core/M.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "level/props/Togglable.h"
#include "level/timeline/RowKind.h"
#include "level/timeline/TimelineEvent.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"

void Timeline::Init(const TimelineSheet& sheet) {
    _sheet = sheet;
    bool continueBlock = true;
    for (currentEventIndex = 0; currentEventIndex < std::ssize(_sheet.data); ++currentEventIndex)
        Guard([&] { BuildRow(_sheet.data[currentEventIndex], continueBlock); });
    currentEventIndex = 0;
    currentStepNumber = 1;
    _lastSkippedStep = _skippedTo = 0;
    CalculateWholeTime();
}

// A row that makes no event still decides whether the next one joins the block.
void Timeline::BuildRow(TimelineSheet::Row row, bool& continueBlock) {
    const bool opensBlock = !continueBlock && !row.JoinsPrevious();
    const RowKind& kind = RowKind::Of(row.Keyword());
    continueBlock = kind.nextRow == NextRow::AsJoined ? row.JoinsNext() : kind.nextRow == NextRow::SameBlock;
    if (kind.keyword == RowKind::BREAK) _breaks.push_back(currentEventIndex);

    const Events made = kind.CreateEvents(*this, std::move(row));
    if (opensBlock && !made.empty() && !_events.empty()) _blocks.emplace_back();
    for (const auto& event : made) {
        _blocks.back().events.push_back(event);
        _events.push_back(event);
    }
}

// The clock stands during a tutorial, and runs out with the last guest's coming.
void Timeline::CalculateWholeTime() {
    _wholeTime = 0;
    float pending = 0;
    int tutorialEnd = 0;
    for (int i = 0; i < std::ssize(_sheet.data); ++i) {
        const TimelineSheet::Row& row = _sheet.data[i];
        const std::string keyword = row.Keyword();
        if (keyword == "TUTORIAL") tutorialEnd = i + ParseInt(row.Arg()).value_or(0) - 1;
        if (i >= tutorialEnd && TimelineSheet::AnyEventConditionMet(row.conditions)) {
            pending += row.delay;
            if (keyword == "ORDER" || keyword == "ENDLEVEL") _wholeTime += std::exchange(pending, 0);
        }
        if (keyword == "ENDLEVEL") return;
    }
}

void Timeline::DestroyEvents() {
    const Events events = std::exchange(_events, {});
    _blocks = {Block()};
    _currentBlock = 0;
    for (auto event = events.rbegin(); event != events.rend(); ++event) Guard([&] { (*event)->Release(); });

    const auto input = M::IN();
    if (input && !events.empty()) input->operativeTutorialBlocker = false;
    if (input && _tutorialEndRow >= 0) input->SetTutorialBlockActive(false);
    _tutorialEndRow = -1;
}

// The place is played on, so the guests have to give up their seats.
void Timeline::Clear() {
    for (const Ref<Object>& guest : std::vector(spawnedCustomers))
        if (Customer* const customer = guest ? guest->Get<Customer>() : nullptr) customer->InstantLeave();
    TearDown();
    Init(_sheet);
}

void Timeline::TearDown() {
    started = finished = allEventsFinished = false;
    DestroyEvents();
    for (Togglable* prop : std::exchange(usedTogglables, {}))
        if (prop) prop->Init();
    RemoveSpawnedActors();
    for (Object* customer : std::exchange(spawnedCustomers, {}))
        if (customer) customer->Destroy();

    currentEventIndex = 0;
    blockTimer = 0;
    _breaks.clear();
    _activeCustomers.clear();
    customerQueuedOrderPlayed.clear();
    M::LM()->storyBubble = false;
    M::UI()->bubbleCanvas->DestroyAllBubbles();
    M::UI()->storyTextPopup->CloseIfListed();
}

// A prop that was taken over as an actor belongs to the scene, and stays.
void Timeline::RemoveSpawnedActors() {
    LevelManager& level = *M::LM();
    for (const std::string& name : std::exchange(spawnedActors, {})) {
        const auto entry = level.spawnedActors.extract(name);
        Object* const actor = entry ? entry.mapped().Get() : nullptr;
        if (actor && !actor->Get<Togglable>()) actor->Destroy();
    }
}
