#pragma once

#include "data/sheets/Sheet.h"

// The MasterValues worksheet: numbers that are the same on every difficulty.
class MasterValuesSheet final : public Sheet {
public:
    MasterValuesSheet(std::string_view document, std::string sheetName);

    // A comma counts as the decimal point. 0, with a message, when the row is missing or holds no number.
    float GetValue(std::string_view parameterName) const;

    void AddRow(const SheetRow& row) override;

private:
    OrderedMap<std::string, int> _rowNumbers;
};
