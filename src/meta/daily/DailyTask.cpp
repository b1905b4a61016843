#include "meta/daily/DailyTask.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/AddCapped.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/SheetNumbers.h"
#include "engine/graphics/Sprite.h"

EventManager& DailyTask::Events() { return *M::EM(); }
Asset<Sprite> DailyTask::GetIcon() const { return nullptr; }

void DailyTask::Activate(Terms terms, bool firstActivated) {
    _terms = std::move(terms);
    const std::vector<std::string>& parameters = _terms.parameters;
    const auto goal = parameters.empty() ? std::nullopt : ParseWholeNumber(parameters[0]);
    if (!goal) DebugManager::PromptError(Concat("Couldn't parse goal of daily task ", _terms.id));
    _goal = goal.value_or(0);
    Events().OnDailyTaskStarted(Id(), static_cast<int>(Difficulty()), firstActivated);
    if (!IsCompleted()) Start(parameters.size() > 1 ? parameters[1] : "");
}

void DailyTask::IncreaseProgressByValue(int value) {
    if (IsCompleted() || value <= 0) return;
    AddCapped(_terms.progress, value);
    M::PP()->SaveAsOne([this] {
        M::PP()->SetDailyTaskProgress(_terms.progress);
        if (IsCompleted()) Events().OnDailyTaskCompleted(Id(), static_cast<int>(Difficulty()));
    });
}

void DailyTask::ResetProgress() {
    if (IsCompleted()) return;
    _terms.progress = 0;
    M::PP()->SetDailyTaskProgress(0);
    M::PP()->ForcedSave();
    Events().OnDailyTaskInterrupted(Id(), static_cast<int>(Difficulty()));
}

void DailyTask::TellOfBadArgument(std::string_view argument) const {
    DebugManager::PromptError(
        Concat("Daily task ", Id(), " counts everything, as it does not know ", Quoted(argument)));
}
