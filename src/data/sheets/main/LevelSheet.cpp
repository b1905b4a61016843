/*
 * Loads the levels and answers questions about a single one by difficulty. AddRow filters rows,
 * fills in a missing type and counts levels per type, so the order of its steps decides the
 * numbers that players see. LoadLevelNumbers gives a second, overall numbering and has to be
 * called separately once the rows are loaded. The record's methods pick their cell through tables
 * of member pointers indexed by difficulty, and outside free-to-play several of them answer
 * without looking at a cell.
 */
#include "data/sheets/main/LevelSheet.h"

#include <algorithm>

#include "core/C.h"
#include "data/LevelId.h"
#include "engine/base/Strings.h"

namespace {

using namespace ColumnRule;
using LevelSheetRow = LevelSheetData;

constexpr LevelSheet::Column LEVEL_COLUMNS[] = {
    {"#level", &LevelSheetRow::level},
    {"#type", &LevelSheetRow::type, MAY_BE_CUT_OFF},
    {"#enviroLabel", &LevelSheetRow::enviroLabel},
    {"#enviroBefore", &LevelSheetRow::enviroBefore},
    {"#enviroAfter", &LevelSheetRow::enviroAfter},
    {"#storyDocument", &LevelSheetRow::storyDoc},
    {"#gameplayDocument", &LevelSheetRow::gameplayDoc},
    {"#replayable", &LevelSheetRow::replayable, F2P_ONLY},
    {"#E", &LevelSheetRow::easy, F2P_ONLY},
    {"#M", &LevelSheetRow::medium, F2P_ONLY},
    {"#H", &LevelSheetRow::hard, F2P_ONLY},
    {"#DE", &LevelSheetRow::premiumCurrencyRewardEasy, F2P_ONLY | WHOLE_NUMBER},
    {"#DM", &LevelSheetRow::premiumCurrencyRewardMedium, F2P_ONLY | WHOLE_NUMBER},
    {"#DH", &LevelSheetRow::premiumCurrencyRewardHard, F2P_ONLY | WHOLE_NUMBER},
    {"#S1E", &LevelSheetRow::star1Easy, WHOLE_NUMBER},
    {"#S1M", &LevelSheetRow::star1Medium, WHOLE_NUMBER},
    {"#S1H", &LevelSheetRow::star1Hard, WHOLE_NUMBER},
    {"#S2E", &LevelSheetRow::star2Easy, WHOLE_NUMBER},
    {"#S2M", &LevelSheetRow::star2Medium, WHOLE_NUMBER},
    {"#S2H", &LevelSheetRow::star2Hard, WHOLE_NUMBER},
    {"#S3E", &LevelSheetRow::star3Easy, WHOLE_NUMBER},
    {"#S3M", &LevelSheetRow::star3Medium, WHOLE_NUMBER},
    {"#S3H", &LevelSheetRow::star3Hard, WHOLE_NUMBER},
    {"#SR", &LevelSheetRow::starReplayable, READ_IN_F2P | WHOLE_NUMBER},
};

using Three = std::string LevelSheetRow::*[3];  // by difficulty

// The index is the difficulty, easy first. GetObjectiveUnlockDificultyLevel returns this index, so
// the order must stay.
constexpr Three LETTERS = {&LevelSheetRow::easy, &LevelSheetRow::medium, &LevelSheetRow::hard};
constexpr Three REWARDS = {&LevelSheetRow::premiumCurrencyRewardEasy, &LevelSheetRow::premiumCurrencyRewardMedium,
                           &LevelSheetRow::premiumCurrencyRewardHard};
// The outer index is the star, counted from 0, and the inner one the difficulty: STARS[1][2] is
// star2Hard.
constexpr Three STARS[] = {
    {&LevelSheetRow::star1Easy, &LevelSheetRow::star1Medium, &LevelSheetRow::star1Hard},
    {&LevelSheetRow::star2Easy, &LevelSheetRow::star2Medium, &LevelSheetRow::star2Hard},
    {&LevelSheetRow::star3Easy, &LevelSheetRow::star3Medium, &LevelSheetRow::star3Hard},
};

// Rows of a type that is not listed here are stored with a levelOrder of 0.
constexpr std::string_view NUMBERED_TYPES[] = {C::SINGLEPLAYER_LEVEL_TAG, C::MULTIPLAYER_LEVEL_TAG,
                                               C::MYSTERY_LOCATION_TAG};

}  // namespace

// Without the "#replayable" column the free-to-play edition reads no row at all, so the cell alone decides.
bool LevelSheetData::IsReplayable() const { return !C::IF_ENABLE_FREE_TO_PLAY || !replayable.empty(); }

bool LevelSheetData::HasCritter(int difficulty) const {
    // A cell may hold several letters: "CO" means both the critter and the objective.
    return !C::IF_ENABLE_FREE_TO_PLAY || Contains(FieldAt(*this, LETTERS, difficulty), "C");
}

bool LevelSheetData::HasObjectiveOnDifficulty(int difficulty) const {
    return !C::IF_ENABLE_FREE_TO_PLAY || Contains(FieldAt(*this, LETTERS, difficulty), "O");
}

bool LevelSheetData::LevelHasObjective() const {
    // The edition is tested first because the letter cells are empty outside free-to-play, and the
    // search would then give -1.
    return !C::IF_ENABLE_FREE_TO_PLAY || GetObjectiveUnlockDificultyLevel() >= 0;
}

int LevelSheetData::GetObjectiveUnlockDificultyLevel() const {
    // With "C" for easy, "CO" for medium and "O" for hard the result is 1.
    for (int difficulty = 0; difficulty < std::ssize(LETTERS); ++difficulty)
        if (Contains(this->*LETTERS[difficulty], "O")) return difficulty;
    return -1;
}

int LevelSheetData::GetPremiumCurrencyForDifficulty(int difficulty) const {
    // Outside free-to-play the reward is 1 whatever the difficulty.
    return C::IF_ENABLE_FREE_TO_PLAY ? ParseInt(FieldAt(*this, REWARDS, difficulty)).value_or(0) : 1;
}

std::string LevelSheetData::NumberOnMap() const {
    // Each type has a count of its own, so "2" and "M2" can both be on the map.
    return Concat(type == C::MYSTERY_LOCATION_TAG ? "M" : "", levelOrder);
}

const std::string& LevelSheetData::Star(int star, int difficulty) const {
    // Static because the method returns a reference, which a local string would leave dangling.
    static const std::string NONE;
    return star >= 0 && star < std::ssize(STARS) ? FieldAt(*this, STARS[star], difficulty) : NONE;
}

LevelSheet::LevelSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "LevelSheet", LEVEL_COLUMNS) {
    // Loading waits for the constructor body, when _debugIx and _lastOrder have been initialised
    // and AddRow can use them.
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) LogSheetError("Unable to read data from document", "");
}

// The same numbers as `PlayerProfile::GetLevelNumber` gives, in one pass.
void LevelSheet::LoadLevelNumbers() {
    // Until this has run, levelNumber is 0 in every row. The count starts afresh at each call, so
    // calling again does no harm.
    int count = 0;
    // Ids "0_1", "1_1" and "1_2" get -1, 1 and 2: the cutscene does not raise the count.
    for (auto& [id, row] : rows) row.levelNumber = id.starts_with("0_") ? -1 : ++count;
}

bool LevelSheet::IsLevelAdditional(std::string_view levelId) { return LevelId::IsAdditional(levelId); }

void LevelSheet::SetColumnNames(const SheetRow& columnNames) {
    _debugIx = columnNames.Find("#debug");
    TableSheet::SetColumnNames(columnNames);
}

void LevelSheet::AddRow(const SheetRow& row) {
    // Any text under #debug drops the row before it is read or takes a number.
    if (!Trim(SheetReader::ValueOrNull(row, _debugIx)).empty()) return;
    auto level = ReadRecord(row);
    if (!level) return;
    // Must come before the counting below, or a row with an empty type would get no number.
    if (level->type.empty()) level->type = C::SINGLEPLAYER_LEVEL_TAG;
    // Left out before the counting, so that the numbers have no gaps: of "3_7", "3_7a" and "3_8",
    // the last follows directly on the first.
    if (!C::IF_ENABLE_FREE_TO_PLAY && IsLevelAdditional(level->level)) return;
    // Raised before use, so the first level of a type gets 1.
    if (std::ranges::count(NUMBERED_TYPES, level->type)) level->levelOrder = ++_lastOrder[level->type];
    Store(std::move(*level));
}
