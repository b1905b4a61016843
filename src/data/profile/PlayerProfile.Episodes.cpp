/*
 * Answers questions about episodes, locations and seasons by joining two sources: the sheet rows
 * and season assets, which say what exists and in which order, and the selected slot, which says
 * what the player has reached. The static lookups read the content alone, and the progress
 * questions run their results through the level records. Order matters throughout, since the front
 * and back of a list stand for the first and last level or episode. Setters write to the slot in
 * memory, and only some of them save at once.
 */
#include <algorithm>
#include <ranges>

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/IdParts.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"

using ProfileContent::ChapterOf;
using Ids = PlayerProfile::Ids;
using IdSet = PlayerProfile::IdSet;

namespace {

bool Lists(const Ids& ids, std::string_view id) { return std::ranges::find(ids, id) != ids.end(); }

// Empty when none fits.
std::string FirstOf(const auto& ids, auto fits) {
    const auto found = std::ranges::find_if(ids, fits);
    return found == ids.end() ? "" : *found;
}

// Searches from the back, so the answer is the last fit in the order of the list, not the one
// reached most recently.
std::string LastOf(const Ids& ids, auto fits) { return FirstOf(std::views::reverse(ids), fits); }

auto Chapters() { return std::views::values(ProfileContent::ChapterRows()); }

// For questions that make no sense of an episode without levels.
Ids LevelsOrWarning(std::string_view episodeId) {
    // An empty list is still returned after the warning, so callers must check it before they use
    // front or back.
    Ids levels = PlayerProfile::GetEpisodeLevels(episodeId);
    if (levels.empty()) DebugManager::LogWarning("There is no levels in episode");
    return levels;
}

bool ListsEpisode(const SeasonData& season, std::string_view episodeId) {
    // An entry of a season may be an unset asset, so it is tested before its id is read.
    return std::ranges::any_of(season.episodes,
                               [&](const auto& episode) { return episode && episode->id == episodeId; });
}

const SeasonData* SeasonWith(std::string_view episodeId) {
    for (const SeasonData* season : ProfileContent::Seasons())
        if (ListsEpisode(*season, episodeId)) return season;
    return nullptr;
}

// Season after season.
std::vector<const EpisodeData*> AllEpisodes() {
    std::vector<const EpisodeData*> episodes;
    for (const SeasonData* season : ProfileContent::Seasons())
        for (const Asset<EpisodeData>& episode : season->episodes)
            if (episode) episodes.push_back(episode.get());
    // The pointers belong to the season assets; the list owns nothing and is built anew on each
    // call.
    return episodes;
}

// An episode that is not listed stands just before the first.
const EpisodeData* EpisodeAtOffset(std::string_view episodeId, int offset) {
    const auto episodes = AllEpisodes();
    const auto found = std::ranges::find(episodes, episodeId, &EpisodeData::id);
    // With three episodes, the last at offset 1 gives position 3 and the first at offset -1 gives
    // -1, and both end as null. An unlisted id at offset 1 gives -1 + 1 = 0, the first episode.
    // Callers that don't want that must check the id beforehand.
    const auto position = (found == episodes.end() ? -1 : found - episodes.begin()) + offset;
    return position >= 0 && position < std::ssize(episodes) ? episodes[position] : nullptr;
}

// Where it is kept how far that story was watched; none for a story that nobody keeps track of.
int* WatchedState(PlayerProfile::Slot& slot, std::string_view levelId, TimelineType timeline) {
    // The game's intro and outro levels have their own fields in the slot, so they are settled
    // before the records are searched, and the timeline plays no part for them.
    if (levelId == MainManager::INTRO_LEVEL_ID) return &slot.introIsWatched;
    if (levelId == MainManager::OUTRO_LEVEL_ID) return &slot.outroIsWatched;
    const auto level = slot.levels.Get(levelId);
    // A cutscene level is not tracked even when it has a record.
    if (!level || PlayerProfile::GetLevelType(levelId) == C::CUTSCENE_TAG) return nullptr;
    // The pointer leads into the record that the slot holds, so use it at once and don't keep it
    // past a change of the slot or its levels.
    if (timeline == TimelineType::Intro) return &level->introWatched;
    return timeline == TimelineType::Outro ? &level->outroWatched : nullptr;
}

}  // namespace

Ids PlayerProfile::GetEpisodeLevels(std::string_view episodeId) {
    // An episode may be spread over several chapters. Their levels are joined in row order, and
    // callers take the back of the list as the episode's final level.
    Ids levels;
    for (const ChapterSheetData& chapter : Chapters())
        if (chapter.episode == episodeId) levels.insert(levels.end(), chapter.levels.begin(), chapter.levels.end());
    return levels;
}

Ids PlayerProfile::GetEpisodeLocations(std::string_view episodeId) {
    IdSet locations;
    for (const ChapterSheetData& chapter : Chapters())
        if (chapter.episode == episodeId) locations.Add(chapter.map);
    return locations.Keys();
}

Ids PlayerProfile::GetEpisodesOnLocation(std::string_view locationName) {
    // An episode with two chapters on this map is listed twice, which does no harm to callers that
    // look for the first or last fit.
    Ids episodes;
    for (const ChapterSheetData& chapter : Chapters())
        if (chapter.map == locationName) episodes.push_back(chapter.episode);
    return episodes;
}

std::string PlayerProfile::GetEpisodeIdFromLevelName(std::string_view levelId) {
    // A level that is in no chapter gives an empty id.
    const ChapterSheetData* chapter = ChapterOf(levelId);
    return chapter ? chapter->episode : "";
}

std::string PlayerProfile::GetLocationNameByEpisodeID(std::string_view episodeId) {
    const Ids locations = GetEpisodeLocations(episodeId);
    return locations.empty() ? "" : locations.front();
}

std::string PlayerProfile::GetLastEpisodeLevel(std::string_view episodeId) {
    const Ids levels = GetEpisodeLevels(episodeId);
    return levels.empty() ? "" : levels.back();
}

bool PlayerProfile::IsEpisodeContainsLocation(std::string_view episodeId, std::string_view locationName) {
    return Lists(GetEpisodeLocations(episodeId), locationName);
}

bool PlayerProfile::IsEpisodeContainsLevel(std::string_view episodeId, std::string_view levelId) {
    return Lists(GetEpisodeLevels(episodeId), levelId);
}

bool PlayerProfile::IsLevelML(std::string_view levelId) {
    const ChapterSheetData* chapter = ChapterOf(levelId);
    return chapter && Contains(chapter->flags, C::MYSTERY_LOCATION_TAG);
}

bool PlayerProfile::ChapterCointainsMultiplayerLevel(const ChapterSheetData& chapter) const {
    // The type is taken from the saved record, not from the sheet, so a level without a record
    // doesn't count.
    return std::ranges::any_of(chapter.levels, [&](const std::string& levelId) {
        const auto level = GetLevelData(levelId);
        return level && level->levelType == C::MULTIPLAYER_LEVEL_TAG;
    });
}

// Parts count from 0, so "episode_2" gives 2; a name without a number gives 0.
int PlayerProfile::GetEpisodeNumberFromName(std::string_view episodeId) { return IdNumber(episodeId, 1).value_or(0); }
int PlayerProfile::GetSeasonNumberFromName(std::string_view seasonId) { return IdNumber(seasonId, 1).value_or(0); }

// Counts the crowns that can be won and those that are held. With three objective levels, one of
// them without a record, and diamonds of 1 and -1 on the others, max is 2 and held is 1.
PlayerProfile::Crowns PlayerProfile::GetCrownsCountForEpisode(std::string_view episodeId) const {
    Crowns crowns;
    for (const std::string& levelId : GetEpisodeLevels(episodeId)) {
        // Without a record, as for a cutscene, the crown could never be won.
        const LevelSheetData* row = ProfileContent::LevelRows().Find(levelId);
        const auto level = GetLevelData(levelId);
        if (!row || !level || !row->LevelHasObjective()) continue;
        ++crowns.max;
        // A diamond of 0 is won as well, on the lowest difficulty; only -1 means missing. The
        // comparison adds 1 or 0.
        crowns.held += level->diamond >= 0;
    }
    return crowns;
}

bool PlayerProfile::isEpisodeUnlocked(std::string_view episodeId) const {
    // One unlocked level anywhere in the episode is enough.
    return std::ranges::any_of(LevelsOrWarning(episodeId), [&](const auto& id) { return IsLevelUnlocked(id); });
}

bool PlayerProfile::IsEpisodeFullyUnlocked(std::string_view episodeId) const {
    const Ids levels = LevelsOrWarning(episodeId);
    // Looks at the final level alone, and asks that it be completed, not merely unlocked.
    return !levels.empty() && IsLevelCompleted(levels.back());
}

bool PlayerProfile::isEpisodeCompleted(std::string_view episodeId) const {
    const Ids levels = LevelsOrWarning(episodeId);
    // The check for an empty list must come first, as front needs an element.
    if (levels.empty() || !IsLevelUnlocked(levels.front())) return false;
    const Crowns crowns = GetCrownsCountForEpisode(episodeId);
    // Completion is measured in crowns, not in finished levels. An episode where no crown can be
    // won has max 0 and never counts as completed, although 0 equals 0.
    return crowns.max > 0 && crowns.held == crowns.max;
}

std::string PlayerProfile::GetLastLevelUnlockedOnEpisode(std::string_view episodeId) const {
    const Ids levels = LevelsOrWarning(episodeId);
    const std::string last = LastOf(levels, [&](const auto& id) { return IsLevelUnlocked(id); });
    // With nothing unlocked yet the first level stands in, so the result is empty only for an
    // episode without levels.
    return last.empty() && !levels.empty() ? levels.front() : last;
}

// Derived from the level that is next to play, not from a search through the episodes.
std::string PlayerProfile::GetLastUnlockedEpisodeName() const { return GetEpisodeIdFromLevelName(GetNextLevel()); }

std::string PlayerProfile::GetLastUnlockedEpisodeOnLocation(std::string_view locationName) const {
    return LastOf(GetEpisodesOnLocation(locationName), [&](const auto& id) { return isEpisodeUnlocked(id); });
}

std::string PlayerProfile::GetEarliestUnfinishedEpisodeOnLocation(std::string_view locationName) const {
    const Ids episodes = GetEpisodesOnLocation(locationName);
    const std::string current = GetLastUnlockedEpisodeName();
    // The episode of the next level wins whenever it lies on this location, even if an earlier one
    // still lacks crowns.
    if (!current.empty() && Lists(episodes, current)) return current;
    const std::string unfinished =
        FirstOf(episodes, [&](const auto& id) { return isEpisodeUnlocked(id) && !isEpisodeCompleted(id); });
    // When every unlocked episode here is completed, the last unlocked one is given; with none
    // unlocked the result is empty.
    return unfinished.empty() ? GetLastUnlockedEpisodeOnLocation(locationName) : unfinished;
}

bool PlayerProfile::NextEpisodeAvaliable() {
    // Both getters may store a default in the slot, so this question can't be const.
    const std::string episode = GetCurrentEpisodeName();
    return SeasonContainsEpisode(GetCurrentSeason(), episode) && IsEpisodeFullyUnlocked(episode);
}

Ids PlayerProfile::GetLevelsOnLocation(std::string_view locationName) const {
    // Starts from the saved records and not from the chapter rows, so a level without a record is
    // left out. The location comes from the id of the level.
    Ids levels = GetAllLevels().Keys();
    std::erase_if(levels,
                  [&](const auto& id) { return id.empty() || GetLocationNameFromLevelName(id) != locationName; });
    return levels;
}

std::string PlayerProfile::GetLastLevelUnlockedOnLocation(std::string_view locationName) const {
    std::string last = LastOf(GetLevelsOnLocation(locationName), [&](const auto& id) { return IsLevelUnlocked(id); });
    if (last.empty()) DebugManager::LogWarning(Concat("No level of ", locationName, " is unlocked."));
    return last;
}

void PlayerProfile::DiscoverLocation(std::string_view locationName) {
    GetSelectedSlot().discoveredLocations.Add(locationName);
    // A discovery is saved at once, so callers need no Save of their own.
    Save();
}

bool PlayerProfile::IsLocationDiscovered(std::string_view locationName) const {
    return GetSelectedSlot().discoveredLocations.Contains(locationName);
}

void PlayerProfile::SetUnlockAnimationPlayed(std::string_view levelId) {
    // Writes through the shared pointer into the slot's own record. Without a record nothing
    // happens, and saving is left to the caller.
    if (const auto level = GetLevelData(levelId)) level->unlockAnimationPlayed = true;
}

std::string PlayerProfile::GetCurrentSeason() {
    // The reference matters: the default is written into the slot and stays there for later calls.
    std::string& season = GetSelectedSlot().currentSeason;
    if (season.empty()) season = ProfileContent::FirstSeason();
    return season;
}

void PlayerProfile::SetCurrentSeason(std::string_view seasonId) { GetSelectedSlot().currentSeason = seasonId; }

std::string PlayerProfile::GetCurrentEpisodeName() {
    std::string& episode = GetSelectedSlot().currentEpisode;
    // Only free-to-play fills in a first episode; otherwise the result may be empty and callers
    // must be ready for that.
    if (episode.empty() && C::IF_ENABLE_FREE_TO_PLAY) episode = ProfileContent::FirstEpisode();
    return episode;
}

void PlayerProfile::SetCurrentEpisode(std::string_view episodeId) {
    // An empty id is ignored, so a failed lookup can't wipe the current episode.
    if (!episodeId.empty()) GetSelectedSlot().currentEpisode = episodeId;
}

void PlayerProfile::EnterEpisodeOf(std::string_view levelId) {
    const std::string episode = GetEpisodeIdFromLevelName(levelId);
    // A level outside the chapters gives an empty id here, which leaves the current episode as it
    // is. An episode that no season lists becomes current while the season stays unchanged.
    SetCurrentEpisode(episode);
    if (const SeasonData* season = SeasonWith(episode)) SetCurrentSeason(season->id);
}

std::string PlayerProfile::GetLastUnlockedSeason() const {
    const SeasonData* const season = SeasonWith(GetLastUnlockedEpisodeName());
    // The first season is the answer as long as the episode is unknown or belongs to no season.
    return season ? season->id : ProfileContent::FirstSeason();
}

const SeasonData* PlayerProfile::GetSeasonData(std::string_view seasonId) {
    for (const SeasonData* season : ProfileContent::Seasons())
        if (season->id == seasonId) return season;
    return nullptr;
}

bool PlayerProfile::SeasonContainsEpisode(std::string_view seasonId, std::string_view episodeId) {
    const SeasonData* season = GetSeasonData(seasonId);
    return season && ListsEpisode(*season, episodeId);
}

const EpisodeData* PlayerProfile::GetEpisodeData(std::string_view episodeId) {
    // The search runs to the end, so of several episodes with one id the last wins, whereas
    // EpisodeAtOffset counts from the first.
    const EpisodeData* last = nullptr;
    for (const EpisodeData* episode : AllEpisodes())
        if (episode->id == episodeId) last = episode;
    return last;
}

const EpisodeData* PlayerProfile::GetNextEpisodeData() {
    const std::string current = GetCurrentEpisodeName();
    // The check keeps an unlisted current episode from getting the first one as its successor.
    // Going back needs no such check, as -1 - 1 is out of range anyway.
    return GetEpisodeData(current) ? EpisodeAtOffset(current, 1) : nullptr;
}

const EpisodeData* PlayerProfile::GetPreviousEpisodeData() { return EpisodeAtOffset(GetCurrentEpisodeName(), -1); }

std::string PlayerProfile::GetOffsetEpisode(std::string_view episodeId, int offset) {
    // Here an unlisted id is let through, so offset 1 from an empty id gives the first episode.
    const EpisodeData* episode = EpisodeAtOffset(episodeId, offset);
    return episode ? episode->id : "";
}

void PlayerProfile::AddRewardedEpisode(std::string_view episodeId) {
    // This and the other reward and animation marks below change only the slot in memory; whoever
    // sets them must call Save.
    GetSelectedSlot().rewardedEpisodes.Add(episodeId);
}
const IdSet& PlayerProfile::GetRewardedEpisode() const { return GetSelectedSlot().rewardedEpisodes; }

bool PlayerProfile::IsEpisodeAlreadyRewarded(std::string_view episodeId) const {
    return GetRewardedEpisode().Contains(episodeId);
}

void PlayerProfile::AddRewardedEpisodeCrown(std::string_view episodeId) {
    GetSelectedSlot().rewardedEpisodeCrowns.Add(episodeId);
}

const IdSet& PlayerProfile::GetRewardedEpisodeCrowns() const { return GetSelectedSlot().rewardedEpisodeCrowns; }

void PlayerProfile::AddRewardedEpisodeUpgrades(std::string_view episodeId) {
    GetSelectedSlot().rewardedEpisodeUpgrades.Add(episodeId);
}

const IdSet& PlayerProfile::GetRewardedEpisodeUpgrades() const { return GetSelectedSlot().rewardedEpisodeUpgrades; }

void PlayerProfile::AddRewardedLocation(std::string_view locationName) {
    GetSelectedSlot().rewardedLocations.Add(locationName);
}

const IdSet& PlayerProfile::GetRewardedLocations() const { return GetSelectedSlot().rewardedLocations; }

void PlayerProfile::AddAnimationUnlockPlayed(std::string_view episodeId) {
    GetSelectedSlot().unlockEpisodeAnimationPlayed.Add(episodeId);
}

const IdSet& PlayerProfile::GetEpisodeAnimationUnlockPlayed() const {
    return GetSelectedSlot().unlockEpisodeAnimationPlayed;
}

void PlayerProfile::SetEpisodeDownloaded(std::string_view episodeId) {
    GetSelectedSlot().downloadedEpisodes.Add(episodeId);
    Save();
}

bool PlayerProfile::IsEpisodeDownloaded(std::string_view episodeId) {
    IdSet& downloaded = GetSelectedSlot().downloadedEpisodes;
    const std::string first = ProfileContent::FirstEpisode();  // comes with the game
    // The first episode is entered when the question is first asked of an empty set. This changes
    // the slot but doesn't save it.
    if (downloaded.empty() && !first.empty()) downloaded.Add(first);
    return downloaded.Contains(episodeId);
}

std::optional<int> PlayerProfile::GetWatchedState(std::string_view levelId, TimelineType timeline) {
    const int* const watched = WatchedState(GetSelectedSlot(), levelId, timeline);
    // No value means that the story isn't tracked, which differs from 0, tracked but not seen.
    return watched ? std::optional(*watched) : std::nullopt;
}

void PlayerProfile::SetCutsceneAsWatched(std::string levelId, TimelineType timeline, int state, int lastStepNumber) {
    if (int* watched = WatchedState(GetSelectedSlot(), levelId, timeline))
        *watched = std::max(*watched, state);
    else if (!ProfileContent::LevelRows().Contains(levelId))
        DebugManager::LogWarning(Concat("The watched level ", levelId, " has no Levels row."));
    Save();
    // Sent after saving, and also when nothing was stored. Listeners get the state of this
    // viewing, which may be lower than the one kept.
    M::EM()->OnCutsceneWatched(levelId, timeline, state, lastStepNumber);
}
