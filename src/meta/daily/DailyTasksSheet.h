#pragma once

#include "data/sheets/TableSheet.h"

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
};
