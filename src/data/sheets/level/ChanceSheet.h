#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/level/PerLevelSheet.h"
#include "data/sheets/level/RandomExpr.h"

// A worksheet whose cells put their row's object into groups, from which a level's script draws: "3*drink any".
class ChanceSheet : public PerLevelSheet {
public:
    ChanceSheet(std::string_view document, std::string_view levelKey, std::string sheetName);

    // A name that is no group stands for itself, so a script may name an object directly.
    std::string GetRandom(std::string_view group) const;
    std::string Deal(std::string_view group);  // the same, with everybody in his turn
    std::vector<std::string> GetAll(std::string_view group) const;

    const OrderedSet<std::string>& Disabled() const { return _disabled; }  // their cell is empty
    const OrderedSet<std::string>& NewItems() const { return _newItems; }  // the cell to its left and "#arg" are empty

    void SetColumnNames(const SheetRow& columnNames) override;
    std::string Description() const override;

    OrderedMap<std::string, RandomExpr> macros;  // the groups

protected:
    ChanceSheet(std::string_view levelKey, std::string sheetName) : PerLevelSheet(levelKey, std::move(sheetName)) {}
    void Read(std::string_view document);

    void ReportValue(const SheetRow& row, std::string_view cell, std::string_view worksheet) const;

private:
    std::string MissingLevelWarning() const override;
    void AddObject(const std::string& object, const std::string& cell, const SheetRow& row) override;
    bool IsNew(const SheetRow& row) const;

    int _argIx = -1;
    OrderedSet<std::string> _disabled, _newItems;
};
