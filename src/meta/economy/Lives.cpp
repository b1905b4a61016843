#include "meta/economy/Lives.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "meta/daily/TimeManager.h"

namespace {

int MissingLives() { return std::max(MainManager::Config->startLivesCount - M::PP()->GetLifes(), 0); }
Duration RefillPeriod() { return Duration::FromMinutes(std::max(MainManager::Config->retrieveLifeOvertime, 1)); }

// None as well after a clock that ran ahead was put right.
std::optional<Duration> RefillElapsed() { return M::TimeManager()->TimeSince(M::PP()->GetLiveRetrieveTimestamp()); }

// A period that began in the future would otherwise last until then.
void BeginInfiniteLivesByNow() {
    PlayerProfile& profile = *M::PP();
    if (M::TimeManager()->TimeSince(profile.GetLastInfiniteLifesTimestamp())) return;
    profile.AddCurrentInfiniteLivesTimestamp(0);
    profile.SetLastInfiniteLivesTiestamp(M::TimeManager()->Stamp());
    profile.ForcedSave();
}

}  // namespace

void Lives::CatchUp() {
    PlayerProfile& profile = *M::PP();
    if (profile.HasInfiniteLifes()) {
        BeginInfiniteLivesByNow();
        if (profile.GetInfiniteLivesTimeLeft() > Duration{}) return;
        profile.AddLifes(MissingLives());
        return profile.SetInfiniteLivesTrigger(false);
    }

    const std::optional<Duration> elapsed = RefillElapsed();
    if (MissingLives() == 0 || (elapsed && *elapsed < RefillPeriod())) return;
    if (elapsed) profile.RetrieveLives(std::min<int64_t>(elapsed->ticks / RefillPeriod().ticks, MissingLives()));
    profile.SetLiveRetrieveTimestamp(M::TimeManager()->Stamp());
    profile.ForcedSave();
}

Duration Lives::GetTimeLeftToFullLifes() {
    if (M::PP()->HasInfiniteLifes() || MissingLives() == 0) return {};
    return *Countdown() + Duration{RefillPeriod().ticks * (MissingLives() - 1)};
}

std::optional<Duration> Lives::Countdown() {
    if (M::PP()->HasInfiniteLifes()) return M::PP()->GetInfiniteLivesTimeLeft();
    if (MissingLives() == 0) return {};
    return std::max(RefillPeriod() - RefillElapsed().value_or(Duration{}), Duration{});
}
