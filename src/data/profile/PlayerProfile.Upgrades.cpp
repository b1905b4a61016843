/*
 * Records which upgrades the selected player has bought and answers what they unlock and how many
 * stars they offer. A bought upgrade is stored under its id with the index of its highest level,
 * so 0 is the first level and a missing entry means not bought. Offers come from the upgrade rows,
 * and an offer's Kind, which may be null, holds its levels.
 */
#include <algorithm>
#include <ranges>

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"
#include "data/records/UpgradeData.h"
#include "engine/base/Strings.h"

using ProfileContent::UpgradeRows;

namespace {

constexpr Parameter UNLOCK = Parameter::unlockOrderTarget;

// The first, of whatever location.
const UpgradesSheetData* OfferThatUnlocks(std::string_view objectName) {
    for (const auto& [id, offer] : UpgradeRows())
        if (offer.AnyAffectedObjectsContains(objectName) && offer.Kind() && offer.Kind()->AnyLevelHasParam(UNLOCK))
            return &offer;
    return nullptr;
}

// The shop shows a star for each level of an offer.
int StarsOnEpisode(const UpgradesSheetData& offer, std::string_view episodeId) {
    // iota stops before its end, hence the + 1: a MaxLevel of 2 gives levels 0, 1 and 2. A
    // MaxLevel of -1 gives none.
    const auto levels = std::views::iota(0, offer.MaxLevel() + 1);
    return std::ranges::count_if(levels, [&](int level) { return offer.IsOnEpisode(level, episodeId); });
}

}  // namespace

const PlayerProfile::Counts& PlayerProfile::GetBoughtUpgrades() const { return GetSelectedSlot().upgrades; }

// Takes no payment and does not save; both are up to the caller.
void PlayerProfile::BuyUpgrade(std::string_view uniqueId) {
    Counts& bought = GetSelectedSlot().upgrades;
    // Add succeeds only for a missing entry, so the first purchase ends here at level 0. Later
    // ones go on below: with three levels the entry rises to 1 and 2, and a further purchase logs
    // an error.
    if (bought.Add(uniqueId, 0)) return;

    const UpgradeData* kind = GetUpgradeData(uniqueId);
    if (!kind)
        DebugManager::LogError(Concat("Upgrade of ID ", uniqueId, " couldn't be found in Balance Config."));
    else if (bought[uniqueId] < std::ssize(kind->levels) - 1)
        ++bought[uniqueId];
    else
        DebugManager::LogError(Concat('(', uniqueId,
                                      ") Tried to buy next level of upgrade that already has max level. "
                                      "This shouldn't happen. Are levels assigned in Balance Config?"));
}

void PlayerProfile::ValidateUpgrades() {
    // Drops purchases whose offer is no longer among the upgrade rows.
    GetSelectedSlot().upgrades.RemoveIf([](const auto& entry) { return !UpgradeRows().Contains(entry.first); });
}

bool PlayerProfile::UnlockingUpgradeBought(std::string_view objectName, std::string_view levelId) const {
    const auto sheet = M::MM()->upgradesSheet;
    // An object that no upgrade unlocks on this level is open to everyone.
    if (!sheet || !sheet->UpgradeExists(UNLOCK, objectName, levelId)) return true;
    const UpgradesSheetData* offer = OfferThatUnlocks(objectName);
    if (!offer) return false;

    const auto& levels = offer->Kind()->levels;
    // -1 for an offer not bought keeps the loop below from running, so the answer is false.
    const int bought = GetBoughtUpgrades().Get(offer->uniqueId, -1);
    // All levels up to the bought one are searched, since an earlier level may have done the
    // unlocking. The second bound covers a bought level higher than the levels there are now.
    for (int level = 0; level <= bought && level < std::ssize(levels); ++level)
        if (levels[level].HasParam(UNLOCK) && std::ranges::count(offer->GetAffectedObjects(level), objectName) > 0)
            return true;
    return false;
}

// Null can mean an unknown id or an offer without a kind. BuyUpgrade treats both alike.
const UpgradeData* PlayerProfile::GetUpgradeData(std::string_view uniqueId) {
    const UpgradesSheetData* offer = UpgradeRows().Find(uniqueId);
    return offer ? offer->Kind() : nullptr;
}

PlayerProfile::Counts PlayerProfile::GetUpgradesForPremium() {
    Counts highest;
    // Offers without a kind or without levels are left out, so each entry is a level of 0 or more.
    for (const auto& [id, offer] : UpgradeRows())
        if (offer.Kind() && offer.MaxLevel() >= 0) highest.Add(id, offer.MaxLevel());
    return highest;
}

bool PlayerProfile::UpgradeContainsEpisodeIDAsUnlockTrigger(std::string_view episodeId,
                                                            const UpgradesSheetData& offer) {
    return offer.episodeLevel1 == episodeId || offer.episodeLevel2 == episodeId || offer.episodeLevel3 == episodeId;
}

int PlayerProfile::GetMaxUpgradeStarForCurrentEpisode(std::string_view uniqueId) {
    const UpgradesSheetData* offer = UpgradeRows().Find(uniqueId);
    return offer ? StarsOnEpisode(*offer, GetCurrentEpisodeName()) : 0;
}

int PlayerProfile::GetMaxUpgradeStarsForEpisode(std::string_view episodeId, std::string_view locationName) {
    int stars = 0;
    // The location is taken from the level that unlocks the offer, while the stars are counted by
    // episode.
    for (const auto& [id, offer] : UpgradeRows())
        if (GetLocationNameFromLevelName(offer.unlockLevel) == locationName) stars += StarsOnEpisode(offer, episodeId);
    return stars;
}
