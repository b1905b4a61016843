/*
 * Takes level IDs apart and puts them together, and looks up the chapter that a level belongs to.
 * SetLevelID keeps _levelID and its parsed form _level in step by changing both or neither.
 */
#include "core/MainManager.h"

#include "data/IdParts.h"
#include "data/sheets/main/ChapterSheet.h"
#include "engine/base/Strings.h"

namespace {

// A level listed in several chapters belongs to the last of them. The pointer leads into the
// sheet's rows and is good only while they stay unchanged.
const ChapterSheetData* LastChapterWith(const ChapterSheet& chapters, std::string_view level) {
    const ChapterSheetData* last = nullptr;
    for (const auto& [name, chapter] : chapters.rows)
        if (std::ranges::count(chapter.levels, level) > 0) last = &chapter;
    return last;
}

}  // namespace

int MainManager::SplitLocationName(std::string_view location) {
    const size_t underscore = location.find('_');
    // Something must follow the underscore: "12" and "12_" both give -1.
    if (underscore == std::string_view::npos || underscore + 1 == location.size()) return -1;
    return IdNumber(location, 0).value_or(-1);
}

std::string MainManager::MergeLevelID(int locationNo, int levelNo, std::string_view levelLetter) {
    // 3, 7 and "b" give "3_7b". A negative number, such as the -1 of a failed parse, gives an
    // empty ID.
    return locationNo < 0 || levelNo < 0 ? "" : Concat(locationNo, '_', levelNo, levelLetter);
}

void MainManager::SetLevelID(std::string_view levelID) {
    LevelId parts(levelID);
    // An ID without a location is ignored, and the level set before stays current.
    if (!parts.location) return;
    _levelID = levelID;
    _level = std::move(parts);
}

int MainManager::LevelNo() const { return ParseInt(_level.number).value_or(-1); }

std::string MainManager::GetChapterName(std::string_view level) const {
    const ChapterSheetData* const chapter = LastChapterWith(*chapterSheet, level);
    return chapter ? chapter->name : "";
}

std::string MainManager::GetMainScene() const {
    const ChapterSheetData* const chapter = LastChapterWith(*chapterSheet, _levelID);
    // Empty when the level is in no chapter, which LoadLocation tests for.
    return chapter ? chapter->mainScene : "";
}
