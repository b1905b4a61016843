#pragma once

#include "data/sheets/SheetTarget.h"

// Base of the worksheets that list objects down the rows and have a column for each level of their document. Only one
// level's column is read: "#4b" for the level key "4b".
class PerLevelSheet : public SheetTarget {
public:
    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

protected:
    PerLevelSheet(std::string_view levelKey, std::string sheetName, std::string_view objectColumn = "#object");

    virtual std::string MissingLevelWarning() const = 0;

    // For each row that has an object cell. The level's cell comes trimmed.
    virtual void AddObject(const std::string& object, const std::string& cell, const SheetRow& row) = 0;

    std::string _levelId;  // the name of the level's column
    int _objectIx = -1, _levelIx = -1;

private:
    std::string_view _objectColumn;
};
