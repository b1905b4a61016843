#pragma once

#include <filesystem>
#include <optional>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class EventManager;
class Sprite;

// Something that the player can reach over many levels, in one stage or several. A kind says in `SubscribeToEvents`
// what it counts, and the folder `kinds` has them all.
class Achievement : public Component {
public:
    struct Stage {
        static constexpr Vec2 ICON_SIZE{500, 500};

        Asset<Sprite> LoadIcon() const;  // at once, where a row of the list reads it in the background

        std::string iconFileName;  // in `IconsDirectory()`
        int goal = 1;

        static void Describe(Class<Stage>& table);
    };

    static std::filesystem::path IconsDirectory();  // of this edition, below the streaming assets

    void Init();                   // once: names its type, and begins to listen
    void UnsubscribeFromEvents();  // and ends that
    void Load();                   // from the selected slot
    void LoadState(int savedCount, bool wasSeen);

    void Score(int score, bool showPopup);
    void UpdateState(bool showPopup);                    // unlocks the stage that the count has reached
    void Fix() { ScoreUntilFixed(GetExpectedValue()); }  // raises a count that lags behind the saved results
    void ScoreUntilFixed(int expectedValue);
    virtual int GetExpectedValue() const { return 0; }

    virtual std::string MessageTitle() const { return title; }
    std::string TrimmedTitle() const;
    bool Complete() const { return !_target; }
    const Stage* TargetStage() const { return _target ? &stages[*_target] : nullptr; }
    int ReachedStages() const;  // by the count

    // Free-to-play: the count waits at the goal of the first stage whose reward is not yet claimed.
    bool HasRewardToClaim() const;

    std::vector<Stage> stages;  // by rising goal
    std::string title;          // part of its type, so that a new title starts it over
    std::string description;    // a text id
    std::string type;           // its key in the profile
    int count = 0;
    bool seen = false;  // the player has seen the last unlock

    static void Describe(Class<Achievement>& table);

protected:
    void OnDestroyed() override { UnsubscribeFromEvents(); }
    virtual void SubscribeToEvents() {}
    virtual std::string GetAchievementType() const;
    virtual void SendUnlockEvent();
    virtual void ShowMessagePopup();

    static EventManager& Events();

    template <class... Args>
    void Listen(Event<Args...>& event, auto handler) {
        event.Subscribe(&*_listening, std::move(handler));
    }

    // Each raise of the event adds what `amount` makes of its arguments: a number, or 1 where something holds.
    template <class... Args>
    void Count(Event<Args...>& event, auto amount) {
        Listen(event, [this, amount](Args... arguments) {
            if (const int score = amount(arguments...)) Score(score, true);
        });
    }
    template <class... Args>
    void CountEach(Event<Args...>& event) {
        Count(event, [](const Args&...) { return 1; });
    }

    void ResetCount();  // unless it is at rest, so that nothing earned is lost

private:
    void Unlock(bool showPopup);
    bool IsAtRest() const { return Complete() || HasRewardToClaim(); }  // nothing counts
    const Stage* StageToClaim() const;                                  // none when every reward is claimed
    std::optional<size_t> TargetByProgress() const;

    std::optional<Tracked> _listening;  // what it is subscribed as, from `Init` to `UnsubscribeFromEvents`
    std::optional<size_t> _target;      // the stage in progress; none also until a slot was read
};
