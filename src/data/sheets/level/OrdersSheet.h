#pragma once

#include "data/sheets/level/ChanceSheet.h"

// The Orders worksheet: what guests may ask for in a level, and what each item scores.
class OrdersSheet final : public ChanceSheet {
public:
    OrdersSheet(std::string_view document, std::string_view levelKey, std::string sheetName);

    int GetPointsForItem(std::string_view itemName) const;  // without "#points", the balance's score per item

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

    OrderedMap<std::string, int> pointsForObject;

private:
    int _pointsIx = -1;
};
