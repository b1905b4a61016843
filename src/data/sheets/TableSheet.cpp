/*
 * Reads single cells for sheets whose rows become records. FindColumn settles once per worksheet
 * where a column is and whether it is read, and ReadCell uses that for each row. A false from
 * ReadCell makes the caller drop the row, while a wrong number is only reported.
 */
#include "data/sheets/TableSheet.h"

#include "core/C.h"
#include "engine/base/Strings.h"

using namespace ColumnRule;

namespace {

// The whole rule is compared because F2P_ONLY has two bits, 8 and 4: a column with READ_IN_F2P
// alone gives 4 and not 12, so it is not taken for F2P_ONLY.
bool Holds(unsigned rules, unsigned rule) { return (rules & rule) == rule; }

}  // namespace

TableSheetBase::Found TableSheetBase::FindColumn(const SheetRow& columnNames, std::string_view name,
                                                 unsigned rules) const {
    const bool isPremium = !C::IF_ENABLE_FREE_TO_PLAY;
    const bool mayLack = Holds(rules, OPTIONAL) || (isPremium && Holds(rules, F2P_ONLY));
    const int index = mayLack ? columnNames.Find(name) : FindNeededColumn(columnNames, name);
    // A needed column that is missing stays marked as read with index -1, which makes ReadCell
    // refuse every row for a text field.
    const bool isRead = !(isPremium && Holds(rules, READ_IN_F2P)) && !(mayLack && index < 0);
    return {name, rules, index, isRead};
}

bool TableSheetBase::ReadCell(const SheetRow& row, const Found& column, std::string& text) const {
    // The field keeps its default, and the row is kept.
    if (!column.isRead) return true;
    if (column.index < 0) return false;
    if (!row.Has(column.index) && !Holds(column.rules, MAY_BE_CUT_OFF)) {
        Tell(_rowReport, Concat("Couldn't read ", _readerName, " row (", row.number, "): it ends before the column ",
                                Quoted(column.name), Place()));
        return false;
    }
    text = SheetReader::ReduceWhiteSpaces(SheetReader::ValueOrNull(row, column.index));
    CheckNumber(row, column, text);
    return true;
}

bool TableSheetBase::ReadCell(const SheetRow& row, const Found& column, std::vector<std::string>& words) const {
    words = SheetReader::BuildArrayOfStrings(row, column.index);
    for (const std::string& word : words) CheckNumber(row, column, word);
    return true;
}

void TableSheetBase::CheckNumber(const SheetRow& row, const Found& column, const std::string& text) const {
    const auto report = [&](std::string_view wanted) {
        LogSheetError(Concat("Row ", row.number, " needs ", wanted, " under ", column.name, ", not"), text);
    };
    if (text.empty()) return;
    if (Holds(column.rules, WHOLE_NUMBER) && !ParseInt(text)) report("a whole number");
    if (Holds(column.rules, NUMBER) && !ParseFloat(text)) report("a number");
}
