/*
 * Loads the purchase rows by id and answers two questions about them: which row holds just one
 * given booster, and what it costs to keep playing. That price sits in the same table, in a row
 * with a fixed id. The lookups decode or parse the stored texts at each call.
 */
#include "data/sheets/main/InGamePurchasesSheet.h"

#include "engine/base/Strings.h"
#include "meta/economy/PurchaseManager.h"

namespace {

using PurchaseRow = InGamePurchasesSheetData;

// #price has no number rule, so a text that is not a number gets as far as LoadPriceToKeepPlaying,
// which has to handle it.
constexpr InGamePurchasesSheet::Column PURCHASE_COLUMNS[] = {
    {"#id", &PurchaseRow::id},
    {"#displayName", &PurchaseRow::displayName},
    {"#type", &PurchaseRow::type},
    {"#spriteName", &PurchaseRow::spriteName},
    {"#tag", &PurchaseRow::tag},
    {"#content", &PurchaseRow::content},
    {"#currencyCode", &PurchaseRow::currencyCode},
    {"#price", &PurchaseRow::price},
    {"#priority", &PurchaseRow::priority, ColumnRule::WHOLE_NUMBER},
};

constexpr int DEFAULT_KEEP_PLAYING_PRICE = 50;

}  // namespace

InGamePurchasesSheet::InGamePurchasesSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "InGamePurchases", PURCHASE_COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) Tell(Report::Warning, "Unable to read data from InGamePurchases Sheet" + Place());
}

const InGamePurchasesSheetData* InGamePurchasesSheet::GetDataOfBundleWith(std::string_view boosterId) const {
    for (const auto& [id, row] : rows) {
        const auto content = PurchaseManager::DecodeContentToString(row.content);
        // The amount plays no part. A row with this booster alone matches whether it grants 1 or
        // 5, while one that adds a currency decodes to two entries and is passed over.
        if (content.size() == 1 && content.begin()->first == boosterId) return &row;
    }
    return nullptr;
}

int InGamePurchasesSheet::LoadPriceToKeepPlaying() const {
    const PurchaseRow* row = rows.Find("keep_playing_price");
    if (!row) {
        Tell(Report::Error, Concat("Couldn't find row with id keep_playing_price in InGamePurchases Sheet. ",
                                   "Leaving Keep Playing Price as default ", DEFAULT_KEEP_PLAYING_PRICE, Place()));
        return DEFAULT_KEEP_PLAYING_PRICE;
    }
    // Only the presence of a number is tested, so a price of 0 is returned as it stands and does
    // not turn into the default.
    if (const auto price = ParseInt(row->price)) return *price;
    Tell(Report::Error, Concat("Couldn't parse Keep Playing Price (", row->price,
                               ") from InGamePurchases Sheet into int value. Leaving it as default ",
                               DEFAULT_KEEP_PLAYING_PRICE, ".", Place(row->sheetRow)));
    return DEFAULT_KEEP_PLAYING_PRICE;
}
