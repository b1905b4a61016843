/*
 * Keeps the number that a modifier has in one level's column, together with its row for later
 * messages.
 */
#include "data/sheets/level/LevelModifiersSheet.h"

#include "data/sheets/SheetNumbers.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

LevelModifiersSheet::LevelModifiersSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : PerLevelSheet(levelKey, std::move(sheetName), "#modifier") {
    SheetReader::LoadSheet(document, *this);
}

std::string LevelModifiersSheet::MissingLevelWarning() const {
    return Concat("Could not read Level Modifiers for level: ", _levelId, ". Using default: none.", Place());
}

void LevelModifiersSheet::AddObject(const std::string& modifier, const std::string& cell, const SheetRow& row) {
    // An empty cell means no change in this level, so it gives no message.
    if (modifier.empty() || cell.empty()) return;
    if (const auto value = ParseWithGroupComma(cell)) {
        levelModifiers.Set(modifier, *value);
        // Both maps are set together, so a modifier in two rows has the value and the number of
        // the last readable one.
        _rowNumbers.Set(modifier, row.number);
        return;
    }
    Tell(Report::PromptWarning,
         Concat("Could not parse level modifier: ", cell, " for level: ", _levelId, Place(row.number)));
}
