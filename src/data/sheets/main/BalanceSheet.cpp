/*
 * Looks up balance numbers by parameter name. The constructor loads the rows, CellFor picks the
 * cell that suits the edition and difficulty, and GetValue parses that cell anew at each call.
 */
#include "data/sheets/main/BalanceSheet.h"

#include "core/C.h"
#include "engine/base/Strings.h"

namespace {

using namespace ColumnRule;
using BalanceRow = BalanceSheetData;

constexpr BalanceSheet::Column BALANCE_COLUMNS[] = {
    {"#parameter", &BalanceRow::parameter},        {"#easy", &BalanceRow::easy, NUMBER},
    {"#medium", &BalanceRow::medium, NUMBER},      {"#hard", &BalanceRow::hard, NUMBER},
    {"#f2p", &BalanceRow::f2p, OPTIONAL | NUMBER},
};

}  // namespace

BalanceSheet::BalanceSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "BalanceSheet", BALANCE_COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) LogWarning("Unable to read data from document");
}

std::optional<float> BalanceSheet::GetValue(std::string_view parameter, int difficulty) const {
    const BalanceRow* row = rows.Find(parameter);
    return row ? ParseFloat(CellFor(*row, difficulty)) : std::nullopt;
}

// Returns a reference into the row, so it holds only as long as the row does.
const std::string& BalanceSheet::CellFor(const BalanceRow& row, int difficulty) const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) {
        if (difficulty == C::EASY_DIFFICULTY) return row.easy;
        // Any difficulty other than easy and hard reads the medium cell.
        return difficulty == C::HARD_DIFFICULTY ? row.hard : row.medium;
    }
    // Free-to-play has one value for all difficulties: with "12" under #f2p and "10" under #medium
    // the result is 12, and with #f2p empty it is 10, plus an error at each lookup.
    if (!row.f2p.empty()) return row.f2p;
    Tell(Report::Error,
         Concat("Couldn't read F2P parameter ", row.parameter, " value from BalanceSheet. ",
                "Does BalanceSheet have a #f2p column? Using value from #medium instead.", Place(row.sheetRow)));
    return row.medium;
}
