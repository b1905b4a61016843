#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "world/stations/InteractionType.h"

class Operative;

// What is done at the station on the same object. The station starts the action, asks whether it will succeed, lets
// the work time pass and ends it, also after a refusal.
class Mechanics : public Component {
public:
    using Action = std::function<void()>;

    InteractionType GetInteractionType() const;

    virtual bool TryActionStart(Operative* operative, Action onSuccess, Action onFail);
    virtual void OnActionStart(Operative* operative, Action onSuccess, Action onFail);  // drops the dish in the making
    virtual void OnActionEnd(Operative* /*operative*/) {}
    virtual bool PredictSuccess() const { return true; }
    virtual InteractionType GetFailInteractionType() const { return InteractionType::NoNo; }
    virtual InteractionType GetSuccessInteractionType() const { return InteractionType::Default; }
    virtual bool ActionIsFinished() const { return actionFinished; }

    bool actionFinished = false;
};
