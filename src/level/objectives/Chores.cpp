// Side objectives about things in the place that want looking after, or finding.

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Slider.h"
#include "level/LevelManager.h"
#include "level/objectives/TimeoutSideObjective.h"
#include "level/props/Stageable.h"
#include "world/actors/Actor.h"
#include "world/stations/ProgressPoint.h"

// Find so many hidden objects.
class SideObjectiveHOPA : public SideObjective {
private:
    void Start() override {
        // There is no filter: whichever object is found, it counts.
        CountEach(Events().HiddenObjectFound, [](HiddenObject*) { return true; });
    }
};
template class Registered<SideObjectiveHOPA>;

// Finish so many long pieces of work. They are there only while this objective is.
class SideObjectiveFillNProgressBars : public SideObjective {
public:
    enum class ProgressDisplayType { Discrete, Continous };  // the bar counts pieces, or follows the work

    std::vector<std::string> progressBarNames;
    ProgressDisplayType progressDisplayType = ProgressDisplayType::Discrete;
    bool hideOnFail = true;

    static void Describe(Class<SideObjectiveFillNProgressBars>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveFillNProgressBars::progressBarNames>();
        table.Field<&SideObjectiveFillNProgressBars::progressDisplayType>();
        table.Field<&SideObjectiveFillNProgressBars::hideOnFail>();
    }

private:
    void Start() override {
        // Emptied first, so that another start does not list a point twice and skew the mean.
        _points.clear();
        for (ProgressPoint* point : M::LM()->progressPoints)
            if (point && IsListed(progressBarNames, point)) _points.push_back(point);
        ShowPoints(true);
        // The handler does not ask which point changed, so a change at an unlisted one also sends
        // the progress again, with the mean of the listed ones.
        Listen(Events().ProgressPointValueChange, [this] { TellProgress(); });
        Listen(Events().ProgressPointComplete, [this](ProgressPoint* point) {
            if (!IsListed(progressBarNames, point)) return;
            Score();
            TellProgress();
        });
    }

    void OnCompleted() override {
        // After a success the points are left as they are; only a failure can take them away.
        if (!success && hideOnFail) ShowPoints(false);
    }

    void ShowPoints(bool shown) const {
        for (ProgressPoint* point : _points)
            if (point) point->Show(shown);
    }

    void TellProgress() {
        float mean = 0;
        // Each point adds its share: two points at 0.5 and 1.0 give 0.25 + 0.5 = 0.75, told as 75
        // of 100. A null entry adds nothing but still counts in the size. With no points the loop
        // body never runs, so nothing is divided by zero.
        for (const ProgressPoint* point : _points)
            if (point) mean += point->progress / _points.size();
        // Only the bar depends on the display type; the event below goes out for both.
        if (progressDisplayType == ProgressDisplayType::Continous) ShowProgress(mean);
        Events().OnSideObjectiveProgress(this, static_cast<int>(mean * 100), 100);
    }

    std::vector<Ref<ProgressPoint>> _points;
};
template class Registered<SideObjectiveFillNProgressBars>;

// Somebody has to be sent to a prop in time, whenever it reaches a stage.
class SideObjectiveChangeStageBeforeTimeout : public TimeoutSideObjective {
public:
    std::string stageableName;
    int triggerStageIndex = 0;            // starts the countdown
    int resetStageIndex = 0;              // ends and refills it
    bool displayTimeoutOnSlider = false;  // on the first one below the prop
    // Played on the prop's actor when the objective fails; empty plays none.
    std::string stageableOnFailAnimation;

    static void Describe(Class<SideObjectiveChangeStageBeforeTimeout>& table) {
        table.Base<TimeoutSideObjective>();
        table.Field<&SideObjectiveChangeStageBeforeTimeout::stageableName>();
        table.Field<&SideObjectiveChangeStageBeforeTimeout::triggerStageIndex>();
        table.Field<&SideObjectiveChangeStageBeforeTimeout::resetStageIndex>();
        table.Field<&SideObjectiveChangeStageBeforeTimeout::displayTimeoutOnSlider>();
        table.Field<&SideObjectiveChangeStageBeforeTimeout::stageableOnFailAnimation>();
    }

private:
    void Start() override {
        TimeoutSideObjective::Start();
        Listen(Events().StageableChanged, [this](Stageable* prop, int stage) {
            if (IsNamed(prop, stageableName)) OnStage(*prop, stage);
        });
        // Sending somebody to a slave of the prop stops the timer just as sending them to the prop
        // itself does. The timer is not refilled here; that is left to the reset stage.
        Listen(Events().OperativeTargetAdded, [this](OperativeTarget* station, Operative*) {
            const auto* const slave = station->object->Get<SlaveStageable>();
            if (IsNamed(station, stageableName) || (slave && IsNamed(slave->master, stageableName))) StopTimer();
        });
    }

    void OnStage(const Stageable& prop, int stage) {
        // The prop becomes known only by its first stage change. Its slider is looked up once, at
        // that moment, and hidden until a countdown shows it.
        if (!_prop) {
            _prop = prop.object;
            if (displayTimeoutOnSlider) _slider = _prop->FindBelow<Slider>(Reach::Everything);
            ShowSlider(false);
        }
        if (stage == resetStageIndex) {  // also by somebody who was on the way before the countdown began
            ShowSlider(false);
            StopTimer();
            ResetTimer();
        }
        // Not an else: with both indices at their default 0, stage 0 stops and refills the timer
        // and then starts it again. With trigger 2 and reset 0, stage 2 starts it, stage 1 changes
        // nothing, and stage 0 stops and refills it.
        if (stage == triggerStageIndex) {
            ShowSlider(true);
            StartTimer();
        }
    }

    void OnFrame() override {
        TimeoutSideObjective::OnFrame();
        // The time left is handed over unscaled, and outside the countdown the slider keeps its
        // last value.
        if (_slider && IsCountingDown()) _slider->SetValue(TimeLeft());
    }

    void OnCompleted() override {
        ShowSlider(false);
        // Still null if the prop never changed its stage while this objective listened.
        if (!_prop) return;
        // The prop's tap area is switched off after success and failure alike; the animation is
        // for failure alone.
        if (auto* const tapArea = _prop->Get<Collider>()) tapArea->SetEnabled(false);
        if (Actor* const actor = _prop->Get<Actor>(); actor && !success && !stageableOnFailAnimation.empty())
            actor->PlayAnimation(stageableOnFailAnimation, true);
    }

    void ShowSlider(bool shown) const {
        if (_slider) _slider->object->SetActive(shown);
    }

    // Both are null until OnStage first sees the prop. The slider stays null if none is wanted or
    // found, so each use has to test it.
    Ref<Object> _prop;
    Ref<Slider> _slider;
};
template class Registered<SideObjectiveChangeStageBeforeTimeout>;
