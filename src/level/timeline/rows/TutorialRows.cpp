/*
 * Puts two kinds of row on the screen: a question whose answer decides whether part of the script
 * is skipped, and a hint that restricts input, points an arrow and shows a bubble. A hint either
 * appears when its row plays or waits for an event that it has subscribed to. Finish, Skip and
 * Release of a hint all meet in HideTutorial, which undoes what ShowTutorial did and returns the
 * input to a hint that was interrupted.
 */
#include "level/timeline/rows/TutorialRows.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "input/InputManager.h"
#include "input/tutorials/Tutorial.h"
#include "level/LevelManager.h"
#include "level/hints/HintManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/Stage.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "world/places/OrderTarget.h"

namespace {

constexpr float ARROW_DEPTH = -9;  // before everything in the place

// The "#actor" cell of both rows: "Mara", or "Mara(dtp)" for a bubble without a tip.
struct TutorialSpeaker {
    explicit TutorialSpeaker(const TimelineSheet::Row& row) {
        const auto params = C::GetTimelineParams(row.Actor(), "name");
        speaker = Stage::FindOfName<BubbleSpeaker>(params.at("name"));
        hasTip = !params.contains(C::DONT_USE_BUBBLE_TIP_ID);
    }

    BubbleSpeaker* speaker;
    bool hasTip;
};

}  // namespace

// A count that is missing, unreadable or negative becomes 0: "-2" gives 0 and "3" gives 3.
TimelineEventTUTORIAL::TimelineEventTUTORIAL(Timeline& timeline, Row cells)
    : TimelineEvent(timeline, std::move(cells)), skipLines(std::max(0, ParseInt(row.Arg()).value_or(0))) {}

void TimelineEventTUTORIAL::Play() {
    TimelineEvent::Play();
    if (M::PP()->GetCurrentShowTutorial()) return Finish();
    if (M::DM()->autoplay) return Answer(false);

    // The bubble may be clicked after the row has finished or gone; the reference and the flag are
    // both checked, so a late answer changes nothing.
    const auto answer = [self = Ref<TimelineEventTUTORIAL>(this)](bool show) {
        return [self, show] {
            if (self && !self->finished) self->Answer(show);
        };
    };
    const auto [speaker, hasTip] = TutorialSpeaker(row);
    _bubble = M::UI()->bubbleCanvas->ShowTutorialQuestion(
        M::LANG()->Item(row.text.empty() ? "tutorial_if_show_question" : row.text), answer(true), answer(false),
        speaker, hasTip ? BubbleType::TutorialQuestion : BubbleType::TutorialQuestionNoTip);
}

void TimelineEventTUTORIAL::Answer(bool show) {
    M::LM()->showTutorial = show;
    Finish();
}

void TimelineEventTUTORIAL::Finish() {
    Release();
    finished = true;
    // An answer that was never given counts as a no, so the rows are skipped then, too.
    if (_timeline && !M::LM()->showTutorial.value_or(false)) _timeline->TutorialSkip(sourceRow, skipLines);
}

void TimelineEventTUTORIAL::Skip() {
    Release();
    ForceFinish();
}

void TimelineEventTUTORIAL::Release() {
    if (_bubble) _bubble->Hide();
}

TimelineEventTUTORIALHINT::TimelineEventTUTORIALHINT(Timeline& timeline, Row cells)
    : TimelineEvent(timeline, std::move(cells)),
      _place(C::GetTimelineParams(row.Place(), "name")),
      _arg(C::GetTimelineParams(row.Arg(), "arg")) {
    isTutorialEvent = true;
}

void TimelineEventTUTORIALHINT::Play() {
    TimelineEvent::Play();
    const std::string& name = _place.at("name");
    _hintedObject = Stage::Find(name);
    if (!_hintedObject && !name.empty()) Error("TUTORIAL_HINT points at what is not in the scene", name);

    EventManager& events = *M::EM();
    const std::string& mode = _arg.at("arg");
    // The flag makes the listening single-use: ShowTutorial clears it, and Release clears it as
    // well, so a later event from the same subscription shows nothing.
    _listens = true;
    if (mode == INVENTORYFULL_PARAMETER) {
        events.InventoryFull.Subscribe(this, &TimelineEventTUTORIALHINT::OnInventoryFull);
        // The row counts as finished at once and keeps listening; the dirty-place mode below
        // leaves it unfinished until its hint is over.
        finished = true;
    } else if (mode == DELETEITEM_PARAMETER) {
        events.DeleteItemAttemptCallback.Subscribe(this, &TimelineEventTUTORIALHINT::OnDeleteAttempt);
        finished = true;
    } else if (mode == ORDERTARGETDIRTY_PARAMETER) {
        events.OrderTargetSetDirty.Subscribe(this, &TimelineEventTUTORIALHINT::OnDirtyChanged);
    } else if (mode == POINTERONLY_PARAMETER) {
        ShowTutorial(true, nullptr);
    } else if (_hintedObject && Tutorial::IsDone(*_hintedObject)) {
        Finish();
    } else {
        ShowTutorial(true, _hintedObject);
    }
}

void TimelineEventTUTORIALHINT::OnInventoryFull() {
    if (_listens) ShowTutorial(true, _hintedObject);
}

void TimelineEventTUTORIALHINT::OnDeleteAttempt() {
    if (_listens) ShowTutorial(false, nullptr);
}

void TimelineEventTUTORIALHINT::OnDirtyChanged(OrderTarget* place, bool) {
    const auto wanted = _arg.find("obj");
    if (_listens && (wanted == _arg.end() || wanted->second == place->object->name)) ShowTutorial(false, nullptr);
}

void TimelineEventTUTORIALHINT::ShowTutorial(bool atSpeaker, Object* clickable) {
    _listens = false;
    _isShown = true;
    InputManager& input = *M::IN();
    // What blocked the input before is read first, as SetTutorialBlocker replaces it; HideTutorial
    // needs both values to give an interrupted hint its input back.
    _previousBlocker = input.GetTutorialBlocker().event;
    _previousClickable = input.GetTutorialBlocker().object;
    input.SetTutorialBlocker(this, clickable);

    Popup& prompt = *M::UI()->clickToContinueTutorialPopup;
    if (!clickable) prompt.Open();
    ShowArrow();
    // A hint without text still blocks the input and shows its arrow, but leaves the time scale
    // alone.
    if (row.text.empty()) return;

    const auto [speaker, hasTip] = TutorialSpeaker(row);
    _bubble = M::UI()->bubbleCanvas->ShowTutorialBubble(atSpeaker ? speaker : nullptr, M::LANG()->Item(row.text),
                                                        hasTip ? BubbleType::Simple : BubbleType::SimpleNoTip);
    M::UI()->SheetFadeIn(0);  // the curtain would stop with the time, and swallow the click
    M::MM()->TimeScaleTutorial(true);
}

void TimelineEventTUTORIALHINT::ShowArrow() {
    // The arrow goes to an object named for it in the place cell, and to the hinted object
    // otherwise. With neither, or without a prefab, there is no arrow.
    const Object* const other = Stage::Find(Stage::Param(_place, C::ARROW_POINT_ID));
    const Object* const target = other ? other : _hintedObject.Get();
    const Object* const original = M::HM()->hintPointerPrefab;
    if (!target || !original) return;
    _arrow = original->Copy();
    const Collider* const tapArea = target->Get<Collider>();  // a thing's own position is its foot
    _arrow->SetPosition({tapArea ? tapArea->Bounds().Center() : target->Position().XY(), ARROW_DEPTH});
    _arrow->SetRotation(ParseFloat(Stage::Param(_place, C::ROTATION_ID)).value_or(0));
    _arrow->SetActive(true);
}

void TimelineEventTUTORIALHINT::Finish() {
    HideTutorial();
    finished = true;
}

void TimelineEventTUTORIALHINT::Skip() {
    Release();
    ForceFinish();
}

void TimelineEventTUTORIALHINT::Release() {
    _listens = false;
    HideTutorial();
}

void TimelineEventTUTORIALHINT::HideTutorial() {
    // Finish, Skip and Release may follow one another, and the exchange lets just the first call
    // after a showing do the work. Nothing is undone once one of the managers is gone.
    if (!std::exchange(_isShown, false) || !M::IN() || !M::UI() || !M::MM()) return;
    M::MM()->TimeScaleTutorial(false);
    M::UI()->clickToContinueTutorialPopup->CloseIfListed();
    if (_bubble) _bubble->Hide();
    if (_arrow) _arrow->Destroy();

    const TimelineEvent* const blocking = M::IN()->GetTutorialBlocker().event;
    // Hints can overlap. If B appeared over A and ends first, A gets the blocker and its clickable
    // object back. If A ends first, the blocker is B's and stays untouched; when B ends later, it
    // finds A no longer shown and clears the blocker.
    if (blocking && blocking != this) return;
    const auto* const interrupted = _previousBlocker.As<TimelineEventTUTORIALHINT>();
    const bool resumes = interrupted && interrupted->_isShown;
    M::IN()->SetTutorialBlocker(resumes ? _previousBlocker : nullptr, resumes ? _previousClickable : nullptr);
}
