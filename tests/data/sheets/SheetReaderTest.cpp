/*
 * Checks how a worksheet document becomes rows, sheet objects and numbers. Documents go in as JSON
 * text, either straight to the reader with a recording target or through a sheet's constructor,
 * and the tests compare the result with what was reported on the way. A test that provokes
 * messages takes them out of the log and compares the whole list, so a message told twice fails as
 * surely as a missing one. The number parsers come last, without a fixture.
 */
#include "data/sheets/SheetReader.h"

#include "data/sheets/SheetNumbers.h"
#include "data/sheets/SheetTest.h"
#include "data/sheets/main/MainSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "support/LoopbackServer.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::StartsWith;

namespace {

// Writes the calls down in one list, so that a comparison covers their order as well as their
// cells. A null cell shows up as nothing after its comma.
struct Recorder : ISheetTarget {
    void SetColumnNames(const SheetRow& row) override { calls.push_back("names " + Join(row.cells, ",")); }
    void AddRow(const SheetRow& row) override { calls.push_back(Concat(row.number, " ", Join(row.cells, ","))); }

    std::vector<std::string> calls;
};

using SheetReaderTest = SheetTest;

// Rows are numbered from 1 with the header as row 1, so the first data row is 2, and the empty row
// is still delivered as "3 " to keep later numbers right. 16777217 is 2^24 + 1, which a float
// cannot hold; it would come out changed if cells passed through one.
TEST_F(SheetReaderTest, FeedsWhatTheDocumentHolds) {
    const struct {
        const char* document;
        std::vector<std::string> calls;
        bool isUnreadable = false;
    } cases[] = {
        {R"({"values": [["#a", "#b"], ["x"], [], [16777217, 0.5, true, null]]})",
         {"names #a,#b", "2 x", "3 ", "4 16777217,0.5,true,"}},
        {R"({"values": [["#a"]]})", {"names #a"}},
        {R"({"values": []})", {}},
        {R"({"values": 3})", {}},
        {R"({"error": {"status": "NOT_FOUND"}, "values": [["#a"]]})", {}},
        {R"({"error": 3})", {}},
        {R"([["#a"]])", {}, true},
        {"", {}},
    };
    for (const auto& [document, calls, isUnreadable] : cases) {
        SCOPED_TRACE(document);
        Recorder recorder;
        SheetReader::LoadSheet(document, recorder);
        EXPECT_EQ(recorder.calls, calls);
        // A bare array is the one case with a warning. An error object, values that are no array
        // and an empty text bring neither calls nor a warning.
        EXPECT_EQ(TakeWarnings().size(), isUnreadable ? 1u : 0u);
    }
}

TEST_F(SheetReaderTest, BrokenJsonIsToldWithWorksheetAndLine) {
    const Sheet sheet("{\"values\": [\n[\"#id\"]\n[\"x\"]]}", "Lang/en");
    EXPECT_THAT(TakeWarnings(), ElementsAre(StartsWith("Could not read sheet: Sheet [Lang/en], line 3: "),
                                            "Lang/en - Unable to read data from document"));
}

TEST_F(SheetReaderTest, ReadsAtOnceFromTheStreamingFolderOrAnAddress) {
    WriteContent("streaming/notes/today", "from the folder");
    LoopbackServer server;
    server.Serve("/notes/today", {.body = "from the web"});
    EXPECT_EQ(SheetReader::LoadFromStreamingAsset("notes", "today"), "from the folder");
    EXPECT_EQ(SheetReader::LoadFromStreamingAsset(server.Address("/notes"), "today"), "from the web");
    // The server has no page of this name, and a failed read comes back as empty text.
    EXPECT_EQ(SheetReader::LoadFromStreamingAsset(server.Address("/notes"), "tomorrow"), "");
}

TEST_F(SheetReaderTest, ReducesAndSplitsCells) {
    const SheetRow row{2, {"  tea \t\n bun ", " \r\n"}};
    EXPECT_EQ(SheetReader::ReduceWhiteSpaces(row.cells[0]), "tea bun");
    EXPECT_THAT(SheetReader::BuildArrayOfStrings(row, 0), ElementsAre("tea", "bun"));
    // A column before the row, a blank cell and a column past the end give the same empty list.
    for (const int column : {-1, 1, 2}) EXPECT_THAT(SheetReader::BuildArrayOfStrings(row, column), IsEmpty());
}

TEST_F(SheetReaderTest, ASheetTakesTheLastColumnOfANameAndLeavesCellsAsTheyAre) {
    const Sheet sheet(Worksheet(R"(
        #id   | note | #id | #value
        wrong |      | a   | first
        wrong |      | b~  | ~two~~words
        wrong
        wrong |      | c
        wrong |      | a   | second)"),
                      "Lang/en");
    // The row that ends before the last "#id" is dropped, while "c" without a value stays with an
    // empty one. The second "a" replaces the value but keeps the first one's place.
    EXPECT_THAT(sheet.rows, ElementsAre(Pair("a", "second"), Pair("b ", " two  words"), Pair("c", "")));

    EXPECT_THAT(Sheet(Worksheet("#id \n a"), "Lang/de").rows, IsEmpty());
    EXPECT_THAT(TakeErrors(), ElementsAre("Lang/de: Missing column \"#value\" in row 1"));
}

TEST_F(SheetReaderTest, TheMainSheetKeepsOneRow) {
    const MainSheet sheet(Worksheet("#id | #value \n short \n BalanceSheetName | Tuning \n Other | x"), "Doc/Main");
    EXPECT_EQ(sheet.balanceSheetName, "Tuning");
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Couldn't read MainSheet row (2): it has no cell under \"#value\" [Doc/Main]"));
}

TEST_F(SheetReaderTest, MasterValuesTellOnceWhatTheyCannotAnswer) {
    const MasterValuesSheet sheet(Worksheet("#id | #value \n thinkTime | 1,5 \n bonus | lots"), "Doc/MasterValues");
    EXPECT_EQ(sheet.GetValue("thinkTime"), 1.5f);
    EXPECT_EQ(sheet.GetValue("bonus"), 0);
    // Asked for twice, yet the list below holds a single message about "tip".
    EXPECT_EQ(sheet.GetValue("tip") + sheet.GetValue("tip"), 0);
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Couldn't parse value lots of parameter bonus from MasterValues. [Doc/MasterValues, row 3]",
                            "Master Values sheet doesn't have parameter: tip. [Doc/MasterValues]"));
}

// "1,5" is 1.5 where a comma marks decimals and 15 where it groups digits. Brackets or a trailing
// minus make a number negative, but two such signs together are refused, and so is 1e99, which is
// beyond a float.
TEST(SheetNumbersTest, ReadsWhatSpreadsheetsWrite) {
    const struct {
        const char* cell;
        std::optional<float> withDecimalComma, withGroupComma;
    } cases[] = {
        {"1,5", 1.5f, 15.f}, {" 1.5 ", 1.5f, 1.5f},  {"1,000.5", {}, 1000.5f}, {"1.000,5", {}, {}}, {"(2)", -2.f, -2.f},
        {"2-", -2.f, -2.f},  {"+1e2", 100.f, 100.f}, {"-¤3", -3.f, -3.f},      {"(-2)", {}, {}},    {"-2-", {}, {}},
        {"-", {}, {}},       {"()", {}, {}},         {"nan", {}, {}},          {"1e99", {}, {}},    {"", {}, {}},
    };
    for (const auto& [cell, withDecimalComma, withGroupComma] : cases) {
        EXPECT_EQ(ParseWithDecimalComma(cell), withDecimalComma) << cell;
        EXPECT_EQ(ParseWithGroupComma(cell), withGroupComma) << cell;
    }
    // Whole numbers stay exact above 2^24. A fraction of zero is accepted, 2.5 is not, and 3e9
    // does not fit an int.
    const std::pair<const char*, std::optional<int>> wholeNumbers[] = {
        {"16777217", 16777217}, {"£1,500.0", 1500}, {"(1e2)", -100}, {"2.5", {}}, {"3e9", {}}, {"many", {}},
    };
    for (const auto& [cell, number] : wholeNumbers) EXPECT_EQ(ParseWholeNumber(cell), number) << cell;
}

}  // namespace
