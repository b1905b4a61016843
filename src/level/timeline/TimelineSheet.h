#pragma once

#include "data/sheets/SheetTarget.h"

// The script of one part of a level. A column that is missing reads as empty cells.
class TimelineSheet : public ISheetTarget {
public:
    struct Row {
        std::string ev;  // the keyword, with "..." before or after it where a block begins or ends
        std::vector<std::string> actors, args, places, conditions;
        float delay = 0;      // seconds after the row before it
        float duration = -1;  // seconds; -1: none is given
        std::string text, textModifier;
    };

    void SetColumnNames(const SheetRow& columnNames) override { _columnNames = columnNames; }
    void AddRow(const SheetRow& row) override;

    std::vector<Row> data;  // row 0 is line 2 of the worksheet

private:
    SheetRow _columnNames;
};
