#pragma once

#include <map>

#include "check/Findings.h"
#include "data/sheets/SheetTarget.h"

// A worksheet as it stands in its file: every row, each with its line. One that cannot be read has none.
class SheetFile : private ISheetTarget {
public:
    struct Row {
        Mention operator[](std::string_view column) const;  // trimmed; empty for a cell that is not there
        std::vector<Mention> Words(std::string_view column) const;

        Mention place;
        std::map<std::string, std::string, std::less<>> cells;
    };

    SheetFile(std::string_view document, std::string_view name);

    bool Exists() const { return !columns.empty(); }
    bool HasColumn(std::string_view column) const;
    const Row* Find(std::string_view column, std::string_view cell) const;  // the first such row, or none
    std::vector<Mention> Words(std::string_view column) const;              // of all rows
    Mention RowNumbered(int number) const;                                  // the column names are row 1

    Mention header;  // its text is the worksheet's name
    std::string source;
    std::vector<std::string> columns;
    std::vector<Row> rows;

private:
    void SetColumnNames(const SheetRow& columnNames) override { columns = columnNames.cells; }
    void AddRow(const SheetRow& row) override;

    std::vector<int> _lines;
};
