/*
 * Reads pairs of id and value and keeps the value of the row named BalanceSheetName; without such
 * a row balanceSheetName stays empty.
 */
#include "data/sheets/main/MainSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

MainSheet::MainSheet(std::string_view document, std::string sheetName) : SheetTarget(std::move(sheetName)) {
    SheetReader::LoadSheet(document, *this);
}

void MainSheet::SetColumnNames(const SheetRow& columnNames) {
    _idIx = FindNeededColumn(columnNames, "#id");
    _valueIx = FindNeededColumn(columnNames, "#value");
}

void MainSheet::AddRow(const SheetRow& row) {
    // A negative index must not reach row.cells below.
    if (_idIx < 0 || _valueIx < 0) return;
    if (!row.Has(_idIx) || !row.Has(_valueIx)) {
        // When both cells are missing, the message names #id.
        return Tell(Report::PromptError, Concat("Couldn't read MainSheet row (", row.number, "): it has no cell under ",
                                                Quoted(row.Has(_idIx) ? "#value" : "#id"), Place()));
    }
    // A later row with the same id replaces the earlier value.
    if (row.cells[_idIx] == "BalanceSheetName") balanceSheetName = row.cells[_valueIx];
}
