#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "level/TimelineType.h"
#include "level/timeline/TimelineSheet.h"

class Customer;
class TimelineEvent;
class Togglable;
enum class PaymentGoal;

// Plays the script of one part of a level. Rows start in order, each after its delay, and a block of rows has to finish
// before the next begins. Each chapter below is a source file of its own.
class Timeline : public Component {
public:
    using Events = std::vector<std::shared_ptr<TimelineEvent>>;

    // Playing: Timeline.cpp

    void Play(bool onCutsceneSkip);  // a finished one lets the level go on
    void Pause();
    void Resume();
    void ForceFinish() { finished = true; }  // and the level stays where it is

    // Guests for whom the end of the script waits.
    void TryAddActiveCustomer(Customer* customer);
    void RemoveActiveCustomer(Customer* customer);

    // No later row brings a guest, unless the player buys more time.
    bool IsLastOrder(const TimelineEvent& event) const;

    int CurrentBlockIndex() const { return _currentBlock; }
    const Events& AllEvents() const { return _events; }  // in row order

    // Building and taking down: Timeline.Build.cpp

    void Init(const TimelineSheet& sheet);  // set `type` first
    void Clear();                           // `TearDown`, and then back to before `Play`
    void TearDown();                        // ends its rows, removes whom it brought in and resets what it toggled
    void DestroyEvents();                   // also happens when the component is destroyed

    float GetWholeTime() const { return _wholeTime; }  // seconds up to the last guest's coming, by the delays
    const TimelineSheet& Sheet() const { return _sheet; }

    // Skipping: Timeline.Skip.cpp

    void Skip();  // one block; after the last, it is finished and the level waits

    // Up to the next BREAK row or the end, where it plays on. With `ignoreBreaks` past the end, where it destroys
    // itself.
    void SkipToBreak(bool startNextTimeline, bool ignoreBreaks);
    void TutorialSkip(int firstRow, int count);  // passes over the rows of a tutorial that was declined

    // From the narrator's words in a scene to the next, without the delays on the way. The last are only put away, so
    // that what they tell of can be seen. False when none are shown.
    bool ReadOn();

    // Failing, in the free-to-play edition: Timeline.Fail.cpp

    void FailLevel(bool failedBySide);
    void KeepPlayingAfterFail();
    void QuitAfterFail();

    TimelineType type = TimelineType::None;
    bool started = false, finished = false, isPaused = false;
    bool allEventsFinished = false;    // from the first time that the final block has finished
    bool levelEventsFinished = false;  // the end of the gameplay has been told
    int currentEventIndex = 0;         // the row that is built, was started last or was skipped to; from 0
    int currentStepNumber = 1;         // every BREAK row ends a step
    float blockTimer = 0;              // seconds since the block began, or a row of it started
    bool firstOutroCameraEvent = true;
    int priceToKeepPlaying = 0, keepPlayingBoughtCount = 0;

    // What its rows brought in or changed.
    std::vector<std::string> spawnedActors;
    std::vector<Ref<Object>> spawnedCustomers;  // and their followers
    std::vector<Ref<Togglable>> usedTogglables;

    // By a guest's id ("#anna"): the last of their orders that a queued row has let go ahead.
    std::map<std::string, int, std::less<>> customerQueuedOrderPlayed;
    Event<> onQueuedEventPlayed;

protected:
    void OnFrame() override;
    void OnAfterFrame() override;
    void OnDestroyed() override { DestroyEvents(); }

private:
    struct Block {
        bool Finished() const;
        bool AllStarted() const;
        bool EndsLevel() const;

        Events events;
    };

    bool HasNextBlock() const { return _currentBlock + 1 < std::ssize(_blocks); }
    void GoToNextBlock();
    bool PlayCurrentBlock();
    void StartEvent(TimelineEvent& event);
    void InitialActions();
    void ManageBreaks(int rowReached);
    void UpdateTutorialSetup(const TimelineEvent& event);
    void EndTutorial();
    void FreeOperativesAfterHint();
    void ReachEnd();
    void EndGameplay();
    void FinishTimeline();
    void SetCutsceneAsWatched() const;

    void BuildRow(TimelineSheet::Row row, bool& continueBlock);
    void CalculateWholeTime();
    void RemoveSpawnedActors();

    void SkipEvent(TimelineEvent& event);
    void LeaveFilm();

    void FailLevelByObjective(const std::string& gainedScore);
    void FailLevelByTimeout(const std::string& gainedScore, PaymentGoal goal, bool goalCompleted);
    int CountNextGuests() const;

    TimelineSheet _sheet;
    Events _events;
    std::vector<Block> _blocks{1};  // never empty
    int _currentBlock = 0;
    std::vector<int> _breaks;  // the BREAK rows that lie ahead
    int _lastSkippedStep = 0;
    int _skippedTo = 0;  // the row that skipping has reached
    float _wholeTime = 0;
    std::vector<Ref<Customer>> _activeCustomers;
    bool _initialFadeInDone = false;
    bool _followsSkippedCutscene = false;
    bool _skippedEvents = false;
    bool _lossIsKnown = false;         // the player has been told, and serves nobody any more
    bool _readsOn = false;             // up to the next TEXT row
    bool _isAheadOfFilm = false;       // as the player has read on; up to the next block
    Ref<TimelineEvent> _blockingHint;  // the started row that keeps the operatives from work
    int _tutorialEndRow = -1;          // of the tutorial that was started last
    bool _tutorialEndTold = false;
};
