#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/resources/Resources.h"

class EventManager;
class Sprite;
enum class DailyTaskDifficulty;

// What the player is asked to do today. It counts what happens towards a goal, and the profile keeps the count. A kind
// says in `Start` what it counts; DailyTaskKinds.cpp lists them.
class DailyTask : public Tracked {
public:
    struct Terms {
        std::string id;
        DailyTaskDifficulty difficulty{};
        std::vector<std::string> parameters;  // the goal, and for some kinds what counts towards it
        int progress = 0;
    };

    // By the name of its class; none for an unknown one.
    static std::unique_ptr<DailyTask> Create(std::string_view kind);

    void Activate(Terms terms, bool firstActivated);
    void IncreaseProgress() { IncreaseProgressByValue(1); }
    void IncreaseProgressByValue(int value);
    void ResetProgress();

    virtual Asset<Sprite> GetIcon() const;  // none: that of its record

    const std::string& Id() const { return _terms.id; }
    DailyTaskDifficulty Difficulty() const { return _terms.difficulty; }
    int Goal() const { return _goal; }
    int CurrentProgress() const { return _terms.progress; }
    bool IsCompleted() const { return _terms.progress >= _goal; }

protected:
    virtual void Start(const std::string& argument) = 0;  // the second parameter, or empty

    // Each raise of the event adds what `amountOf` answers, until the goal is reached.
    template <class... Args>
    void Count(Event<Args...>& event, auto amountOf) {
        event.Subscribe(this, [this, amountOf](Args... arguments) { IncreaseProgressByValue(amountOf(arguments...)); });
    }

    static EventManager& Events();
    void TellOfBadArgument(std::string_view argument) const;

private:
    Terms _terms;
    int _goal = 0;
};
