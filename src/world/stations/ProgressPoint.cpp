/*
 * Fills a progress value frame by frame while an operative stays, and moves the object's stages
 * along with it. A visit takes down the announcement, shows the bar and starts a routine that
 * advances progress until one of its stop conditions holds. Progress, the stage index and the
 * interruption index outlast the visit, so the next one carries on from there. Completion is
 * handled after the operative's callback has run.
 */
#include "world/stations/ProgressPoint.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"
#include "level/BoosterManager.h"
#include "level/props/Stageable.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/operatives/Operative.h"

template class Registered<ProgressPoint>;

namespace {

constexpr float ANNOUNCE_DELAY = 1.1f;
constexpr float BOOSTS_A_SECOND = 60;  // a booster's value is what it adds in a sixtieth of a second

}  // namespace

void ProgressPoint::Describe(Class<ProgressPoint>& table) {
    table.Base<OperativeTarget>();
    table.Field<&ProgressPoint::progress>();
    table.Field<&ProgressPoint::progressSpeed>();
    table.Field<&ProgressPoint::progressBar>();
    table.Field<&ProgressPoint::interruptProgressValues>();
    table.Field<&ProgressPoint::interruptTarget>();
}

void ProgressPoint::Init() {
    if (progressBar) progressBar->SetFraction(0);
    ShowBar(false);
    if (auto* const figure = object->Get<Actor>()) figure->Init("", "");
    if (auto* const prop = object->Get<Stageable>()) prop->Init();
    _currentStageIndex = 0;
    Show(false);
}

// Hiding takes down the announcement before the object is switched off. Showing starts it with a
// delay, and its handle is kept so that it can still be cancelled.
void ProgressPoint::Show(bool show) {
    if (!show) HideAnnouncement();
    object->SetActive(show);
    if (show) _announcing = StartRoutine(Announce());
}

Routine ProgressPoint::Announce() {
    co_await Seconds(ANNOUNCE_DELAY);
    if (auto* const speaker = object->Get<BubbleSpeaker>())
        speaker->ShowBubble(M::UI()->ExclamationMark(), BubbleType::Simple);
}

// Covers both states: an announcement that is still waiting out its delay is stopped, and one
// already on screen is hidden.
void ProgressPoint::HideAnnouncement() const {
    _announcing.Stop();
    if (auto* const speaker = object->Get<BubbleSpeaker>()) speaker->HideCurrentBubble();
}

void ProgressPoint::Interact(PathWalker& walker, Callback onFinish) {
    const Ref<Operative> worker = walker.object->Get<Operative>();
    HideAnnouncement();
    StopBlinkingUnlessDue(*worker);
    // A visitor to a busy or finished point is released at once, so two routines never fill the
    // same bar.
    if (_working || progress >= 1) return onFinish();

    ShowBar(true);
    PlayWorkAnimation(&walker);
    PlayForHelpers(&OperativeHelper::interactionAnimation, "work");
    StartRoutine(Interaction(worker, std::move(onFinish), nullptr));
}

Routine ProgressPoint::Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics>) {
    _working = true;
    // On the first visit index and progress are both 0, so the threshold is 0 and the object
    // enters its first working stage before any progress is made.
    if (NextStageThreshold() <= progress) StepStage();

    // Asked anew every frame, since the worker may vanish, turn to another station or get a new
    // job while the routine sleeps.
    const auto staysHere = [&] {
        return worker && worker->currentInteractiontarget == this && !worker->HasyAnyTargetInSchedule();
    };
    for (bool interrupted = false; progress < 1 && !interrupted && staysHere();) {
        Advance();
        interrupted = PassInterruption();
        // The next station is lined up before the loop ends, so the operative already has
        // somewhere to go when onFinish runs.
        if (interrupted && interruptTarget) worker->AddTarget(interruptTarget);
        co_await NextFrame();
    }

    // Cleared before onFinish, so that a visit started from the callback is not turned away as
    // busy.
    _working = false;
    PlayForHelpers(&OperativeHelper::postInteractionAnimation, "ambient");
    onFinish();
    if (progress >= 1) OnFullProgress();
}

void ProgressPoint::Advance() {
    const float boost = M::BoosterManager()->GetValue(Parameter::progressSpeed) * BOOSTS_A_SECOND;
    // At a speed of 0.1 without a booster the bar takes ten seconds. A booster value of 0.001 adds
    // 0.06 a second, which makes it 6.25. The clamp lets progress end at exactly 1.
    progress = Clamp01(progress + (progressSpeed + boost) * Time::Delta());
    if (progressBar) progressBar->SetFraction(progress);
    M::EM()->OnProgressPointValueChange(this);
    if (progress > NextStageThreshold()) StepStage();
}

// The first stage is for before the work and the last for after it; those between share the bar.
float ProgressPoint::NextStageThreshold() const {
    // Five stages leave three between, so indices 0 to 3 give thresholds 0, 1/3, 2/3 and 1.
    // Without a prop, or with two stages or fewer, the divisor is held at 1 to avoid dividing by
    // zero.
    const auto* const prop = object->Get<Stageable>();
    const int between = prop ? static_cast<int>(prop->stages.size()) - 2 : 0;
    return static_cast<float>(_currentStageIndex) / std::max(between, 1);
}

void ProgressPoint::StepStage() {
    AdvanceStage();
    ++_currentStageIndex;
}

// Each value stops the work once, because the index moves past it. With 0.3 and 0.6, the visit
// that reaches 0.3 ends there and the next can run on to 0.6.
bool ProgressPoint::PassInterruption() {
    const bool due = _currentInterruptProgressIndex < interruptProgressValues.size() &&
                     progress >= interruptProgressValues[_currentInterruptProgressIndex];
    if (due) ++_currentInterruptProgressIndex;
    return due;
}

// The member pointer picks which of a helper's two animations to play, so one loop serves the
// start and the end of the work. Helpers that are not found are skipped.
void ProgressPoint::PlayForHelpers(std::string OperativeHelper::*animation, std::string_view usual) const {
    for (const OperativeHelper& helper : mainOperativeHelpers)
        if (Actor* figure = GetHelpingActor(helper.actorName))
            figure->PlayAnimation((helper.*animation).empty() ? usual : helper.*animation);
}

// Goes straight to the last stage, which stepping does not reach: at full progress the last
// threshold is 1, and Advance steps only when progress is above it.
void ProgressPoint::OnFullProgress() {
    ShowBar(false);
    M::EM()->OnProgressPointComplete(this);
    if (auto* const prop = object->Get<Stageable>()) prop->SetStage(static_cast<int>(prop->stages.size()) - 1);
}

void ProgressPoint::ShowBar(bool shown) const {
    if (progressBar) progressBar->object->SetActive(shown);
}
