/*
 * Collects the objects that have any text in one level's column; what the text says makes no
 * difference.
 */
#include "data/sheets/level/CritterSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

CritterSheet::CritterSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : PerLevelSheet(levelKey, std::move(sheetName)) {
    // Called in the body, when _enabled is built and AddObject of this class can be reached.
    SheetReader::LoadSheet(document, *this);
}

std::string CritterSheet::MissingLevelWarning() const {
    return Concat("Could not read Critter data for level: ", _levelId, ". Using default: all disabled.", Place());
}

void CritterSheet::AddObject(const std::string& object, const std::string& cell, const SheetRow&) {
    if (!cell.empty()) _enabled.Add(object);
}
