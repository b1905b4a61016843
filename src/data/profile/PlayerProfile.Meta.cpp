/*
 * Keeps the daily tasks, achievements and collectibles of the selected save slot. Methods fetch
 * that slot afresh through GetSelectedSlot, so after a change of slot they work on the new
 * player's data. Unlocked and seen achievements, purchases and collectible prices are saved at
 * once. Daily tasks, achievement scores and stage rewards change in memory and wait for a later
 * save.
 */
#include <algorithm>

#include "data/profile/AddCapped.h"
#include "data/profile/Slot.h"
#include "meta/daily/DailyTasksManager.h"

using IdSet = PlayerProfile::IdSet;
using IdSelection = PlayerProfile::IdSelection;

namespace {

constexpr size_t TASKS_A_DAY = 3;

// std::ssize is signed, so the comparison with an int stays signed too. An empty list has no valid
// index.
bool IsWithin(const auto& list, int index) { return index >= 0 && index < std::ssize(list); }

// A saved number outside the range is moved to the nearer end, so callers get a difficulty between
// Easy and Hard.
DailyTaskDifficulty AsDifficulty(int saved) {
    return std::clamp(DailyTaskDifficulty(saved), DailyTaskDifficulty::Easy, DailyTaskDifficulty::Hard);
}

// The set is taken by value: RemoveIf strips the copy, and the slot keeps its story achievements.
IdSelection WithoutStory(IdSet types) {
    types.RemoveIf(PlayerProfile::IsStoryAchievement);
    return IdSelection::Copy(std::move(types));
}

}  // namespace

// Gives nothing unless both lists hold exactly three entries, so three ids with two difficulties
// count as no tasks at all. The index is handed on as stored and may lie past the last task.
std::optional<PlayerProfile::DailyTasks> PlayerProfile::GetDailyTasks() const {
    const Slot& slot = GetSelectedSlot();
    if (slot.dailyTasksDifficulties.size() != TASKS_A_DAY || slot.dailyTasks.size() != TASKS_A_DAY) return {};
    DailyTasks tasks{slot.dailyTasks, {}, slot.currentDailyTaskIndex, slot.currentDailyTaskProgress};
    for (const int saved : slot.dailyTasksDifficulties) tasks.difficulties.push_back(AsDifficulty(saved));
    return tasks;
}

void PlayerProfile::SetNewDailyTasks(const Ids& ids, const std::vector<DailyTaskDifficulty>& difficulties) {
    Slot& slot = GetSelectedSlot();
    slot.dailyTasks = ids;
    slot.dailyTasksDifficulties.clear();
    for (const DailyTaskDifficulty difficulty : difficulties)
        slot.dailyTasksDifficulties.push_back(static_cast<int>(difficulty));
    // Keeps both lists equally long, as GetDailyTasks demands. Three ids with two difficulties get
    // a third entry of 0; a fourth difficulty would be cut off.
    slot.dailyTasksDifficulties.resize(ids.size());
    slot.currentDailyTaskIndex = slot.currentDailyTaskProgress = 0;
    slot.allCompletedRewardTaken = false;
}

// Swaps the id alone. Difficulty, index and progress stay, and a position outside the list is
// ignored.
void PlayerProfile::ChangeDailyTask(int position, std::string_view taskId) {
    Ids& tasks = GetSelectedSlot().dailyTasks;
    if (IsWithin(tasks, position)) tasks[position] = taskId;
}

std::string PlayerProfile::GetCurrentDailyTaskId() const {
    const Slot& slot = GetSelectedSlot();
    return IsWithin(slot.dailyTasks, slot.currentDailyTaskIndex) ? slot.dailyTasks[slot.currentDailyTaskIndex] : "";
}

DailyTaskDifficulty PlayerProfile::GetCurrentDailyTaskDifficulty() const {
    const Slot& slot = GetSelectedSlot();
    if (!IsWithin(slot.dailyTasksDifficulties, slot.currentDailyTaskIndex)) return DailyTaskDifficulty::Easy;
    return AsDifficulty(slot.dailyTasksDifficulties[slot.currentDailyTaskIndex]);
}

// The index is not held to the length of the list. After the third of three tasks it goes from 2
// to 3, where the getters above answer with an empty id and Easy. Progress is left as it was, so
// the caller has to reset it.
void PlayerProfile::IncrementDailyTaskIndex() { AddCapped(GetSelectedSlot().currentDailyTaskIndex, 1); }
void PlayerProfile::SetDailyTaskProgress(int progress) { GetSelectedSlot().currentDailyTaskProgress = progress; }
bool PlayerProfile::IsAllCompletedRewardTaken() const { return GetSelectedSlot().allCompletedRewardTaken; }
void PlayerProfile::SetAllCompletedRewardTaken(bool taken) { GetSelectedSlot().allCompletedRewardTaken = taken; }
bool PlayerProfile::IsDailyTaskChanged() const { return GetSelectedSlot().currentDailyTaskChanged; }
void PlayerProfile::SetCurrentDailyTaskChanged(bool changed) { GetSelectedSlot().currentDailyTaskChanged = changed; }

bool PlayerProfile::IsStoryAchievement(std::string_view type) { return type.starts_with("StoryAchievement"); }
const PlayerProfile::Counts& PlayerProfile::GetAchievements() const { return GetSelectedSlot().achievements; }

// Adds to the score there is, where SetAchievementScore replaces it.
void PlayerProfile::AddAchievementScore(std::string_view type, int score) {
    AddCapped(GetSelectedSlot().achievements[type], score);
}

void PlayerProfile::SetAchievementScore(std::string_view type, int score) {
    GetSelectedSlot().achievements.Set(type, score);
}

void PlayerProfile::UnlockAchievement(std::string_view type) {
    GetSelectedSlot().unlockedAchievements.Add(type);
    Save();
}

void PlayerProfile::OnAchievementSeen(std::string_view type) {
    GetSelectedSlot().seenAchievements.Add(type);
    Save();
}

IdSelection PlayerProfile::GetUnlockedAchievements(bool includeStory) const {
    const IdSet& unlocked = GetSelectedSlot().unlockedAchievements;
    return includeStory ? IdSelection::Live(unlocked) : WithoutStory(unlocked);
}

IdSelection PlayerProfile::GetSeenAchievements(bool includeStory) const {
    const IdSet& seen = GetSelectedSlot().seenAchievements;
    return includeStory ? IdSelection::Live(seen) : WithoutStory(seen);
}

// -1 means that no stage reward was taken yet, since 0 already stands for the first stage.
int PlayerProfile::GetStageRewardTakenOfAchievement(std::string_view type) const {
    return GetSelectedSlot().achievementsStageRewardsTaken.Get(type, -1);
}

void PlayerProfile::IncreaseStageRewardTakenOfAchievement(std::string_view type) {
    Counts& taken = GetSelectedSlot().achievementsStageRewardsTaken;
    // Add leaves an existing entry alone. A missing one starts at -1 and becomes 0 on the next
    // line; an entry of 0 goes to 1.
    taken.Add(type, -1);
    AddCapped(taken[type], 1);
}

const IdSet& PlayerProfile::GetPurchasedCollectibles() const { return GetSelectedSlot().purchasedCollectibles; }

void PlayerProfile::PurchaseCollectible(std::string_view name) {
    GetSelectedSlot().purchasedCollectibles.Add(name);
    Save();
}

// Takes the lowest of the general price and the prices whose level is completed. With a general
// price of 500, a completed level at 300 and an uncompleted one at 200, the answer is 300.
int PlayerProfile::GetCheapestCollectiblePrice() const {
    const Slot& slot = GetSelectedSlot();
    int cheapest = slot.cheapestCollectiblePrice;
    for (const auto& [level, price] : slot.collectiblePricesByLevel)
        if (IsLevelCompleted(level)) cheapest = std::min(cheapest, price);
    return cheapest;
}

void PlayerProfile::SetCheapestCollectiblePrice(int price, Counts pricesByLevel) {
    GetSelectedSlot().cheapestCollectiblePrice = price;
    GetSelectedSlot().collectiblePricesByLevel = std::move(pricesByLevel);
    Save();
}
