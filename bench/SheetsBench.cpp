/*
 * Times how long the game's worksheet readers take to turn text into rows. Grown builds each text
 * once, before the timed loop, and every pass then constructs all nine readers anew from those
 * strings. The free-to-play switch is global, so the benchmark sets it for its own run and clears
 * it afterwards.
 */
#include <benchmark/benchmark.h>

#include "core/C.h"
#include "data/sheets/main/BalanceSheet.h"
#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Strings.h"
#include "engine/resources/Resources.h"
#include "input/tutorials/TutorialsSheet.h"
#include "meta/daily/DailyTasksSheet.h"

namespace {

// One of the game's worksheets, with its rows repeated under new keys until it has so many.
std::string Grown(std::string_view document, std::string_view worksheet, size_t rowCount) {
    const Json json = Json::Parse(SheetReader::GetResourceWWW(document, worksheet)->text).value();
    const Json::List& rows = json["values"].AsList();
    std::vector<std::string> lines;
    for (size_t i = 0; i <= rowCount; ++i) {
        std::vector<std::string> cells;
        // Row 0 holds the column names and stays as it is. The rows below it are taken in turn,
        // and their first cell gets a number, so that no copy replaces another. With the names and
        // three rows, i = 1, 2, 3, 4 takes rows 2, 3, 1, 2, and a first cell "a" becomes "a_4" at
        // i = 4. At least one row must follow the names, as their count is the divisor.
        for (const Json& cell : rows[i == 0 ? 0 : 1 + i % (rows.size() - 1)].AsList())
            cells.push_back(Json::Quote(cells.empty() && i > 0 ? Concat(cell.AsText(), "_", i) : cell.AsText()));
        lines.push_back(Concat("  [", Join(cells, ",    "), "]"));
    }
    return Concat("{\"values\": [\n", Join(lines, ",\n"), "\n]}");
}

// Wanted: under 50 ms.
void MainSheetsOfATenfoldGame(benchmark::State& state) {
    C::IF_ENABLE_FREE_TO_PLAY = true;  // which reads the most
    const std::string levels = Grown("main", "Levels", 400), chapters = Grown("main", "Chapters", 60);
    const std::string balance = Grown("main", "Balance", 3000), values = Grown("main", "MasterValues", 1200);
    const std::string purchases = Grown("main", "InGamePurchases", 400), upgrades = Grown("main", "Upgrades", 180);
    const std::string kinds = Grown("main", "UpgradesBalance", 80), tutorials = Grown("main", "Tutorials", 80);
    const std::string tasks = Grown("f2p", "DailyTasks", 100);
    for (auto _ : state) {
        LevelSheet levelSheet(levels, "Levels");
        levelSheet.LoadLevelNumbers();
        // Assigned and not added up, so the counter shows the rows of one pass, however many
        // passes are run.
        state.counters["rows"] = levelSheet.rows.size() + ChapterSheet(chapters, "").rows.size() +
                                 BalanceSheet(balance, "").rows.size() + MasterValuesSheet(values, "").rows.size() +
                                 InGamePurchasesSheet(purchases, "").rows.size() +
                                 UpgradesSheet(upgrades, "").rows.size() + UpgradesBalanceSheet(kinds, "").rows.size() +
                                 TutorialsSheet(tutorials, "").rows.size() + DailyTasksSheet(tasks, "").rows.size();
    }
    C::IF_ENABLE_FREE_TO_PLAY = false;
}
BENCHMARK(MainSheetsOfATenfoldGame)->Unit(benchmark::kMillisecond);

}  // namespace
