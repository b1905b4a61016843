#pragma once

#include <optional>

#include "engine/base/Event.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class EventManager;
class Sprite;

// A level's second goal, besides its score: it counts towards a goal, or waits for something forbidden. A kind says in
// `Start` what it listens to, and is heard until it is complete or cleared.
class SideObjective : public Component {
public:
    void Init();  // when the gameplay starts
    void Score();
    void CheckSuccess();            // at its goal it is met
    void Complete(bool succeeded);  // in free-to-play a failure fails the level
    void Clear();

    bool IsComplete() const { return _complete; }
    int Count() const { return _count; }
    std::string GetObjectiveDescription() const;                                         // translated
    std::string GetObjectivesName() const;                                               // of its kind
    virtual bool CountsOrdersOf(std::string_view /*guestName*/) const { return false; }  // then no bubble does

    bool success = false;
    bool succeedAtTimelineEnd = false;  // it is met when the script ends and it has not failed

    std::string description;  // a text id
    Asset<Sprite> icon;
    int goal = 1;
    int reward = 0;  // score; in free-to-play the master value "pointsForSideObjective" holds
    bool showProgressText = true, showProgressBar = true;

    static void Describe(Class<SideObjective>& table);

protected:
    virtual void Prepare() {}  // before the panel shows it
    virtual void Start() {}
    virtual void OnCompleted() {}

    template <class... Args>
    void Listen(Event<Args...>& event, auto handler) {
        event.Subscribe(&*_running, std::move(handler));
    }

    // The objective is not to let `isBreach` hold for any raise of the event.
    template <class... Args>
    void Forbid(Event<Args...>& event, auto isBreach) {
        succeedAtTimelineEnd = true;
        Listen(event, [this, isBreach](Args... arguments) {
            if (isBreach(arguments...)) Complete(false);
        });
    }

    // Each raise of the event for which `counts` holds is a step towards the goal.
    template <class... Args>
    void CountEach(Event<Args...>& event, auto counts) {
        Listen(event, [this, counts](Args... arguments) {
            if (counts(arguments...)) Score();
        });
    }

    void OnDestroyed() override { UnsubscribeFromEvents(); }

    static EventManager& Events();
    bool IsRunning() const { return _running.has_value(); }
    static bool TimeRuns();  // not while a minigame is played
    static void ShowProgress(float fraction);
    static bool IsListed(const std::vector<std::string>& names, const Component* thing);  // no names: anything is
    static bool IsNamed(const Component* thing, std::string_view name);

private:
    void Reward() const;
    void UnsubscribeFromEvents();

    std::optional<Tracked> _running;  // what it is subscribed as, from `Init` until it is complete or cleared
    int _count = 0;
    bool _complete = false;
};
