/*
 * Holds a player's progress between two outside sources: the saved JSON text and the game's
 * levels, achievements and boosters. One table of keys drives both writing and reading. Decode
 * reads through that table, writes the slot again to see whether something was lost, and then fits
 * the result to the content. Levels sit in two maps, those with a row in the worksheet and those
 * set aside for want of one, and a save joins the two under one key.
 */
#include "data/profile/Slot.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/SaveKey.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "meta/daily/TimeManager.h"

using Slot = PlayerProfile::Slot;
using ProfileContent::LevelRows;

namespace {

// With nothing set aside the map is written directly, which spares building the joined copy.
void WriteLevels(const Slot& slot, std::string_view key, JSONSerializationMethods& writer) {
    if (slot.levelsWithoutRow.empty()) return writer.AppendVariable(key, slot.levels);
    writer.AppendVariable(key, slot.LevelsToSave());
}

// The spelling of a key is part of the save format. Even "lastInfiniteLivesTiestamp" has to stay
// as it is, or values stored under it would no longer be found. "levels" brings its own writer
// because two maps go under that key.
constexpr SaveKey<Slot> KEYS[] = {
    {"name", &Slot::name, Slot::BLANK_NAME},
    {"showHints", &Slot::showHints, true},
    {"showNotifications", &Slot::showNotifications, true},
    {"playMusic", &Slot::playMusic, true},
    {"playSound", &Slot::playSound, true},
    {"difficulty", &Slot::difficulty, Slot::DEFAULT_DIFFICULTY},
    {"currentLevel", &Slot::currentLevel, Slot::DEFAULT_LEVEL},
    {"currentMultiLevel", &Slot::currentMultiLevel, Slot::DEFAULT_LEVEL},
    {"coins", &Slot::coins},
    {"gold", &Slot::gold},
    {"visitedOperativeTargets", &Slot::visitedOperativeTargets},
    {"seenUITutorials", &Slot::seenUITutorials},
    {"discoveredLocations", &Slot::discoveredLocations},
    {"purchasedCollectibles", &Slot::purchasedCollectibles},
    {"currentEpisode", &Slot::currentEpisode},
    {"lastPlayedLevel", &Slot::lastPlayedLevel},
    {"currentSeason", &Slot::currentSeason},
    {"rewardedLocations", &Slot::rewardedLocations},
    {"rewardedEpisodes", &Slot::rewardedEpisodes},
    {"rewardedEpisodeUpgrades", &Slot::rewardedEpisodeUpgrades},
    {"rewardedEpisodeCrowns", &Slot::rewardedEpisodeCrowns},
    {"unlockEpisodeAnimationPlayed", &Slot::unlockEpisodeAnimationPlayed},
    {"downloadedEpisodes", &Slot::downloadedEpisodes},
    {"lives", &Slot::lives},
    {"infiniteLives", &Slot::infiniteLives},
    {"currentInfiniteLivesTimestamp", &Slot::currentInfiniteLivesTimestamp},
    {"lastInfiniteLivesTiestamp", &Slot::lastInfiniteLivesTiestamp},
    {"lastDailyRewardTimestamp", &Slot::lastDailyRewardTimestamp},
    {"currentRewardIndex", &Slot::currentRewardIndex},
    {"dailyRewardWaiting", &Slot::dailyRewardWaiting},
    {"returnRewardWaiting", &Slot::returnRewardWaiting},
    {"livesAdsToday", &Slot::livesAdsToday},
    {"doubleCoinsAdsToday", &Slot::doubleCoinsAdsToday},
    {"newPlayerDailyRewardTaken", &Slot::newPlayerDailyRewardTaken},
    {"lastLiveTimestamp", &Slot::lastLiveTimestamp},
    {"dailyTasks", &Slot::dailyTasks},
    {"dailyTasksDifficulties", &Slot::dailyTasksDifficulties},
    {"currentDailyTaskIndex", &Slot::currentDailyTaskIndex},
    {"currentDailyTaskProgress", &Slot::currentDailyTaskProgress},
    {"currentDailyTaskChanged", &Slot::currentDailyTaskChanged},
    {"allCompletedRewardTaken", &Slot::allCompletedRewardTaken},
    {"introIsWatched", &Slot::introIsWatched},
    {"outroIsWatched", &Slot::outroIsWatched},
    {"cheapestCollectiblePrice", &Slot::cheapestCollectiblePrice, PlayerProfile::NO_COLLECTIBLE_FOR_SALE},
    {"collectiblePricesByLevel", &Slot::collectiblePricesByLevel},
    {"achievements", &Slot::achievements},
    {"achievementsStageRewardsTaken", &Slot::achievementsStageRewardsTaken},
    {"seenAchievements", &Slot::seenAchievements},
    {"boosters", &Slot::boosters},
    {"upgrades", &Slot::upgrades},
    {"unlockedAchievements", &Slot::unlockedAchievements},
    {"trophies", &Slot::trophies},
    {"levels", &Slot::levels, 0, WriteLevels},
};

// Whether all that `part` says is in `whole` too, however either is laid out.
bool IsHeldBy(const Json& part, const Json& whole) {
    // Kinds have to agree first, so the number 1 is not held by the text "1".
    if (part.value.index() != whole.value.index()) return false;
    if (part.IsMap()) {
        // The order of members does not matter, nor do extra ones in `whole`: {"coins":5} is held
        // by {"gold":0,"coins":5}, but not by {"gold":0}.
        return std::ranges::all_of(part.AsMap(), [&](const Json::Member& member) {
            const Json* const kept = whole.Find(member.key);
            return kept && IsHeldBy(member.value, *kept);
        });
    }
    // Lists are compared from the front, and `whole` may go on longer: [1,2] is held by [1,2,3],
    // but not by [2,1]. The sizes are checked before std::equal, which would otherwise run past
    // the end of a shorter `kept`.
    const Json::List &entries = part.AsList(), &kept = whole.AsList();
    return part.AsText() == whole.AsText() && part.AsNumber() == whole.AsNumber() && entries.size() <= kept.size() &&
           std::equal(entries.begin(), entries.end(), kept.begin(), IsHeldBy);
}

// An entry for each id, in their order. What the game does not know comes after them as it stands.
PlayerProfile::Counts Fitted(const PlayerProfile::Counts& stored, const PlayerProfile::Ids& ids, int whenNew) {
    // With ids a and b, whenNew 0 and stored b:2, x:5, the result is a:0, b:2, x:5. For a known id
    // the second loop brings the same count as the first.
    PlayerProfile::Counts fitted;
    for (const std::string& id : ids) fitted.Add(id, stored.Get(id, whenNew));
    for (const auto& [id, count] : stored) fitted.Add(id, count);
    return fitted;
}

// The config and its list come as member pointers, so one function serves both kinds of
// achievement. Without a loaded config it gives no types, and Fitted then keeps the stored counts
// as they are.
template <class Config, class List>
PlayerProfile::Ids TypesOf(Ref<Config> ConfigManager::*config, List Config::*list) {
    const ConfigManager* configs = M::CFG();
    if (!configs || !(configs->*config)) return {};
    PlayerProfile::Ids types;
    for (const Achievement* achievement : *(configs->*config).*list)
        if (achievement) types.push_back(achievement->type);
    return types;
}

}  // namespace

// The main configuration has to be in place by now, since the starting lives are read from it.
Slot::Slot(std::string_view playerName) : name(playerName), currentEpisode(ProfileContent::FirstEpisode()) {
    if (C::IF_ENABLE_FREE_TO_PLAY) currentSeason = ProfileContent::FirstSeason();
    lives = MainManager::Config->startLivesCount;
    lastLiveTimestamp = M::TimeManager()->Stamp();
    FitLevelsToSheet();
    // Needs the levels fitted above. If the worksheet lacks "1_1" and its first playable level is
    // "2_1", the player starts at "2_1"; with no levels at all the default stands.
    currentLevel = levels.empty() || LevelRows().Contains(DEFAULT_LEVEL) ? DEFAULT_LEVEL : levels.begin()->first;
}

// An id without a row is passed over, because the type of the new record comes from that row.
void Slot::AddNewLevelToSave(std::string_view levelId) {
    const LevelSheetData* row = LevelRows().Find(levelId);
    if (!row || row->type == C::CUTSCENE_TAG) return;
    if (!C::IF_ENABLE_FREE_TO_PLAY && IsLevelAdditional(levelId)) return;
    auto level = std::make_shared<LevelData>();
    level->levelType = row->type;
    levels.Add(levelId, std::move(level));
}

// The copy shares its level records with the slot; just the maps are separate. Levels in play come
// first, then those set aside.
PlayerProfile::Levels Slot::LevelsToSave() const {
    Levels all = levels;
    for (const auto& [id, level] : levelsWithoutRow) all.Add(id, level);
    return all;
}

void Slot::WriteMembers(JSONSerializationMethods& writer) const { SaveKeys::Write<Slot>(KEYS, *this, writer); }

std::string Slot::TranslateToJSON() const {
    JSONSerializationMethods writer;
    writer.AppendObject(*this);
    return std::move(writer).GetCurrentString();
}

// The result depends on comparing the text with what the slot would save right after reading it.
Slot::Reading Slot::Decode(std::string_view text) {
    const std::optional<Json> stored = C::DeserializeJson(text);
    if (!stored) {
        // These four maps start over even though nothing was read. The fit then gives listed
        // achievements, stage rewards and boosters their starting counts, while upgrades stay
        // empty.
        for (Counts* counts : {&achievements, &achievementsStageRewardsTaken, &boosters, &upgrades}) counts->Clear();
        FitToContent();
        return text.empty() ? Reading::Whole : Reading::Unreadable;
    }

    // This map has no key in the table, so reading would not replace it, and levels set aside
    // earlier would slip into the next save. Stored levels all arrive in `levels` until the fit
    // parts them.
    levelsWithoutRow.Clear();
    SaveKeys::Read<Slot>(KEYS, *stored, *this);
    // A value out of range becomes the default and is not clamped. As this precedes the
    // comparison, a text with such a difficulty counts as Partial.
    if (difficulty < C::EASY_DIFFICULTY || difficulty > C::REPLAYABLE_DIFFICULTY) difficulty = DEFAULT_DIFFICULTY;

    // Whatever the reader passed over, for whatever reason, shows when the slot is written again.
    const std::string again = Encode();
    // Equal text settles it without parsing. Otherwise the contents are compared, so spacing and
    // member order do not count, but a key missing from the table makes the result Partial.
    const bool readAll = again == text || IsHeldBy(*stored, Json::Parse(again).value_or(Json()));
    // Comes after the comparison, which should see what was read and not what the fit adds.
    FitToContent();
    return readAll ? Reading::Whole : Reading::Partial;
}

// Running it again changes nothing while the content stays the same.
void Slot::FitToContent() {
    FitLevelsToSheet();
    FitAchievementsToConfig();

    Ids boosterIds;
    for (const BoosterData* booster : ProfileContent::Boosters()) boosterIds.push_back(booster->id);
    boosters = Fitted(boosters, boosterIds, 0);
}

// The name is empty until a fit has met a single-player row. A fit leaves no level with a row in
// the set-aside map, so finding one there means that the worksheet has changed since.
bool Slot::HasOutdatedLevels() const {
    return lastSingleplayerLevelName.empty() ||
           std::ranges::any_of(levelsWithoutRow, [](const auto& entry) { return LevelRows().Contains(entry.first); });
}

void Slot::FitLevelsToSheet() {
    // Without rows, going on would take every level out of play.
    if (LevelRows().empty()) return;
    // Everything is set aside first, and the loop takes back what has a row. From records 1_1 and
    // 9_9 and playable rows 1_1 and 1_2, `levels` gets the old 1_1 and a new 1_2, and 9_9 stays
    // aside.
    levelsWithoutRow = LevelsToSave();
    levels.Clear();
    for (const auto& [id, row] : LevelRows()) {
        if (const auto* level = levelsWithoutRow.Find(id))
            levels.Add(id, *level);
        else
            AddNewLevelToSave(id);
        // Has to follow the Add, since `level` points into this map.
        levelsWithoutRow.Remove(id);
        // Rows come in worksheet order, so the last single-player one wins.
        if (row.type == C::SINGLEPLAYER_LEVEL_TAG) lastSingleplayerLevelName = id;
    }
}

// The two kinds share one map.
void Slot::FitAchievementsToConfig() {
    const Ids ordinary = TypesOf(&ConfigManager::achievementConfig, &AchievementsConfig::achievements);
    const Ids story = TypesOf(&ConfigManager::storyAchievementsConfig, &StoryAchievementsConfig::storyAchievements);

    Ids types = ordinary;
    types.insert(types.end(), story.begin(), story.end());
    achievements = Fitted(achievements, types, 0);
    // Story achievements get no entry here. New ones start at -1, because 0 already stands for a
    // claimed stage.
    achievementsStageRewardsTaken = Fitted(achievementsStageRewardsTaken, ordinary, -1);
}
