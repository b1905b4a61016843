#pragma once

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
    const std::string& Name() const { return _sheetName; }

    // For the end of a message: " [MainDocument/Levels, row 7]"; without the row for 0.
    std::string Place(int rowNumber = 0) const;

    std::string Description() const override;

protected:
    explicit SheetTarget(std::string sheetName = {}) : _sheetName(std::move(sheetName)) {}

    void LogWarning(std::string_view message) const;
    void LogSheetError(std::string_view text, std::string_view value) const;

private:
    std::string _sheetName;
};
