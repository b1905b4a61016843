#pragma once

#include "data/OrderedMap.h"
#include "data/sheets/SheetTarget.h"

// Reads the plainer form of an order worksheet, with the columns "#order", "#pc" and one for each level, into lists of
// weighted items. Levels are loaded with `OrdersSheet`.
class OrderSheet final : public ISheetTarget {
public:
    struct OrderSheetDataRow {
        std::string order, pc, macros;  // the item, and its cells under "#pc" and the level
    };

    struct Member {
        std::string item;
        float weight = 1;
    };

    OrderSheet(std::string_view document, std::string_view levelKey);

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;
    std::string Description() const override;

    OrderedMap<std::string, std::vector<Member>> macros;
    OrderedSet<std::string> disabled;

private:
    std::string _levelId;
    int _orderIx = -1, _pcIx = -1, _levelIx = -1;
};
