#pragma once

#include "data/sheets/TableSheet.h"

struct ChapterSheetData : SheetRecord {
    std::string name;
    std::string episode;
    std::string map;                  // "location_name_2"
    std::vector<std::string> levels;  // in play order
    std::string flags;                // "ML" for the mystery location
    std::string mainScene;
    std::string gameplayDoc, storyDoc;
};

// The Chapters worksheet, by chapter name. The premium edition leaves out the additional levels.
class ChapterSheet final : public TableSheet<ChapterSheetData> {
public:
    using ChapterSheetData = ::ChapterSheetData;

    ChapterSheet(std::string_view document, std::string sheetName);

    std::string GetFirstEpisodeName() const;                                 // empty when no chapter names one
    const ChapterSheetData* FirstWithLevel(std::string_view levelId) const;  // or none

    static bool IsLevelAdditional(std::string_view levelId);
    static std::vector<std::string> GetLevelsForPremium(std::vector<std::string> levels);

    void AddRow(const SheetRow& row) override;
};
