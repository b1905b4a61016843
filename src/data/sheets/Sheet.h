#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/SheetTarget.h"

// A worksheet of the two columns "#id" and "#value", both taken as they stand.
class Sheet : public SheetTarget {
public:
    Sheet(std::string_view document, std::string sheetName);

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

    OrderedMap<std::string, std::string> rows;

protected:
    explicit Sheet(std::string sheetName) : SheetTarget(std::move(sheetName)) {}
    void Read(std::string_view document);

    int _idIx = -1, _valueIx = -1;
};
