/*
 * Reads the levels from the sheet, so a single-player level added there without a debug mark joins
 * the long runs with no change here.
 */
#include "plays/Levels.h"

#include "check/SheetFile.h"
#include "core/C.h"
#include "plays/Length.h"

std::vector<std::string> LevelsToPlay(std::vector<std::string> sample) {
    if (!LONG_PLAYS) return sample;
    std::vector<std::string> levels;
    for (const SheetFile::Row& row : SheetFile("main", "Levels").rows)
        if (row["#type"].text == C::SINGLEPLAYER_LEVEL_TAG && row["#debug"].text.empty())
            levels.push_back(row["#level"].text);
    return levels;
}
