#include "meta/daily/DailyTasksManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "map/overview/MapMenu.h"
#include "meta/daily/DailyTask.h"
#include "meta/daily/DailyTaskData.h"
#include "meta/daily/DailyTasksSheet.h"
#include "meta/economy/RewardManager.h"
#include "ui/UIManager.h"

template class Registered<DailyTasksManager>;

namespace {

constexpr int TASKS_A_DAY = 3;
constexpr std::string_view ALL_COMPLETED_REWARD = "dt_all_completed_reward";  // the type of its rows

// Those that the worksheet offers on at least one difficulty.
std::vector<std::string> Offered() {
    std::vector<std::string> ids;
    for (const DailyTaskData* data : ProfileContent::DailyTasks())
        if (!M::MM()->dailyTasksSheet->AvailableDifficultiesOfTask(data->id).empty()) ids.push_back(data->id);
    return ids;
}

std::string TakeOne(std::vector<std::string>& ids) {
    std::string& drawn = Random::Pick(ids);
    std::string id = std::move(drawn);
    ids.erase(ids.begin() + (&drawn - ids.data()));
    return id;
}

// One of the rows by lot.
std::vector<PlayerReward> ClaimForAll() {
    std::vector<const InGamePurchasesSheetData*> rows;
    for (const auto& [id, row] : M::MM()->inGamePurchasesSheet->rows)
        if (row.type == ALL_COMPLETED_REWARD) rows.push_back(&row);

    M::PP()->SetAllCompletedRewardTaken(true);
    if (rows.empty()) return {};
    return RewardManager::GrantContent(Random::Pick(rows)->content, "DailyTask", "RewardPlayerForCompletingAll");
}

}  // namespace

DailyTasksManager::~DailyTasksManager() = default;

void DailyTasksManager::OnFirstFrame() {
    M::EM()->PlayerProfileSelected.Subscribe(this, [this](const std::string&) {
        _current.reset();  // it counted for another player
        if (C::IF_ENABLE_FREE_TO_PLAY) ActivateCurrentDailyTask(false);
    });
}

bool DailyTasksManager::DailyTasksUnlocked() {
    return ProfileContent::HasReached(MainManager::Config->dailyTasksUnlockLevel);
}

// The day may have given the player tasks already, and the bar may call this more than once.
void DailyTasksManager::UnlockDailyTasks() {
    if (const Button* const button = M::UI()->mapMenu->dailyTasksButton) button->object->SetActive(true);
    if (!M::PP()->GetDailyTasks()) RandomizeAndActivateNewDailyTasks();
}

void DailyTasksManager::RandomizeAndActivateNewDailyTasks() {
    std::vector<std::string> candidates = Offered();
    if (std::ssize(candidates) < TASKS_A_DAY)
        return DebugManager::PromptError(
            "Can't randomize new daily tasks because less than 3 daily tasks are assigned in Balance Config.");

    PlayerProfile::Ids ids;
    std::vector<DailyTaskDifficulty> difficulties;
    for (int i = 0; i < TASKS_A_DAY; ++i) {
        ids.push_back(TakeOne(candidates));
        const auto available = M::MM()->dailyTasksSheet->AvailableDifficultiesOfTask(ids.back());
        difficulties.push_back(Random::Pick(available));
    }
    M::PP()->SetNewDailyTasks(ids, difficulties);
    M::PP()->SetCurrentDailyTaskChanged(false);
    M::PP()->ForcedSave();
    ActivateCurrentDailyTask(true);
}

// One that already counts for this player goes on as it is.
void DailyTasksManager::ActivateCurrentDailyTask(bool activatedForFirstTime) {
    const auto tasks = M::PP()->GetDailyTasks();
    const std::string id = M::PP()->GetCurrentDailyTaskId();
    const DailyTaskDifficulty difficulty = M::PP()->GetCurrentDailyTaskDifficulty();
    if (_current && !activatedForFirstTime && _current->Id() == id && _current->Difficulty() == difficulty && tasks &&
        _current->CurrentProgress() == tasks->currentProgress)
        return;

    _current.reset();
    const DailyTaskData* const data = tasks && !id.empty() ? GetDailyTaskData(id) : nullptr;
    if (!data) return;
    _current = data->GetTaskInstance();
    if (_current)
        _current->Activate(
            {id, difficulty, M::MM()->dailyTasksSheet->GetParamsOfTask(id, difficulty), tasks->currentProgress},
            activatedForFirstTime);
}

void DailyTasksManager::ChangeDailyTask(int position) {
    const auto tasks = M::PP()->GetDailyTasks();
    if (!tasks || position < 0 || position >= TASKS_A_DAY) return;
    std::vector<std::string> others = Offered();
    std::erase_if(others, [&](const std::string& id) {
        return std::ranges::count(tasks->ids, id) > 0 ||
               M::MM()->dailyTasksSheet->GetParamsOfTask(id, tasks->difficulties[position]).empty();
    });
    if (others.empty()) return;

    M::PP()->ChangeDailyTask(position, Random::Pick(others));
    M::PP()->SetCurrentDailyTaskChanged(true);
    M::PP()->SetDailyTaskProgress(0);
    M::PP()->ForcedSave();
    ActivateCurrentDailyTask(true);
}

void DailyTasksManager::ChangeCurrentDailyTaskToNext() {
    M::PP()->IncrementDailyTaskIndex();
    M::PP()->SetDailyTaskProgress(0);
    M::PP()->SetCurrentDailyTaskChanged(false);
    M::PP()->ForcedSave();
    ActivateCurrentDailyTask(true);
}

bool DailyTasksManager::HasGift() const {
    const auto tasks = M::PP()->GetDailyTasks();
    if (!tasks) return false;
    return tasks->currentIndex < TASKS_A_DAY ? _current && _current->IsCompleted()
                                             : !M::PP()->IsAllCompletedRewardTaken();
}

// What is given and the step to the next task are stored as one.
std::vector<PlayerReward> DailyTasksManager::ClaimGift() {
    std::vector<PlayerReward> rewards;
    M::PP()->SaveAsOne([&] { rewards = _current ? ClaimForTask() : ClaimForAll(); });
    return rewards;
}

std::vector<PlayerReward> DailyTasksManager::ClaimForTask() {
    const std::string id = _current->Id();
    const DailyTaskDifficulty difficulty = _current->Difficulty();
    const auto award = M::MM()->dailyTasksSheet->GetAwardOfTask(id, difficulty);
    auto rewards = RewardManager::GrantContent(award, "DailyTask", Concat(id, EnumName(difficulty)));
    ChangeCurrentDailyTaskToNext();
    return rewards;
}

const DailyTaskData* DailyTasksManager::GetDailyTaskData(std::string_view id) {
    for (const DailyTaskData* data : ProfileContent::DailyTasks())
        if (data->id == id) return data;
    return nullptr;
}
