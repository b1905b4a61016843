#pragma once

#include "data/sheets/TableSheet.h"

struct BalanceSheetData : SheetRecord {
    std::string parameter;
    std::string easy, medium, hard;
    std::string f2p;
};

// The Balance worksheet: the values that differ with difficulty and edition, by parameter name.
class BalanceSheet final : public TableSheet<BalanceSheetData> {
public:
    using BalanceSheetData = ::BalanceSheetData;

    BalanceSheet(std::string_view document, std::string sheetName);

    // From the column of this edition and that difficulty. None without a row, or without a number in the cell.
    std::optional<float> GetValue(std::string_view parameter, int difficulty) const;

private:
    const std::string& CellFor(const BalanceSheetData& row, int difficulty) const;
};
