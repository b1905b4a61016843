#pragma once

#include "data/sheets/TableSheet.h"

// Something that the free-to-play edition sells or grants.
struct InGamePurchasesSheetData : SheetRecord {
    std::string id;
    std::string displayName;  // a text id
    std::string type;         // "currency", "kit", "booster", or a kind of reward
    std::string spriteName;
    std::string tag;                   // "best_value"
    std::vector<std::string> content;  // "PC_50": a currency code or booster id, and an amount
    std::string currencyCode, price;
    std::string priority;  // its place in the shop
};

// The InGamePurchases worksheet, by id. The premium edition has none.
class InGamePurchasesSheet final : public TableSheet<InGamePurchasesSheetData> {
public:
    using InGamePurchasesSheetData = ::InGamePurchasesSheetData;

    InGamePurchasesSheet(std::string_view document, std::string sheetName);

    // The first row that holds this booster and nothing else, or none.
    const InGamePurchasesSheetData* GetDataOfBundleWith(std::string_view boosterId) const;

    int LoadPriceToKeepPlaying() const;
};
