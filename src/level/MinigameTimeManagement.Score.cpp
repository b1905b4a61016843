#include "level/MinigameTimeManagement.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Strings.h"
#include "level/BoosterManager.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "minigames/MinigameGameplayRewardPopup.h"
#include "presentation/bubbles/BubbleComponentHearts.h"
#include "presentation/hud/HUD.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/InteractionType.h"

namespace {

constexpr const char* DIFFICULTY_NAMES[] = {"easy", "medium", "hard", "replayable"};

// Each further order of one guest is worth more; tips are not.
int ValueOfOrders(const Customer& customer) {
    int value = 0;
    float multiplier = 1;
    for (const auto& order : customer.orders) {
        int points = 0;
        for (const Item* item : order->allItems) {
            if (!item) continue;
            points += M::LM()->GetPointsForItem(item->object->name);
            value += static_cast<int>(M::BM()->GetValue("extraTipForItem", *item->object));
        }
        value += static_cast<int>(std::ceil(multiplier * points));
        multiplier += M::BM()->orderSequenceScoreMultiplierIncrement;
    }
    return value;
}

// The last heart counts as far as it is drawn full.
int ValueOfHearts(float satisfaction) {
    constexpr float FULL = BubbleComponentHearts::heartMaxThreshold - BubbleComponentHearts::heartMinThreshold;
    const float perHeart = M::BM()->scorePerHeart, whole = std::trunc(satisfaction);
    const float lastHeart = std::clamp(satisfaction - whole, 0.f, FULL) / FULL;
    return static_cast<int>(perHeart * whole) + static_cast<int>(lastHeart * perHeart);
}

}  // namespace

void MinigameTimeManagement::SetupStarTresholds() {
    const LevelSheetData& row = LevelRow();
    int* const thresholds[] = {&star1Treshold, &star2Treshold, &star3Treshold};
    if (currentDifficulty >= 0 && currentDifficulty < std::ssize(DIFFICULTY_NAMES)) {
        DebugManager::Log(Concat("Set star tresholds for ", DIFFICULTY_NAMES[currentDifficulty], " difficulty"));
        for (int star = 0; star < std::ssize(thresholds); ++star) {
            const std::string& cell =
                currentDifficulty == C::REPLAYABLE_DIFFICULTY ? row.starReplayable : row.Star(star, currentDifficulty);
            const std::optional<int> threshold = ParseInt(cell);
            const bool isAllStory =
                row.type == C::CUTSCENE_TAG || (row.type == C::MYSTERY_LOCATION_TAG && cell.empty());
            if (!threshold && !isAllStory)
                DebugManager::LogWarning(
                    Concat("Star ", star + 1, " of level ", row.level, " is no number: ", Quoted(cell)));
            *thresholds[star] = threshold.value_or(*thresholds[star]);
        }
    }
    DebugManager::Log(
        Concat("Star tresholds: S1: ", star1Treshold, " | S2: ", star2Treshold, " | S3: ", star3Treshold));
}

void MinigameTimeManagement::AddScore(int points, Object* scoreSource, bool showLabel) {
    if (M::UI()) M::UI()->AddScore(points);
    score += points;
    DebugManager::Log(Concat("Added ", points, " score. Total score is ", score));
    CheckStars();
    if (const HUD* const hud = LevelDisplay::Hud(); hud && useVFX) {
        LevelDisplay::Fly({.type = FlyingCanvas::FlyingObjectType::Coin,
                           .from = scoreSource ? scoreSource->Position() : Vec3(),
                           .to = hud->GetProgressBarEndPosition(),
                           .scale = true});
    }
    if (showLabel && useVFX) LevelDisplay::ShowScoreLabel(scoreSource, points);
    M::EM()->OnScoreAdded(points);
}

void MinigameTimeManagement::AddScore(Customer& customer) {
    AddScore(GetCustomerValue(customer), customer.object, true);
}

int MinigameTimeManagement::GetCustomerValue(const Customer& customer) {
    const int value = ValueOfOrders(customer) + ValueOfHearts(customer.satisfaction);
    if (customer.CurrentAction() != CustomerAction::Checkout) return value;
    return value * static_cast<int>(M::BoosterManager()->ManageValue(Parameter::checkoutCoinMultiplier, 1));
}

// Free-to-play knows one goal, the third threshold.
void MinigameTimeManagement::CheckStars() {
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        if (score < Goal()) return;
        starsReached = std::max(starsReached, 2);
    }
    const int thresholds[] = {star1Treshold, star2Treshold, star3Treshold};
    while (starsReached < std::ssize(thresholds) && score >= thresholds[starsReached]) ReachStar();
}

void MinigameTimeManagement::ReachStar() {
    const int star = ++starsReached;
    if (useVFX) LevelDisplay::ShowStar(star);
    M::EM()->OnStarReached(star);
}

void MinigameTimeManagement::EarnBonus(BonusType type, std::string_view message, int points, int seriesSize,
                                       Object* bonusSource) {
    const Ref<Object> speaker = bonusSource ? bonusSource : object;
    DebugManager::Log(Concat("Earned bonus: ", message, " + ", points));
    AddScore(points, bonusSource, false);
    M::EM()->OnBonusEarned(type, seriesSize, points);
    if (useVFX) LevelDisplay::ShowScoreLabel(speaker, points, std::string(message));
}

void MinigameTimeManagement::CheckInteractionSeries(InteractionType type) {
    if (std::exchange(_seriesType, type) != type) _seriesCounter = 0;
}

void MinigameTimeManagement::CheckSeriesBonus(InteractionType type) {
    if (type != _seriesType) return;
    const int count = ++_seriesCounter;
    if (count > 1 && (type == InteractionType::Service || type == InteractionType::Cleaning)) {
        const int points = static_cast<int>(M::BM()->seriesBonusBase + M::BM()->seriesBonusIncrement * (count - 1));
        const Operative* const main = M::LM()->GetMainOperative();
        EarnBonus(BonusType::InARow, Concat(count, " in a row"), points, 1, main ? main->object : nullptr);
    }
    M::EM()->OnInteractionSeries(type, count);
}

void MinigameTimeManagement::CheckLevelEndBonuses() {
    DebugManager::Log("Rechecking End BOnuses");
    if (_anythingWasCleaned && std::ranges::none_of(M::OM()->orderPoints, SpoilsAllClean))
        EarnBonus(BonusType::AllClean, "All Clean", static_cast<int>(M::BM()->allCleanBonus), 1, nullptr);
}

bool MinigameTimeManagement::SpoilsAllClean(const OrderTarget* place) {
    return place && place->NeedsCleaning() && !place->ignoreByAllCleanBonus;
}

// A restocking minigame has paid its station already.
void MinigameTimeManagement::PayMinigame(const Minigame& played) {
    DebugManager::Log(Concat("HandleNestedGameplayFinish: ", played.object->name));
    if (played.interrupted || !played.HasTimeLeft()) return;
    if (played.gameplayMinigameType == RewardMinigameType::coinBasedMinigame)
        AddScore(played.score, played.object, true);
    if (played.gameplayMinigameType != RewardMinigameType::premiumCurrencyBasedMinigame) return;
    M::PP()->AddPremiumCurrency(played.score, "MinigameReward", Concat("Stars_Reached_", played.starsReached));
    M::UI()->minigameGameplayRewardPopup->Open(played.score, played.starsReached);
}
