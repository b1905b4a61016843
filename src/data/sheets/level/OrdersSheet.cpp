/*
 * Adds a score per item to the rows that ChanceSheet reads. The header fixes the score column,
 * then a row may store a score, and GetPointsForItem falls back to the balance for items without
 * one.
 */
#include "data/sheets/level/OrdersSheet.h"

#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

OrdersSheet::OrdersSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : ChanceSheet(levelKey, std::move(sheetName)) {
    // Reading starts here because virtual calls made in a base constructor would not reach this
    // class's overrides.
    Read(document);
}

int OrdersSheet::GetPointsForItem(std::string_view itemName) const {
    // The pointer is tested, not the number, so a stored 0 counts as a score.
    const int* points = pointsForObject.Find(itemName);
    return points ? *points : static_cast<int>(M::BM()->scorePerItem);
}

void OrdersSheet::SetColumnNames(const SheetRow& columnNames) {
    ChanceSheet::SetColumnNames(columnNames);
    _pointsIx = columnNames.Find("#points");
}

void OrdersSheet::AddRow(const SheetRow& row) {
    ChanceSheet::AddRow(row);
    const std::string& object = SheetReader::ValueOrNull(row, _objectIx);
    const std::string cell = Trim(SheetReader::ValueOrNull(row, _pointsIx));
    if (object.empty() || cell.empty()) return;
    const auto points = ParseInt(cell);
    if (!points) return ReportValue(row, cell, "Orders");
    pointsForObject.Set(object, *points);
}
