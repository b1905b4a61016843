#include "level/timeline/TimelineSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

void TimelineSheet::AddRow(const SheetRow& row) {
    const auto words = [&](std::string_view column) {
        return SheetReader::BuildArrayOfStrings(row, _columnNames.Find(column));
    };
    const auto text = [&](std::string_view column) { return Join(words(column), " "); };
    data.push_back({
        .ev = text("#event"),
        .actors = words("#actor"),
        .args = words("#arg"),
        .places = words("#place"),
        .conditions = words("#cond"),
        .delay = ParseFloat(text("#delay")).value_or(0),
        .duration = ParseFloat(text("#duration")).value_or(-1),
        .text = text("#text"),
        .textModifier = text("#textModifier"),
    });
}
