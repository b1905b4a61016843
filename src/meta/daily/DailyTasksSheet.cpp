#include "meta/daily/DailyTasksSheet.h"

#include "core/debug/DebugManager.h"
#include "meta/daily/DailyTasksManager.h"

namespace {

constexpr DailyTasksSheet::Column COLUMNS[] = {
    {"#id", &DailyTaskSheetData::id},
    {"#paramsEasy", &DailyTaskSheetData::paramsEasy},
    {"#awardEasy", &DailyTaskSheetData::awardEasy},
    {"#paramsMedium", &DailyTaskSheetData::paramsMedium},
    {"#awardMedium", &DailyTaskSheetData::awardMedium},
    {"#paramsHard", &DailyTaskSheetData::paramsHard},
    {"#awardHard", &DailyTaskSheetData::awardHard},
};

struct DifficultyColumns {
    DailyTaskDifficulty difficulty;
    std::vector<std::string> DailyTaskSheetData::*parameters;
    std::vector<std::string> DailyTaskSheetData::*award;
};
constexpr DifficultyColumns DIFFICULTIES[] = {
    {DailyTaskDifficulty::Easy, &DailyTaskSheetData::paramsEasy, &DailyTaskSheetData::awardEasy},
    {DailyTaskDifficulty::Medium, &DailyTaskSheetData::paramsMedium, &DailyTaskSheetData::awardMedium},
    {DailyTaskDifficulty::Hard, &DailyTaskSheetData::paramsHard, &DailyTaskSheetData::awardHard},
};

const DifficultyColumns& ColumnsOf(DailyTaskDifficulty difficulty) {
    return DIFFICULTIES[static_cast<int>(difficulty)];
}

}  // namespace

DailyTasksSheet::DailyTasksSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "DailyTasksSheet", COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from Daily Tasks Sheet" + Place());
}

std::vector<DailyTaskDifficulty> DailyTasksSheet::AvailableDifficultiesOfTask(std::string_view id) const {
    std::vector<DailyTaskDifficulty> available;
    const DailyTaskSheetData* const row = rows.Find(id);
    if (!row) {
        DebugManager::PromptError(
            Concat("Tried to get available difficulties for task : ", id, ", but row with such task doesn't exist."));
        return available;
    }
    for (const DifficultyColumns& columns : DIFFICULTIES)
        if (!(row->*columns.parameters).empty()) available.push_back(columns.difficulty);
    return available;
}

std::vector<std::string> DailyTasksSheet::GetParamsOfTask(std::string_view id, DailyTaskDifficulty difficulty) const {
    const DailyTaskSheetData* const row = rows.Find(id);
    return row ? row->*ColumnsOf(difficulty).parameters : std::vector<std::string>();
}

std::vector<std::string> DailyTasksSheet::GetAwardOfTask(std::string_view id, DailyTaskDifficulty difficulty) const {
    const DailyTaskSheetData* const row = rows.Find(id);
    return row ? row->*ColumnsOf(difficulty).award : std::vector<std::string>();
}
