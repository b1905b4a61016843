#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

struct AnimatorController;
class AnimatedFields;
class Playhead;
struct StepOutcome;

enum class ParameterKind { Trigger, Flag, Integer, Number };

// Plays a controller on its object and those below it. Disabled, it keeps its state and still takes parameters.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    // A name that the controller lacks is ignored. A trigger waits until one transition takes it.
    void SetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 1); }
    void ResetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 0); }
    void SetFlag(std::string_view name, bool value) { Set(name, ParameterKind::Flag, value); }
    void SetInteger(std::string_view name, int value) { Set(name, ParameterKind::Integer, value); }
    void SetNumber(std::string_view name, float value) { Set(name, ParameterKind::Number, value); }
    bool HasParameter(std::string_view name, ParameterKind kind) const;

    // Puts back what it has written and returns to the default states and parameters; so does deactivating the object.
    void Rebind();

    // Starts a state from its beginning, in whichever layer has it.
    void Play(std::string_view state);

    // Of the state that plays now; a trigger changes it only in the animators' step of the frame.
    std::string_view StateName(int layer = 0) const;

    const Asset<AnimatorController>& Controller() const { return _controller; }
    void SetController(Asset<AnimatorController> controller);  // rebinds

    // Logs every track and event of the controller that finds nothing here, as playing each state would.
    void Verify();

    float speed = 1;
    float startAt = 0;  // seconds into the default states, so that like things do not move in step
    bool realTime = false;

    static void StepAll();
    static void Describe(Class<Animator>& table);

protected:
    void OnCreated() override;
    void OnDeactivated() override { Rebind(); }

private:
    void Set(std::string_view name, ParameterKind kind, double value);
    void Step();
    void Write(const StepOutcome& outcome);
    void Announce(StepOutcome& outcome, const AnimatorController& controller);

    Asset<AnimatorController> _controller;
    std::vector<double> _parameters;
    std::vector<Playhead> _playheads;  // one a layer
    std::shared_ptr<AnimatedFields> _fields;
    int _rebinds = 0;     // lets a step notice one from inside a call that it made
    bool _fresh = true;   // no step since the last rebind
    bool _awake = false;  // false once every layer stands at its end and no parameter has changed since
};
