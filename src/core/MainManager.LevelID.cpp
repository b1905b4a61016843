#include "core/MainManager.h"

#include "data/sheets/main/ChapterSheet.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Strings.h"

namespace {

// None for anything but a run of digits that fits.
std::optional<int> ParseDigits(std::string_view text) {
    return text.find_first_not_of("0123456789") == std::string_view::npos ? ParseInt(text) : std::nullopt;
}

const ChapterSheetData* LastChapterWith(const ChapterSheet& chapters, std::string_view level) {
    const ChapterSheetData* last = nullptr;
    for (const auto& [name, chapter] : chapters.rows)
        if (std::ranges::count(chapter.levels, level) > 0) last = &chapter;
    return last;
}

}  // namespace

MainManager::LevelIDParts MainManager::SplitLevelID(std::string_view levelID) {
    const size_t letterAt = levelID.size() - (LevelSheet::IsLevelAdditional(levelID) ? 1 : 0);
    const auto numbers = Split(levelID.substr(0, letterAt), '_');
    if (numbers.size() != 2 || !ParseDigits(numbers[0]) || !ParseDigits(numbers[1])) return {};
    return {*ParseDigits(numbers[0]), numbers[1], std::string(levelID.substr(letterAt))};
}

int MainManager::SplitLocationName(std::string_view location) {
    const size_t underscore = location.find('_');
    if (underscore == std::string_view::npos || underscore + 1 == location.size()) return -1;
    return ParseDigits(location.substr(0, underscore)).value_or(-1);
}

std::string MainManager::MergeLevelID(int locationNo, int levelNo, std::string_view levelLetter) {
    return locationNo < 0 || levelNo < 0 ? "" : Concat(locationNo, '_', levelNo, levelLetter);
}

void MainManager::SetLevelID(std::string_view levelID) {
    LevelIDParts parts = SplitLevelID(levelID);
    if (parts.locationNo < 0) return;
    _levelID = levelID;
    _level = std::move(parts);
}

int MainManager::LevelNo() const { return ParseInt(_level.levelNo).value_or(-1); }

std::string MainManager::GetChapterName(std::string_view level) const {
    const ChapterSheetData* const chapter = LastChapterWith(*chapterSheet, level);
    return chapter ? chapter->name : "";
}

std::string MainManager::GetMainScene() const {
    const ChapterSheetData* const chapter = LastChapterWith(*chapterSheet, _levelID);
    return chapter ? chapter->mainScene : "";
}
