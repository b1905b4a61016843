#include "meta/economy/Lives.h"

#include "core/DateTimeExtension.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "meta/daily/TimeManager.h"

namespace {

int MissingLives() { return std::max(MainManager::Config->startLivesCount - M::PP()->GetLifes(), 0); }
Duration RefillPeriod() { return Duration::FromMinutes(std::max(MainManager::Config->retrieveLifeOvertime, 1)); }
DateTime LivesClock() { return M::TimeManager()->CurrentDateTime(); }

// None when the stamp is no date, or one still to come, as after a clock that ran ahead was put right.
std::optional<Duration> RefillElapsed() {
    const auto start = DateTime::Parse(M::PP()->GetLiveRetrieveTimestamp());
    return start && *start <= LivesClock() ? std::optional(LivesClock() - *start) : std::nullopt;
}

// A period that began in the future would otherwise last until then.
void BeginInfiniteLivesByNow() {
    PlayerProfile& profile = *M::PP();
    const auto start = DateTime::Parse(profile.GetLastInfiniteLifesTimestamp());
    if (start && *start <= LivesClock()) return;
    profile.AddCurrentInfiniteLivesTimestamp(0);
    profile.SetLastInfiniteLivesTiestamp(LivesClock().Text());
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
    profile.SetLiveRetrieveTimestamp(DateTimeExtension::ConvertToString(LivesClock()));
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
