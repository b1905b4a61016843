// Achievements about coins, diamonds and what they buy.

#include <algorithm>

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "meta/achievements/Achievement.h"

namespace {

// Passes on the first argument and swallows the rest, so that one function fits events which carry
// different details after the amount.
constexpr auto AMOUNT = [](int amount, const auto&...) { return amount; };

// An offer belongs to the episode of the level that unlocks it, even if its higher levels belong
// to a later one.
std::string EpisodeOf(const UpgradesSheetData& offer) {
    return PlayerProfile::GetEpisodeIdFromLevelName(offer.unlockLevel);
}

// As far as its levels belong to the episode.
bool IsFullyBought(const UpgradesSheetData& offer, std::string_view episode) {
    // Walks down from the top to the highest level within the episode. If levels 2 and 3 of an
    // offer belong to a later episode, the search stops at 1, and having bought level 1 is enough.
    int level = offer.MaxLevel();
    while (level >= 0 && !offer.IsOnEpisode(level, episode)) --level;
    // An offer that was not bought stands at -1, below level 0. If no level belongs to the
    // episode, the search also ends at -1 and the offer passes.
    return M::PP()->GetBoughtUpgrades().Get(offer.uniqueId, -1) >= level;
}

}  // namespace

class AchievementEarnCoins : public Achievement {
    void SubscribeToEvents() override { Count(Events().VirtualCurrencyEarned, AMOUNT); }
};
template class Registered<AchievementEarnCoins>;

class AchievementGetDiamonds : public Achievement {
    void SubscribeToEvents() override { Count(Events().PremiumCurrencyEarned, AMOUNT); }
};
template class Registered<AchievementGetDiamonds>;

class AchievementSpendPremiumCurrency : public Achievement {
    void SubscribeToEvents() override { Count(Events().PremiumCurrencySpent, AMOUNT); }
};
template class Registered<AchievementSpendPremiumCurrency>;

class AchievementSpendCoinsOnUpgrades : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().UpgradeBought, [](const std::string& id, int level) {
            const UpgradesSheetData* const offer = ProfileContent::UpgradeRows().Find(id);
            // An unknown upgrade adds nothing, and neither does a negative cost: -1 becomes 0, so
            // the count cannot shrink.
            return offer ? std::max(offer->GetCost(level), 0) : 0;
        });
    }
};
template class Registered<AchievementSpendCoinsOnUpgrades>;

// Buy the last upgrade of an episode.
class AchievementBuyAllUpgradesForEpisodes : public Achievement {
    void SubscribeToEvents() override {
        // Reads the profile rather than the level in the event, so the purchase has to be recorded
        // before the event is raised. Otherwise the last upgrade would still look unbought.
        Count(Events().UpgradeBought, [](const std::string& id, int) {
            const auto& offers = ProfileContent::UpgradeRows();
            const UpgradesSheetData* const bought = offers.Find(id);
            if (!bought) return false;
            const std::string episode = EpisodeOf(*bought);
            return std::ranges::all_of(offers, [&](const auto& entry) {
                // Offers of other episodes pass unexamined, so a single unfinished offer of this
                // episode is what makes the answer no.
                return EpisodeOf(entry.second) != episode || IsFullyBought(entry.second, episode);
            });
        });
    }
};
template class Registered<AchievementBuyAllUpgradesForEpisodes>;
