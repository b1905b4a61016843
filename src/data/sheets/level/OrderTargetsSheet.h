#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/level/PerLevelSheet.h"

// Which order targets a level does without (an empty cell), and which it shows locked ("L").
class OrderTargetsSheet final : public PerLevelSheet {
public:
    OrderTargetsSheet(std::string_view document, std::string_view levelKey, std::string sheetName = "OrderTargets");

    const OrderedSet<std::string>& Disabled() const { return _disabled; }
    const OrderedSet<std::string>& Locked() const { return _locked; }

private:
    std::string MissingLevelWarning() const override;
    void AddObject(const std::string& object, const std::string& cell, const SheetRow& row) override;

    OrderedSet<std::string> _disabled, _locked;
};
