/*
 * Manages what the selected player owns and is owed: gold and coins, lives, daily rewards, ad
 * counts and boosters. Gold is the virtual currency and coins are the premium one, and both send
 * an event with each change. Times are kept as text and turned into durations when needed. Some
 * setters save at once and others do not, so a caller that uses the latter has to see to the save.
 */
#include <algorithm>

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/profile/AddCapped.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"
#include "engine/base/Strings.h"
#include "meta/daily/TimeManager.h"

namespace {

void TellOfUnknownBooster(std::string_view boosterId) {
    DebugManager::LogWarning(Concat("The profile has no entry for the booster ", boosterId, '.'));
}

}  // namespace

void PlayerProfile::AddVirtualCurrency(int amount, const std::string& sourceType, const std::string& source) {
    // Listeners may change and save the profile as well. SaveAsOne joins all of that into one save
    // after the gold has changed.
    SaveAsOne([&] {
        // The event goes out before the balance changes. The spent amount is reported as positive,
        // and an amount of 0 counts as spent.
        if (amount > 0)
            M::EM()->OnVirtualCurrencyEarned(amount, sourceType, source);
        else
            M::EM()->OnVirtualCurrencySpent(-amount, sourceType, source);
        AddCapped(GetSelectedSlot().gold, amount);
    });
}

void PlayerProfile::AddPremiumCurrency(int amount, const std::string& sourceType, const std::string& source) {
    SaveAsOne([&] {
        if (amount > 0)
            M::EM()->OnPremiumCurrencyEarned(amount, sourceType, source);
        else
            M::EM()->OnPremiumCurrencySpent(-amount, sourceType, source);
        AddCapped(GetSelectedSlot().coins, amount);
    });
}

void PlayerProfile::SpendVirtualCurrency(int amount, const std::string& targetType, const std::string& target) {
    // Spending 50 adds -50, which is then reported as 50 spent. The balance is not checked here.
    AddVirtualCurrency(-amount, targetType, target);
}

void PlayerProfile::SpendPremiumCurrency(int amount, const std::string& targetType, const std::string& target) {
    AddPremiumCurrency(-amount, targetType, target);
}

int PlayerProfile::GetVirtualCurrency() const { return GetSelectedSlot().gold; }
int PlayerProfile::GetPremiumCurrency() const { return GetSelectedSlot().coins; }

// Unlike spending, this sends no event.
void PlayerProfile::ResetCoins() {
    GetSelectedSlot().coins = 0;
    Save();
}

int PlayerProfile::GetLifes() const { return GetSelectedSlot().lives; }

void PlayerProfile::RemoveLife() {
    Slot& slot = GetSelectedSlot();
    if (!C::IF_ENABLE_FREE_TO_PLAY || slot.infiniteLives) return;

    // The refill counts from the first loss.
    if (slot.lives >= MainManager::Config->startLivesCount) slot.lastLiveTimestamp = M::TimeManager()->Stamp();
    // At 0 the count stays at 0, but the profile is still saved.
    if (slot.lives > 0) --slot.lives;
    Save();
}

// The start count is no limit here, so gifts can lift the lives above it.
void PlayerProfile::AddLifes(int count) { AddCapped(GetSelectedSlot().lives, count); }
std::string PlayerProfile::GetLiveRetrieveTimestamp() const { return GetSelectedSlot().lastLiveTimestamp; }
void PlayerProfile::SetLiveRetrieveTimestamp(std::string_view dateText) {
    GetSelectedSlot().lastLiveTimestamp = dateText;
}

void PlayerProfile::GrantInfiniteLives(int minutes) {
    // Must come before the new stamp, because the time left is measured from the old one. With 15
    // of 60 minutes left, a grant of 30 gives a period of 45; stamped first, it would give 90.
    AddCurrentInfiniteLivesTimestamp(minutes);
    SetLastInfiniteLivesTiestamp(M::TimeManager()->Stamp());
    // Comes last because it saves, and so takes the period and the stamp along.
    SetInfiniteLivesTrigger(true);
}

// This is the stored flag. It does not turn false by itself when the time runs out;
// SetInfiniteLivesTrigger has to be called.
bool PlayerProfile::HasInfiniteLifes() const { return GetSelectedSlot().infiniteLives; }

void PlayerProfile::SetInfiniteLivesTrigger(bool infinite) {
    GetSelectedSlot().infiniteLives = infinite;
    Save();
}

std::string PlayerProfile::GetCurrentInfiniteLivesTimestamp() const {
    return GetSelectedSlot().currentInfiniteLivesTimestamp;
}

void PlayerProfile::AddCurrentInfiniteLivesTimestamp(int minutes) {
    const Duration period = Duration::FromMinutes(minutes) + GetInfiniteLivesTimeLeft();
    // Despite its name the field holds the length of the period, not a date. Its start is in
    // lastInfiniteLivesTiestamp.
    GetSelectedSlot().currentInfiniteLivesTimestamp = period.Text();
}

std::string PlayerProfile::GetLastInfiniteLifesTimestamp() const { return GetSelectedSlot().lastInfiniteLivesTiestamp; }

void PlayerProfile::SetLastInfiniteLivesTiestamp(std::string_view dateText) {
    GetSelectedSlot().lastInfiniteLivesTiestamp = dateText;
}

Duration PlayerProfile::GetInfiniteLivesTimeLeft() const {
    const Slot& slot = GetSelectedSlot();
    // A period that cannot be parsed counts as zero, so no time is left.
    const Duration period = Duration::Parse(slot.currentInfiniteLivesTimestamp).value_or(Duration{});
    // Without a usable stamp no time counts as elapsed, and the whole period is left.
    const Duration elapsed = M::TimeManager()->TimeSince(slot.lastInfiniteLivesTiestamp).value_or(Duration{});
    // 30 minutes with 40 elapsed give zero rather than a negative time, which would shorten the
    // next grant.
    return std::max(period - Duration::FromMilliseconds(elapsed.TotalMilliseconds()), Duration{});
}

int PlayerProfile::GetCurrentRewardIndex() const { return GetSelectedSlot().currentRewardIndex; }

void PlayerProfile::NextCurrentRewardIndex() {
    int& index = GetSelectedSlot().currentRewardIndex;
    // The cap itself is still a valid index. With a cap of 6 the index runs from 0 to 6 and then
    // starts again at 0.
    index = index < MainManager::Config->rewardedDaysCap ? index + 1 : 0;
}

void PlayerProfile::ResetCurrentRewardIndex() { GetSelectedSlot().currentRewardIndex = 0; }
std::string PlayerProfile::GetLastDailyRewardTimestamp() const { return GetSelectedSlot().lastDailyRewardTimestamp; }

void PlayerProfile::SetLastDailyRewardTimestamp(std::string_view dateText) {
    GetSelectedSlot().lastDailyRewardTimestamp = dateText;
    Save();
}

bool PlayerProfile::IsDailyRewardWaiting() const { return GetSelectedSlot().dailyRewardWaiting; }
void PlayerProfile::SetDailyRewardWaiting(bool waiting) { GetSelectedSlot().dailyRewardWaiting = waiting; }
bool PlayerProfile::IsReturnRewardWaiting() const { return GetSelectedSlot().returnRewardWaiting; }
void PlayerProfile::SetReturnRewardWaiting(bool waiting) { GetSelectedSlot().returnRewardWaiting = waiting; }

bool PlayerProfile::IsNewPlayerDailyRewardAlreadyTaken() const { return GetSelectedSlot().newPlayerDailyRewardTaken; }
void PlayerProfile::SetNewPlayerDailyRewardTaken(bool taken) { GetSelectedSlot().newPlayerDailyRewardTaken = taken; }

int PlayerProfile::GetLivesAdsToday() const { return GetSelectedSlot().livesAdsToday; }
void PlayerProfile::AddLivesAdToday() { AddCapped(GetSelectedSlot().livesAdsToday, 1); }
int PlayerProfile::GetDoubleCoinsAdsToday() const { return GetSelectedSlot().doubleCoinsAdsToday; }
void PlayerProfile::AddDoubleCoinsAdToday() { AddCapped(GetSelectedSlot().doubleCoinsAdsToday, 1); }
void PlayerProfile::ResetAdsValues() { GetSelectedSlot().livesAdsToday = GetSelectedSlot().doubleCoinsAdsToday = 0; }

const PlayerProfile::Counts& PlayerProfile::GetBoosters() const { return GetSelectedSlot().boosters; }

int PlayerProfile::GetBoosterCount(std::string_view boosterId) const {
    if (!GetBoosters().Contains(boosterId)) TellOfUnknownBooster(boosterId);
    return GetBoosters().Get(boosterId);
}

// Changes only an entry that exists; AddCurrentBooster creates them. An unknown id is logged, and
// its count is dropped.
void PlayerProfile::AddBooster(std::string_view boosterId, int count) {
    if (int* owned = GetSelectedSlot().boosters.Find(boosterId))
        AddCapped(*owned, count);
    else
        TellOfUnknownBooster(boosterId);
}

void PlayerProfile::RemoveBooster(std::string_view boosterId) { AddBooster(boosterId, -1); }

void PlayerProfile::AddCurrentBooster(std::string_view boosterId, int count) {
    // Add does not overwrite, so the count of a booster already listed stays as it was.
    if (!GetSelectedSlot().boosters.Add(boosterId, count))
        DebugManager::LogWarning(Concat("The profile already has an entry for the booster ", boosterId, '.'));
}

bool PlayerProfile::AnyBoosterUnlocked(std::string_view levelType) const {
    return std::ranges::any_of(ProfileContent::Boosters(), [&](const BoosterData* booster) {
        // An empty level type matches all boosters, so the question becomes whether any booster at
        // all has been reached.
        return ProfileContent::HasReached(booster->UnlockLevel()) &&
               (levelType.empty() || levelType == booster->levelType);
    });
}
