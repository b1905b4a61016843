/*
 * Collects a worksheet of ids and values into an ordered map.
 */
#include "data/sheets/Sheet.h"

#include "data/sheets/SheetReader.h"

// A derived sheet uses the other constructor and calls Read itself, as virtual calls made during
// this one stop at Sheet's own overrides.
Sheet::Sheet(std::string_view document, std::string sheetName) : Sheet(std::move(sheetName)) { Read(document); }

void Sheet::Read(std::string_view document) {
    SheetReader::LoadSheet(document, *this);
    if (rows.empty() && !HasTold()) LogWarning("Unable to read data from document");
}

void Sheet::SetColumnNames(const SheetRow& columnNames) {
    _idIx = FindNeededColumn(columnNames, "#id");
    _valueIx = FindNeededColumn(columnNames, "#value");
}

// A row without a value cell is still entered, with empty text.
void Sheet::AddRow(const SheetRow& row) {
    if (row.Has(_idIx) && _valueIx >= 0) rows.Set(row.cells[_idIx], SheetReader::ValueOrNull(row, _valueIx));
}
