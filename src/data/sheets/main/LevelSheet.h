#pragma once

#include "data/sheets/TableSheet.h"

// One level. Difficulties are 0 easy, 1 medium, 2 hard and 3 replayable.
struct LevelSheetData : SheetRecord {
    // In the premium edition these four hold for every level.
    bool IsReplayable() const;
    bool HasCritter(int difficulty) const;
    bool HasObjectiveOnDifficulty(int difficulty) const;
    bool LevelHasObjective() const;

    int GetObjectiveUnlockDificultyLevel() const;               // the first difficulty with a side objective, or -1
    int GetPremiumCurrencyForDifficulty(int difficulty) const;  // 0 for a cell that holds no number

    std::string NumberOnMap() const;  // "2", or "M2" for a mystery

    // The threshold of star 0 to 2 on difficulty 0 to 2; empty for any other.
    const std::string& Star(int star, int difficulty) const;

    int levelOrder = 0;   // the number that players see: from 1, among the edition's rows of its type; else 0
    int levelNumber = 0;  // from 1, among all rows but the cutscenes, which have -1
    std::string level;
    std::string type;                       // "TM", "MP", "ML" or "CS"
    std::string enviroLabel;                // a text id
    std::string enviroBefore, enviroAfter;  // the map's look before and after the level is completed
    std::string storyDoc, gameplayDoc;
    std::string star1Easy, star2Easy, star3Easy;
    std::string star1Medium, star2Medium, star3Medium;
    std::string star1Hard, star2Hard, star3Hard;

    // Empty in the premium edition.
    std::string replayable;          // the script of the replayable difficulty
    std::string easy, medium, hard;  // "C": the critter hides in it, "O": it has its side objective
    std::string premiumCurrencyRewardEasy, premiumCurrencyRewardMedium, premiumCurrencyRewardHard;
    std::string starReplayable;
};

// The Levels worksheet, by level id. The premium edition leaves out the additional levels.
class LevelSheet final : public TableSheet<LevelSheetData> {
public:
    using LevelSheetData = ::LevelSheetData;

    LevelSheet(std::string_view document, std::string sheetName);

    void LoadLevelNumbers();

    // An id with a lower-case letter: "3_7a".
    static bool IsLevelAdditional(std::string_view levelId);

    void SetColumnNames(const SheetRow& columnNames) override;
    void AddRow(const SheetRow& row) override;

private:
    int _debugIx = -1;
    OrderedMap<std::string, int> _lastOrder;  // by level type
};
