// Achievements about what can be completed between the levels.

#include <algorithm>

#include "core/C.h"
#include "core/EventManager.h"
#include "core/config/ConfigManager.h"
#include "data/profile/Slot.h"
#include "engine/data/Class.h"
#include "meta/achievements/Achievement.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "meta/achievements/kinds/SavedLevels.h"

// Counts the purchase that leaves nothing unbought. `Collectible::Purchase` works the flag out
// after it has recorded the purchase, so the last keepsake is already included.
class AchievementPurchaseAllCollectibles : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().CollectiblePurchased,
              [](const Collectible*, bool allCollectiblesPurchased) { return allCollectiblesPurchased; });
    }
};
template class Registered<AchievementPurchaseAllCollectibles>;

// Ignores the string that the event carries and asks the configuration about the whole list, so no
// tally is kept here.
class AchievementUnlockAllStoryAchievements : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().StoryAchievementUnlocked,
              [](const std::string&) { return M::CFG()->storyAchievementsConfig->AllStoryAchievementsUnlocked(); });
    }
};
template class Registered<AchievementUnlockAllStoryAchievements>;

// Watch story scenes to their end for the first time.
class AchievementWatchCutscenes : public Achievement {
public:
    std::vector<std::string> levelTypes;  // "CS": the game's intro and outro

    static void Describe(Class<AchievementWatchCutscenes>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementWatchCutscenes::levelTypes>();
    }

    // The game's own scenes are flags of the slot, not of a level, so they are added to the sum
    // under their own tag. With that tag and a level's type both listed, a slot at 2 and 2 and one
    // such level at 2 and 1 give 2 + 1 = 3.
    int GetExpectedValue() const override {
        const PlayerProfile::Slot& slot = M::PP()->GetSelectedSlot();
        const int ofGame = WatchedOf(C::CUTSCENE_TAG, slot.introIsWatched, slot.outroIsWatched);
        return ofGame + SumOfSavedLevels([this](const std::string& id, const PlayerProfile::LevelData& level) {
                   return WatchedOf(PlayerProfile::GetLevelType(id), level.introWatched, level.outroWatched);
               });
    }

private:
    void SubscribeToEvents() override {
        // The filter is the same as for the saved scenes, so both ways of counting agree on the
        // level types.
        Count(Events().CutsceneWatchedFirstTime,
              [this](const std::string&, TimelineType, const std::string& levelType) {
                  return IsLevelConsidered(levelType);
              });
    }

    // A scene adds 1 when its value is exactly 2. An intro at 2 and an outro at 1 give 1; a type
    // that is not listed gives 0.
    int WatchedOf(std::string_view levelType, int intro, int outro) const {
        constexpr int TO_THE_END = 2;
        return IsLevelConsidered(levelType) ? (intro == TO_THE_END) + (outro == TO_THE_END) : 0;
    }
    // An empty list matches no type, so `levelTypes` has to be filled for anything to count.
    bool IsLevelConsidered(std::string_view levelType) const { return std::ranges::count(levelTypes, levelType) > 0; }
};
template class Registered<AchievementWatchCutscenes>;
