#pragma once

#include <set>
#include <string>
#include <string_view>

#include "data/sheets/SheetRow.h"

// What `SheetReader` feeds a worksheet to: the column names once, then every row in order.
class ISheetTarget {
public:
    virtual ~ISheetTarget() = default;

    virtual void SetColumnNames(const SheetRow& columnNames) = 0;
    virtual void AddRow(const SheetRow& row) = 0;

    // For messages; the name of the class, unless it has more to say.
    virtual std::string Description() const;
};

// Base of the readers that report under a name. The constructor of the most derived class reads the document, with
// `SheetReader::LoadSheet(document, *this)`: in that of a base, the reader's own operations are not there yet.
class SheetTarget : public ISheetTarget {
public:
    // The prompted ones are listed on the debug screen too.
    enum class Report { Warning, Error, PromptWarning, PromptError };

    // For a mistake in the worksheet. It reaches the log in every mode, and only once, however often it is met.
    void Tell(Report kind, std::string message) const;

    const std::string& Name() const { return _sheetName; }

    // For the end of a message: " [MainDocument/Levels, row 7]"; without the row for 0.
    std::string Place(int rowNumber = 0) const;

    std::string Description() const override;

protected:
    explicit SheetTarget(std::string sheetName = {}) : _sheetName(std::move(sheetName)) {}

    void LogWarning(std::string_view message) const;
    void LogSheetError(std::string_view text, std::string_view value) const;

    int FindNeededColumn(const SheetRow& columnNames, std::string_view name) const;  // -1, with a message
    bool HasTold() const { return !_told.empty(); }

private:
    std::string _sheetName;
    mutable std::set<std::string> _told;
};
