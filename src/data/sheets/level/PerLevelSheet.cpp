/*
 * Finds the object column and one level's column in the header, then hands the rows that have an
 * object cell to the derived class's AddObject. Without the level's column no row is passed on.
 */
#include "data/sheets/level/PerLevelSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

// _objectColumn only views its text, so that text must outlive the sheet, as a literal does.
PerLevelSheet::PerLevelSheet(std::string_view levelKey, std::string sheetName, std::string_view objectColumn)
    : SheetTarget(std::move(sheetName)), _levelId(Concat("#", levelKey)), _objectColumn(objectColumn) {}

void PerLevelSheet::SetColumnNames(const SheetRow& columnNames) {
    _objectIx = FindNeededColumn(columnNames, _objectColumn);
    _levelIx = columnNames.Find(_levelId);
    if (_levelIx < 0) Tell(Report::PromptWarning, MissingLevelWarning());
}

void PerLevelSheet::AddRow(const SheetRow& row) {
    if (_levelIx < 0 || !row.Has(_objectIx)) return;
    AddObject(row.cells[_objectIx], Trim(SheetReader::ValueOrNull(row, _levelIx)), row);
}
