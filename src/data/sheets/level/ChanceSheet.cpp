/*
 * Puts objects into weighted groups by the cells of one level's column, and draws from those
 * groups. A row's cell can name several groups, while an empty one puts the object among the
 * disabled. Read loads all rows first and then normalizes the groups, and drawing comes after
 * that.
 */
#include "data/sheets/level/ChanceSheet.h"

#include "data/sheets/SheetReader.h"
#include "engine/base/Strings.h"

// A derived reader takes the protected constructor and calls Read itself, because its own
// overrides are not reached while this one runs.
ChanceSheet::ChanceSheet(std::string_view document, std::string_view levelKey, std::string sheetName)
    : ChanceSheet(levelKey, std::move(sheetName)) {
    Read(document);
}

void ChanceSheet::Read(std::string_view document) {
    SheetReader::LoadSheet(document, *this);
    // This waits for the last row, as any row may add a member to any group.
    for (auto& [name, group] : macros) group.Normalize();
}

std::string ChanceSheet::GetRandom(std::string_view group) const {
    const RandomExpr* members = macros.Find(group);
    return members ? members->Random() : std::string(group);
}

std::string ChanceSheet::Deal(std::string_view group) {
    RandomExpr* const members = macros.Find(group);
    return members ? members->Deal() : std::string(group);
}

std::vector<std::string> ChanceSheet::GetAll(std::string_view group) const {
    const RandomExpr* members = macros.Find(group);
    if (!members) return {std::string(group)};
    std::vector<std::string> names;
    members->GetAll(names);
    return names;
}

void ChanceSheet::SetColumnNames(const SheetRow& columnNames) {
    _argIx = columnNames.Find("#arg");
    PerLevelSheet::SetColumnNames(columnNames);
}

std::string ChanceSheet::Description() const {
    if (macros.empty()) return PerLevelSheet::Description();
    std::string description;
    for (const auto& [name, group] : macros) description += Concat("Macro '", name, "':\n");
    return description;
}

void ChanceSheet::ReportValue(const SheetRow& row, std::string_view cell, std::string_view worksheet) const {
    Tell(Report::Error, Concat("Couldn't parse value ", cell, " in ", worksheet, " Sheet (row with object ",
                               SheetReader::ValueOrNull(row, _objectIx), ")", Place(row.number)));
}

std::string ChanceSheet::MissingLevelWarning() const {
    return Concat("Could not read ", Name(), ". Groups will not work, only direct names! [no column ", _levelId, "]");
}

void ChanceSheet::AddObject(const std::string& object, const std::string& cell, const SheetRow& row) {
    if (object.empty()) return;
    // Returning here comes before IsNew, so a row with an empty cell cannot make its object a new
    // item.
    if (cell.empty()) {
        _disabled.Add(object);
        return;
    }
    if (IsNew(row)) _newItems.Add(object);
    for (const std::string& token : SplitWords(cell)) {
        std::string_view group = token;
        // TakeWeight cuts the weight off the view: "3*drink any" adds the object to "drink" with
        // weight 3 and to "any" with weight 1.
        const float weight = RandomExpr::TakeWeight(group).value_or(1);
        // A weight without a name is reported, and the other words of the cell still count.
        if (group.empty()) {
            LogSheetError(Concat("Row ", row.number, " needs a group under ", _levelId, " after the weight"), token);
        } else {
            macros[group].Add({object, weight});
        }
    }
}

// The levels' columns stand in play order, so the cell to the left is the level before.
bool ChanceSheet::IsNew(const SheetRow& row) const {
    const auto isEmpty = [&](int column) { return Trim(SheetReader::ValueOrNull(row, column)).empty(); };
    // A level in column 0 or 1 makes nothing new, since the cell to its left would be outside the
    // row or in its first column.
    return _levelIx > 1 && isEmpty(_levelIx - 1) && isEmpty(_argIx);
}
