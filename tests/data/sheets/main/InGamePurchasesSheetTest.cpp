/*
 * Checks two lookups in the purchases sheet: the bundle to offer for a booster, and the price to
 * keep playing with its default.
 */
#include "data/sheets/main/InGamePurchasesSheet.h"

#include "data/sheets/SheetTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::Field;
using testing::Pointee;
using testing::StartsWith;

namespace {

// "#id" is the seventh column, so rows start with six bars and give just the id, the price and the
// content.
InGamePurchasesSheet ReadPurchases(const std::string& rows) {
    return {
        Worksheet("#displayName | #type | #spriteName | #tag | #currencyCode | #priority | #id | #price | #content\n" +
                  rows),
        "Doc/Purchases"};
}

using InGamePurchasesSheetTest = SheetTest;

// "kit" comes first but also holds CC, so "small" is taken, and "large" comes too late. CC has no
// bundle of its own, which gives a null pointer.
TEST_F(InGamePurchasesSheetTest, ABoostersBundleIsTheFirstThatHoldsNothingElse) {
    const auto sheet = ReadPurchases(R"(|||||| nothing | 1
                               |||||| kit     | 1 | teabreak_3 CC_100
                               |||||| small   | 1 | teabreak_3
                               |||||| large   | 1 | teabreak_9)");
    EXPECT_THAT(sheet.GetDataOfBundleWith("teabreak"), Pointee(Field(&InGamePurchasesSheetData::id, "small")));
    EXPECT_EQ(sheet.GetDataOfBundleWith("CC"), nullptr);
}

TEST_F(InGamePurchasesSheetTest, KeepingOnCostsFiftyUnlessTheSheetSaysOtherwise) {
    EXPECT_EQ(ReadPurchases("|||||| keep_playing_price | 75").LoadPriceToKeepPlaying(), 75);
    // A price must be a whole number; 7.5 is not rounded but replaced by 50.
    EXPECT_EQ(ReadPurchases("|||||| keep_playing_price | 7.5").LoadPriceToKeepPlaying(), 50);
    EXPECT_EQ(ReadPurchases("|||||| other | 75").LoadPriceToKeepPlaying(), 50);
    EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(StartsWith("Couldn't parse Keep Playing Price (7.5) "),
                                                EndsWith("default 50. [Doc/Purchases, row 2]")),
                                          StartsWith("Couldn't find row with id keep_playing_price ")));
}

}  // namespace
