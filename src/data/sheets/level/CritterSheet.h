#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/level/PerLevelSheet.h"

// Which critters a level offers: those with anything in their cell.
class CritterSheet final : public PerLevelSheet {
public:
    CritterSheet(std::string_view document, std::string_view levelKey, std::string sheetName = "Critter");

    const OrderedSet<std::string>& Enabled() const { return _enabled; }

private:
    std::string MissingLevelWarning() const override;
    void AddObject(const std::string& object, const std::string& cell, const SheetRow& row) override;

    OrderedSet<std::string> _enabled;
};
