/*
 * Adds two optional numbers per customer to the groups of ChanceSheet. Column names and rows go to
 * the base first, and then the same row is read for the numbers. A getter returns nothing for a
 * customer without a number, so the caller has to choose the default.
 */
#include "data/sheets/level/CustomerSheet.h"

#include "data/sheets/SheetNumbers.h"
#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

CustomerSheet::CustomerSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : ChanceSheet(levelKey, std::move(sheetName)) {
    Read(document);
}

std::optional<float> CustomerSheet::TryGetSatisfactionDropSpeed(std::string_view customerGroup) const {
    return _satisfactionDropSpeed.Of(customerGroup);
}

std::optional<float> CustomerSheet::TryGetThinkingTime(std::string_view customerGroup) const {
    return _thinkingTime.Of(customerGroup);
}

void CustomerSheet::SetColumnNames(const SheetRow& columnNames) {
    ChanceSheet::SetColumnNames(columnNames);
    _satisfactionDropSpeed.index = columnNames.Find("#satisfactionDropSpeed");
    _thinkingTime.index = columnNames.Find("#thinkingTime");
}

void CustomerSheet::AddRow(const SheetRow& row) {
    ChanceSheet::AddRow(row);
    // The level's cell plays no part here, so a customer disabled in this level can have numbers
    // too.
    ReadNumber(row, _satisfactionDropSpeed);
    ReadNumber(row, _thinkingTime);
}

void CustomerSheet::ReadNumber(const SheetRow& row, NumberColumn& column) {
    const std::string& object = SheetReader::ValueOrNull(row, _objectIx);
    const std::string cell = Trim(SheetReader::ValueOrNull(row, column.index));
    if (object.empty() || cell.empty()) return;
    const auto value = ParseWithDecimalComma(cell);
    // An unreadable number is reported and stores nothing.
    if (!value) return ReportValue(row, cell, "Customers");
    column.values.Set(object, *value);
}

std::optional<float> CustomerSheet::NumberColumn::Of(std::string_view object) const {
    const float* value = values.Find(object);
    // The pointer is tested and not the number, so a stored 0 is returned as 0.
    return value ? std::optional(*value) : std::nullopt;
}
