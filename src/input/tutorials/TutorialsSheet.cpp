/*
 * Ties the column headings of the worksheet to the fields of its record and loads the document in
 * the constructor. The reading itself is left to the shared sheet reader.
 */
#include "input/tutorials/TutorialsSheet.h"

namespace {

constexpr TutorialsSheet::Column COLUMNS[] = {
    {"#uniqueId", &TutorialsSheetData::uniqueId},
    {"#tutorialId", &TutorialsSheetData::tutorialId},
    {"#triggerEvent", &TutorialsSheetData::triggerEvent},
    {"#parameter", &TutorialsSheetData::parameter, ColumnRule::MAY_BE_CUT_OFF},
    {"#message", &TutorialsSheetData::message},
    {"#objectToSelect", &TutorialsSheetData::objectToSelect, ColumnRule::MAY_BE_CUT_OFF},
    {"#bubbleSpeakerId", &TutorialsSheetData::bubbleSpeakerId},
    {"#conditions", &TutorialsSheetData::conditions},
};

}  // namespace

TutorialsSheet::TutorialsSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "TutorialsSheet", COLUMNS) {
    // The base gets its columns before this call, because the reader fills this very sheet through
    // them.
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from Tutorials Sheet" + Place());
}
