#pragma once

#include "data/sheets/SheetTarget.h"

// The Main worksheet, "#id" and "#value", of which one row is kept.
class MainSheet final : public SheetTarget {
public:
    MainSheet(std::string_view document, std::string sheetName);

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

    std::string balanceSheetName;

private:
    int _idIx = -1, _valueIx = -1;
};
