#pragma once

#include <optional>
#include <span>
#include <variant>

#include "data/OrderedMap.h"
#include "data/sheets/SheetReader.h"

// How a column differs from the usual one, which is reported when it is missing and needs its cell in every row.
// A column that fills a list never needs its cell.
namespace ColumnRule {
enum : unsigned {
    OPTIONAL = 1 << 0,                // the worksheet may lack it; when it is there, rows need the cell
    MAY_BE_CUT_OFF = 1 << 1,          // a row may end before it
    READ_IN_F2P = 1 << 2,             // stays empty in the premium edition
    F2P_ONLY = 1 << 3 | READ_IN_F2P,  // and is not missed there
    WHOLE_NUMBER = 1 << 4,            // these two report any other text, and keep the row
    NUMBER = 1 << 5,
};
}

// The part of `TableSheet` that does not depend on the record.
class TableSheetBase : public SheetTarget {
protected:
    struct Found {
        std::string_view name;
        unsigned rules = 0;
        int index = -1;
        bool isRead = true;
    };

    TableSheetBase(std::string sheetName, std::string_view readerName, Report rowReport)
        : SheetTarget(std::move(sheetName)), _readerName(readerName), _rowReport(rowReport) {}

    Found FindColumn(const SheetRow& columnNames, std::string_view name, unsigned rules) const;

    // False when the row cannot be read without that cell. A missing column was told already, and is not again.
    bool ReadCell(const SheetRow& row, const Found& column, std::string& text) const;
    bool ReadCell(const SheetRow& row, const Found& column, std::vector<std::string>& words) const;

private:
    void CheckNumber(const SheetRow& row, const Found& column, const std::string& text) const;

    std::string_view _readerName;
    Report _rowReport;
};

// What every record of a `TableSheet` knows, so that a message can point at it.
struct SheetRecord {
    int sheetRow = 0;
};

// One of a run of like columns, such as the three costs; empty for an index outside the run.
template <class Record, class Field, size_t COUNT>
const Field& FieldAt(const Record& record, Field Record::*const (&fields)[COUNT], int index) {
    static const Field NONE;
    return index >= 0 && index < std::ssize(fields) ? record.*fields[index] : NONE;
}

// A worksheet whose rows become records, by a table of its columns. The first column of that table is the key.
template <class Record>
class TableSheet : public TableSheetBase {
public:
    struct Column {
        std::string_view name;
        std::variant<std::string Record::*, std::vector<std::string> Record::*> field;  // white space is reduced
        unsigned rules = 0;
    };

    void SetColumnNames(const SheetRow& columnNames) override {
        _found.clear();
        for (const Column& column : _columns) _found.push_back(FindColumn(columnNames, column.name, column.rules));
    }

    void AddRow(const SheetRow& row) override {
        if (auto record = ReadRecord(row)) Store(std::move(*record));
    }

    // It has rows, and lost none in being read: what it does not list, the game really does not have.
    bool IsWhole() const { return !rows.empty() && !_hasLostRows; }

    OrderedMap<std::string, Record> rows;  // a later row with the same key replaces the earlier, in its place

protected:
    // `readerName` stands in the message "Couldn't read … row (7): ".
    TableSheet(std::string sheetName, std::string_view readerName, std::span<const Column> columns,
               Report rowReport = Report::PromptError)
        : TableSheetBase(std::move(sheetName), readerName, rowReport), _columns(columns) {}

    // No row was stored, and no message has said why.
    bool IsSilentlyEmpty() const { return rows.empty() && !HasTold(); }

    std::optional<Record> ReadRecord(const SheetRow& row) {
        Record record;
        record.sheetRow = row.number;
        for (size_t i = 0; i < _found.size(); ++i) {
            const auto read = [&](auto field) { return ReadCell(row, _found[i], record.*field); };
            if (std::visit(read, _columns[i].field)) continue;
            _hasLostRows = true;
            return {};
        }
        return record;
    }

    void Store(Record record) {
        const std::string key = record.*std::get<0>(_columns.front().field);
        rows.Set(key, std::move(record));
    }

private:
    std::span<const Column> _columns;
    std::vector<Found> _found;
    bool _hasLostRows = false;
};
