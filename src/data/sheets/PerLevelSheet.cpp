/*
 * Reads the one column of a worksheet that belongs to a given level, and hands each object with
 * its cell to AddObject. For the key "1_1" that column is headed "#1_1".
 */
#include "data/sheets/PerLevelSheet.h"

#include "core/debug/DebugManager.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

PerLevelSheet::PerLevelSheet(std::string_view levelKey, std::string sheetName, std::string_view objectColumn)
    : SheetTarget(std::move(sheetName)), _levelId(Concat("#", levelKey)), _objectColumn(objectColumn) {}

void PerLevelSheet::SetColumnNames(const SheetRow& columnNames) {
    _objectIx = columnNames.Find(_objectColumn);
    _levelIx = columnNames.Find(_levelId);
    if (_objectIx < 0) LogSheetError("Missing column", _objectColumn);
    if (_levelIx < 0) DebugManager::PromptWarning(MissingLevelWarning());
}

void PerLevelSheet::AddRow(const SheetRow& row) {
    // Without a column for the level nothing is handed on. A missing level cell, however, still
    // reaches AddObject, as empty text.
    if (_levelIx < 0 || !row.Has(_objectIx)) return;
    AddObject(row.cells[_objectIx], Trim(SheetReader::ValueOrNull(row, _levelIx)), row);
}
