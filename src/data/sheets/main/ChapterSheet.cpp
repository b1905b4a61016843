/*
 * Loads the chapters in the constructor and answers lookups by walking through the stored rows.
 * Outside free-to-play, AddRow strips the additional levels before a chapter is stored, so the
 * lookups do not meet them there.
 */
#include "data/sheets/main/ChapterSheet.h"

#include <algorithm>

#include "core/C.h"
#include "data/LevelId.h"

namespace {

using ChapterRow = ChapterSheetData;

constexpr ChapterSheet::Column CHAPTER_COLUMNS[] = {
    {"#name", &ChapterRow::name},
    {"#episode", &ChapterRow::episode},
    {"#map", &ChapterRow::map},
    {"#levels", &ChapterRow::levels},
    {"#flags", &ChapterRow::flags},
    {"#mainScene", &ChapterRow::mainScene},
    {"#gameplayDocument", &ChapterRow::gameplayDoc},
    {"#storyDocument", &ChapterRow::storyDoc},
};

}  // namespace

ChapterSheet::ChapterSheet(std::string_view document, std::string sheetName)
    : TableSheet(std::move(sheetName), "ChapterSheet", CHAPTER_COLUMNS) {
    SheetReader::LoadSheet(document, *this);
    if (IsSilentlyEmpty()) LogSheetError("Unable to read data from document", "");
}

std::string ChapterSheet::GetFirstEpisodeName() const {
    // Chapters without an episode are passed over, so the answer need not come from the first row.
    for (const auto& [name, chapter] : rows)
        if (!chapter.episode.empty()) return chapter.episode;
    return {};
}

// When several chapters list the level, the first one wins. The pointer leads into rows and must
// not outlive them.
const ChapterSheetData* ChapterSheet::FirstWithLevel(std::string_view levelId) const {
    for (const auto& [name, chapter] : rows)
        if (std::ranges::count(chapter.levels, levelId) > 0) return &chapter;
    return nullptr;
}

bool ChapterSheet::IsLevelAdditional(std::string_view levelId) { return LevelId::IsAdditional(levelId); }

// Works on its own copy and keeps the order: "3_7", "3_7a", "3_8" become "3_7", "3_8".
std::vector<std::string> ChapterSheet::GetLevelsForPremium(std::vector<std::string> levels) {
    std::erase_if(levels, IsLevelAdditional);
    return levels;
}

void ChapterSheet::AddRow(const SheetRow& row) {
    auto chapter = ReadRecord(row);
    if (!chapter) return;
    // A chapter that loses all its levels here is still stored, with an empty list.
    if (!C::IF_ENABLE_FREE_TO_PLAY) chapter->levels = GetLevelsForPremium(std::move(chapter->levels));
    Store(std::move(*chapter));
}
