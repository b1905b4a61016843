#pragma once

#include <string>
#include <string_view>
#include <vector>

// One row of a worksheet. It may be shorter than the row of column names: empty cells at its end can be left out.
struct SheetRow {
    bool Has(int column) const { return column >= 0 && column < std::ssize(cells); }

    // Asked of the row of column names. Of several columns with one name the last counts; -1 when there is none.
    int Find(std::string_view columnName) const {
        int column = std::ssize(cells) - 1;
        while (column >= 0 && cells[column] != columnName) --column;
        return column;
    }

    int number = 1;  // as in a spreadsheet: the column names are row 1
    std::vector<std::string> cells;
};
