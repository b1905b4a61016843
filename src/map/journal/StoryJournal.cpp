/*
 * Fills the journal with one row per story level, either for everything or for one episode, and
 * decides when a test row's scenes are open.
 */
#include "map/journal/StoryJournal.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"

template class Registered<StoryJournal>;
template class Registered<TestRow>;

namespace {

// None when the episode has only mysteries, or does not exist.
const ChapterSheetData* FirstOrdinaryChapter(std::string_view episodeId) {
    // The first match wins, and its levels stand for the whole episode.
    for (const auto& [name, chapter] : ProfileContent::ChapterRows())
        if (chapter.episode == episodeId && chapter.flags != C::MYSTERY_LOCATION_TAG) return &chapter;
    return nullptr;
}

}  // namespace

void StoryJournal::Fill(const std::string& selector) {
    // Selector "2" looks for "episode_2". If no chapter is found, no rows appear unless the
    // selector is ALL.
    const ChapterSheetData* const chapter = FirstOrdinaryChapter("episode_" + selector);
    // The number rises only for rows that are created, so each selection counts from 1.
    for (int number = 0; const std::string& levelId : StoryLevels())
        if (selector == ALL || (chapter && std::ranges::count(chapter->levels, levelId))) CreateRow(levelId, ++number);
}

bool TestRow::IsOpen(const StoryScene& scene) const {
    const PlayerProfile& profile = *M::PP();
    // An intro needs its level unlocked, an outro needs it completed.
    return scene.part == TimelineType::Intro ? profile.IsLevelUnlocked(scene.levelId)
                                             : profile.IsLevelCompleted(scene.levelId);
}

std::string TestRow::Label(const StoryScene& first, int number) const {
    return IsOpen(first) ? Concat("Part ", number) : "Play level x to unlock";
}

void TestRow::OnSceneClick(const StoryScene& scene) { scene.PlayTimeline(nullptr, false); }
