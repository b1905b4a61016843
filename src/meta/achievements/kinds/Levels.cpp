// Achievements about winning levels.

#include <algorithm>

#include "core/EventManager.h"
#include "engine/base/Enum.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "meta/achievements/Achievement.h"
#include "meta/achievements/kinds/SavedLevels.h"

namespace {

// Compares whole texts. An empty list holds nothing, not even an empty text.
bool Holds(const std::vector<std::string>& texts, std::string_view text) { return std::ranges::count(texts, text) > 0; }

// `LevelComplete` is also raised for a gameplay that ends below its goal.
bool IsWon() { return !M::LM()->gameplayStarted || M::LM()->IsLevelCompleted(); }

}  // namespace

// Counts completed levels that are chosen by name or, without names, by type. Saved records supply
// the value to expect, while the events count wins as they happen. Both go through
// `IsLevelConsidered`, so a change there affects both.
class AchievementCompleteLevel : public Achievement {
public:
    // `First` trusts the flag of the event, `Replay` needs what was noted when the level started,
    // and `Any` takes each win as it comes.
    enum class CompleteCondition { First, Replay, Any };

    std::vector<std::string> levelNames;
    std::vector<std::string> levelTypes;  // without names
    CompleteCondition completeCondition = CompleteCondition::First;

    static void Describe(Class<AchievementCompleteLevel>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementCompleteLevel::levelNames>();
        table.Field<&AchievementCompleteLevel::levelTypes>();
        table.Field<&AchievementCompleteLevel::completeCondition>();
    }

    int GetExpectedValue() const override {
        if (completeCondition == CompleteCondition::Replay) return 0;  // nobody has kept count
        // A record tells that a level was completed, not how often. Under `Any`, three wins of one
        // level add 1 here, though the event counts each of them.
        return SumOfSavedLevels([this](const std::string& id, const PlayerProfile::LevelData& level) {
            return level.completed && IsLevelConsidered(id);
        });
    }

private:
    void SubscribeToEvents() override {
        // A win that missed the objective has not completed the level, but it has brought a star.
        Listen(Events().LevelStarted, [this](const std::string& id) {
            // Has to be noted at the start, while the record still shows the time before this
            // attempt. Once the win is reported, it could no longer be told from an earlier one.
            _wasWonBefore = PlayerProfile::GetDifficultyFromStars(M::PP()->GetLevelData(id).get()) > 0;
        });
        Count(Events().LevelComplete, [this](const std::string& id, bool isFirst, const auto&) {
            // Both conditions apply whatever `completeCondition` says, so the cases below deal
            // with wins of considered levels.
            if (!IsWon() || !IsLevelConsidered(id)) return false;
            switch (completeCondition) {
                case CompleteCondition::First:
                    return isFirst;
                case CompleteCondition::Replay:
                    return _wasWonBefore;
                case CompleteCondition::Any:
                    return true;
            }
            // Reached only with a value that is none of the three conditions.
            return false;
        });
    }

    bool IsLevelConsidered(const std::string& id) const {
        // Names take precedence: once a single one is given, `levelTypes` is no longer looked at.
        // With both lists empty, no level is considered.
        return levelNames.empty() ? Holds(levelTypes, PlayerProfile::GetLevelType(id)) : Holds(levelNames, id);
    }

    std::string GetAchievementType() const override {
        // The types "A" and "B" with `First` end in "_AB_First". Without types the two underscores
        // meet, as in "__First".
        return Concat(Achievement::GetAchievementType(), '_', Join(levelTypes, ""), '_', EnumName(completeCondition));
    }

    // Written when a level starts and read when it is complete, so it holds for one attempt at a
    // time.
    bool _wasWonBefore = false;  // the level that is played
};
template class Registered<AchievementCompleteLevel>;

// The event is also raised for a skipped tutorial, which must not count.
class AchievementCompleteTutorial : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().TutorialFinished, [](bool skipped) { return !skipped; });
    }
};
template class Registered<AchievementCompleteTutorial>;

// Wins one after the other.
class AchievementWinLevels : public Achievement {
protected:
    // Works with an event of any signature, since both handlers ignore its arguments. Wins add up
    // until `end` is raised, and the next win begins a new run.
    void CountWinsUntil(auto& end) {
        Count(Events().LevelComplete, [](const auto&...) { return IsWon(); });
        Listen(end, [this](const auto&...) {
            ResetCount();
            // Saves after the reset; the other way round, the profile would be written while the
            // old run still stood.
            M::PP()->Save();
        });
    }
};

// A failed level ends the run, a new day does not.
class AchievementWinLevelsInRow : public AchievementWinLevels {
    void SubscribeToEvents() override { CountWinsUntil(Events().LevelFailed); }
};
template class Registered<AchievementWinLevelsInRow>;

// A failed level leaves the count as it is; the new day starts it over.
class AchievementWinLevelsInDay : public AchievementWinLevels {
    void SubscribeToEvents() override { CountWinsUntil(Events().NewDay); }
};
template class Registered<AchievementWinLevelsInDay>;

class AchievementWinLevelAfterUsingBooster : public Achievement {
public:
    std::string boosterId;

    static void Describe(Class<AchievementWinLevelAfterUsingBooster>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementWinLevelAfterUsingBooster::boosterId>();
    }

private:
    void SubscribeToEvents() override {
        Count(Events().LevelComplete, [this](const auto&...) {
            // Needs both checks: the flag tells that a booster was used in the level, the id tells
            // which one was chosen. Choosing the right booster without using it does not count.
            return IsWon() && M::LM()->boosterWasUsed && M::BoosterManager()->choosenBoosterId == boosterId;
        });
    }
};
template class Registered<AchievementWinLevelAfterUsingBooster>;
