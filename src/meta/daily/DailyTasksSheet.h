#pragma once

#include "data/sheets/TableSheet.h"

enum class DailyTaskDifficulty;

// The first parameter is the goal. A difficulty without parameters is not offered.
struct DailyTaskSheetData : SheetRecord {
    std::string id;
    std::vector<std::string> paramsEasy, awardEasy;
    std::vector<std::string> paramsMedium, awardMedium;
    std::vector<std::string> paramsHard, awardHard;
};

// The DailyTasks worksheet, by task id.
class DailyTasksSheet : public TableSheet<DailyTaskSheetData> {
public:
    DailyTasksSheet(std::string_view document, std::string sheetName);

    // None of these finds anything for a task without a row.
    std::vector<DailyTaskDifficulty> AvailableDifficultiesOfTask(std::string_view id) const;  // tells of a missing row
    std::vector<std::string> GetParamsOfTask(std::string_view id, DailyTaskDifficulty difficulty) const;
    std::vector<std::string> GetAwardOfTask(std::string_view id, DailyTaskDifficulty difficulty) const;
};
