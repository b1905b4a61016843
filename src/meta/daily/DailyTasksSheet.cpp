#include "meta/daily/DailyTasksSheet.h"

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

}  // namespace

DailyTasksSheet::DailyTasksSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "DailyTasksSheet", COLUMNS) {
    SheetReader::LoadSheet(document, *this);
}
