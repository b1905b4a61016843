/*
 * Sorts the objects of one level's column into disabled and locked ones while the constructor
 * reads the document; a cell with any other text leaves its object in neither set.
 */
#include "data/sheets/level/OrderTargetsSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

OrderTargetsSheet::OrderTargetsSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : PerLevelSheet(levelKey, std::move(sheetName)) {
    SheetReader::LoadSheet(document, *this);
}

std::string OrderTargetsSheet::MissingLevelWarning() const {
    return Concat("Could not read Order Target data for level: ", _levelId, ". Using default: all enabled.", Place());
}

void OrderTargetsSheet::AddObject(const std::string& object, const std::string& cell, const SheetRow&) {
    // The cell comes trimmed, so one holding only blanks disables too.
    if (cell.empty()) _disabled.Add(object);
    if (EqualsIgnoringCase(cell, "l")) _locked.Add(object);
}
