#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/level/PerLevelSheet.h"

// What one level adds to balance values: "thinkTime" for everything, "cookingTime@Oven" for one object.
class LevelModifiersSheet final : public PerLevelSheet {
public:
    LevelModifiersSheet(std::string_view document, std::string_view levelKey, std::string sheetName = "LevelModifiers");

    int RowOf(std::string_view modifier) const { return _rowNumbers.Get(modifier); }

    OrderedMap<std::string, float> levelModifiers;

private:
    std::string MissingLevelWarning() const override;
    void AddObject(const std::string& modifier, const std::string& cell, const SheetRow& row) override;

    OrderedMap<std::string, int> _rowNumbers;
};
