/*
 * Declares the unparsed texts of a tutorial's row and the table that is filled with such rows as
 * it is constructed.
 */
#pragma once

#include "data/sheets/TableSheet.h"

struct TutorialsSheetData : SheetRecord {
    std::string uniqueId;
    std::string tutorialId;  // its kind
    std::string triggerEvent, parameter, objectToSelect;
    std::vector<std::string> message, bubbleSpeakerId, conditions;
};

// The Tutorials worksheet, by unique id.
class TutorialsSheet : public TableSheet<TutorialsSheetData> {
public:
    TutorialsSheet(std::string_view document, std::string sheetName);
};
