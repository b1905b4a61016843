/*
 * Looks up numbers by parameter name and parses the cell at each call, reporting a missing
 * parameter or an unreadable number. Row numbers are kept beside the cells so that a report can
 * point at the row.
 */
#include "data/sheets/main/MasterValuesSheet.h"

#include "data/sheets/SheetNumbers.h"
#include "engine/base/Strings.h"

MasterValuesSheet::MasterValuesSheet(std::string_view document, std::string sheetName) : Sheet(std::move(sheetName)) {
    Read(document);
}

float MasterValuesSheet::GetValue(std::string_view parameterName) const {
    const std::string* cell = rows.Find(parameterName);
    if (!cell) {
        Tell(Report::Error, Concat("Master Values sheet doesn't have parameter: ", parameterName, ".", Place()));
        return 0;
    }
    if (const auto value = ParseWithDecimalComma(*cell)) return *value;
    Tell(Report::Error, Concat("Couldn't parse value ", *cell, " of parameter ", parameterName, " from MasterValues.",
                               Place(_rowNumbers.Get(parameterName))));
    // Both failures give 0, which a caller cannot tell from a real 0.
    return 0;
}

void MasterValuesSheet::AddRow(const SheetRow& row) {
    Sheet::AddRow(row);
    if (row.Has(_idIx)) _rowNumbers.Set(row.cells[_idIx], row.number);
}
