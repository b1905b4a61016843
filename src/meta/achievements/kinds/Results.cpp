// Achievements about what can be had in each level: its stars, the critter and the side objective.

#include <algorithm>

#include "core/C.h"
#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "level/MinigameTimeManagement.h"
#include "meta/achievements/Achievement.h"
#include "meta/achievements/kinds/SavedLevels.h"

using LevelData = PlayerProfile::LevelData;

// Counts what is had for the first time in a level.
class AchievementOfResults : public Achievement {
public:
    // Turns a saved record into the same five flags that the event delivers, so a derived class
    // states its rule once, in `CountOf`. Being final keeps the two ways of counting together.
    int GetExpectedValue() const final {
        return SumOfSavedLevels([this](const std::string& id, const LevelData& level) {
            // Levels of this type add nothing to the saved sum, whatever their record holds.
            if (PlayerProfile::GetLevelType(id) == C::MYSTERY_LOCATION_TAG) return 0;
            const auto& stars = level.stars;
            // Zero already means had; a negative value means not yet. Stars of 0, 4 and -1, a
            // critter of -1 and a diamond of 0 become yes, yes, no, no, yes. The order has to be
            // that of `Results`.
            return CountOf({stars[0] >= 0, stars[1] >= 0, stars[2] >= 0, level.critter >= 0, level.diamond >= 0});
        });
    }

protected:
    using Results = std::array<bool, 5>;  // stars 1 to 3, critter, side objective

    // Tells how many of the five flags count for this achievement. It is called with saved flags
    // as well as with those of a level just completed, so it must depend on nothing but the flags.
    virtual int CountOf(const Results& results) const = 0;

private:
    void SubscribeToEvents() final {
        Count(Events().LevelComplete,
              [this](const std::string&, bool, const Results& earned) { return CountOf(earned); });
    }
};

class AchievementGetStars : public AchievementOfResults {
public:
    int requiredStars = 3;  // which of the three: 1, 2 or 3

    static void Describe(Class<AchievementGetStars>& table) {
        // Names `Achievement` as the base because `AchievementOfResults` has no fields of its own
        // to describe.
        table.Base<Achievement>();
        table.Field<&AchievementGetStars::requiredStars>();
    }

private:
    // The clamp keeps the index between 0 and 2: a setting of 2 reads the second flag, 0 is taken
    // as 1, and 7 as 3.
    int CountOf(const Results& results) const override { return results[std::clamp(requiredStars, 1, 3) - 1]; }
    // Gives each star a type of its own: a setting of 2 ends in "_2".
    std::string GetAchievementType() const override {
        return Concat(Achievement::GetAchievementType(), '_', requiredStars);
    }
};
template class Registered<AchievementGetStars>;

class AchievementCrittersOnAllLevels : public AchievementOfResults {
    int CountOf(const Results& results) const override {
        // The index must point at the critter's place in `Results`, the fourth, because the saved
        // flags are put together in that order.
        return results[MinigameTimeManagement::CRITTER_DIAMOND_INDEX];
    }
};
template class Registered<AchievementCrittersOnAllLevels>;

class AchievementUniqueSideObjectives : public AchievementOfResults {
    int CountOf(const Results& results) const override {
        // Likewise this index must point at the fifth place, that of the side objective.
        return results[MinigameTimeManagement::SIDE_OBJECTIVE_DIAMOND_INDEX];
    }
};
template class Registered<AchievementUniqueSideObjectives>;

// All five of every level.
class AchievementEarnDiamonds : public AchievementOfResults {
    // Gives 0 to 5 for one level; two stars and the critter make 3.
    int CountOf(const Results& results) const override { return std::ranges::count(results, true); }
};
template class Registered<AchievementEarnDiamonds>;

// Find the critter, also where it has been found before.
class AchievementGetCritters : public Achievement {
public:
    int GetExpectedValue() const override {
        // A record knows one critter for a level, however often it was found. Three finds in the
        // same level count 3 by the event, but 1 here.
        return SumOfSavedLevels([](const std::string& id, const LevelData& level) {
            return level.critter >= 0 && PlayerProfile::GetLevelType(id) != C::MYSTERY_LOCATION_TAG;
        });
    }

private:
    void SubscribeToEvents() override { CountEach(Events().CritterFound); }
};
template class Registered<AchievementGetCritters>;

// Meet side objectives, also those that have been met before.
class AchievementBeatSideObjectives : public Achievement {
public:
    int GetExpectedValue() const override {
        // Asks for the completed level too: a side objective on record in a level that was not
        // completed adds nothing.
        return SumOfSavedLevels(
            [](const std::string&, const LevelData& level) { return level.completed && level.diamond >= 0; });
    }

private:
    void SubscribeToEvents() override {
        // The event also reports side objectives that were missed, which add nothing.
        Count(Events().SideObjectiveComplete, [](const SideObjective*, bool success) { return success; });
    }
};
template class Registered<AchievementBeatSideObjectives>;
