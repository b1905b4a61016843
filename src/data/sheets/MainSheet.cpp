/*
 * Takes the name of the balance worksheet out of a main worksheet of ids and values. The
 * constructor loads the document, and the reader calls back with the column names before the rows.
 */
#include "data/sheets/MainSheet.h"

#include "core/debug/DebugManager.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

MainSheet::MainSheet(std::string_view document, std::string sheetName) : SheetTarget(std::move(sheetName)) {
    SheetReader::LoadSheet(document, *this);
}

void MainSheet::SetColumnNames(const SheetRow& columnNames) {
    _idIx = columnNames.Find("#id");
    _valueIx = columnNames.Find("#value");
}

void MainSheet::AddRow(const SheetRow& row) {
    // A missing column fails here too, for each row. If both cells are missing, the message names
    // "#id".
    if (!row.Has(_idIx) || !row.Has(_valueIx)) {
        return DebugManager::PromptError(Concat("Couldn't read MainSheet row (", row.number, "): it has no cell under ",
                                                Quoted(row.Has(_idIx) ? "#value" : "#id"), Place()));
    }
    if (row.cells[_idIx] == "BalanceSheetName") balanceSheetName = row.cells[_valueIx];
}
