#pragma once

#include "data/sheets/level/ChanceSheet.h"

// The Customers worksheet: who may come in a level, and who is less patient or slower to choose than the rest.
class CustomerSheet final : public ChanceSheet {
public:
    CustomerSheet(std::string_view document, std::string_view levelKey, std::string sheetName);

    std::optional<float> TryGetSatisfactionDropSpeed(std::string_view customerGroup) const;
    std::optional<float> TryGetThinkingTime(std::string_view customerGroup) const;

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

private:
    struct NumberColumn {
        std::optional<float> Of(std::string_view object) const;

        int index = -1;
        OrderedMap<std::string, float> values;
    };

    void ReadNumber(const SheetRow& row, NumberColumn& column);

    NumberColumn _satisfactionDropSpeed, _thinkingTime;
};
