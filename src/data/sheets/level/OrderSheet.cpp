/*
 * Puts orders into weighted groups by the words in one level's column, and keeps the weights as
 * they are written. The column names have to come before the rows, which are read by the indexes
 * found there.
 */
#include "data/sheets/level/OrderSheet.h"

#include "core/debug/DebugManager.h"
#include "data/sheets/SheetReader.h"
#include "data/sheets/level/RandomExpr.h"
#include "engine/base/Strings.h"

// The id is set before the load, because SetColumnNames searches for it.
OrderSheet::OrderSheet(std::string_view document, std::string_view levelKey) : _levelId(Concat("#", levelKey)) {
    SheetReader::LoadSheet(document, *this);
}

void OrderSheet::SetColumnNames(const SheetRow& columnNames) {
    _orderIx = columnNames.Find("#order");
    _pcIx = columnNames.Find("#pc");
    _levelIx = columnNames.Find(_levelId);
    if (_levelIx >= 0) return;
    DebugManager::LogWarning(Concat("Could not read Order data for level: ", _levelId,
                                    ". Item groups will not work, only direct item names!"));
}

void OrderSheet::AddRow(const SheetRow& row) {
    // Has is false for -1 as well, so this covers a missing "#order" column and a row that ends
    // before it, and cells can be indexed below.
    if (!row.Has(_orderIx) || _pcIx < 0 || _levelIx < 0) return;
    const OrderSheetDataRow data{row.cells[_orderIx], SheetReader::ValueOrNull(row, _pcIx),
                                 SheetReader::ValueOrNull(row, _levelIx)};
    const auto tokens = SplitWords(data.macros);
    // A blank cell has no words, and the loop then adds nothing.
    if (tokens.empty()) disabled.Add(data.order);
    for (std::string_view group : tokens) {
        const float weight = RandomExpr::TakeWeight(group).value_or(1);
        macros[group].push_back({data.order, weight});
    }
}

std::string OrderSheet::Description() const {
    std::string description;
    for (const auto& [group, members] : macros) {
        description += Concat("Macro '", group, "':\n");
        for (const Member& member : members) description += Concat(member.weight, "*", member.item, "\n");
    }
    return description;
}
