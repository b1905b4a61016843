#include "meta/economy/RewardManager.h"

#include "core/C.h"
#include "core/Extensions.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "level/BoosterManager.h"
#include "map/chapters/EpisodeCounts.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardPopup.h"
#include "ui/UIManager.h"

template class Registered<RewardManager>;

namespace {

const InGamePurchasesSheetData* RewardRow(std::string_view sheetType, std::string_view rewardId) {
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    const InGamePurchasesSheetData* const row = sheet ? sheet->rows.Find(rewardId) : nullptr;
    return row && !row->type.empty() && Contains(row->type, sheetType) ? row : nullptr;
}

std::string EpisodeRewardId(std::string_view episodeId) { return Concat("reward_", episodeId); }

Asset<Sprite> RewardPicture(std::string_view name) {
    return Resources::Load<Sprite>(Concat(C::CURRENCY_IMAGE_PATH, '/', name));
}

// What an entry of a content looks like; none for a key that names nothing.
std::optional<PlayerReward> RewardOf(std::string_view key, int amount) {
    if (const BoosterData* booster = BoosterManager::GetBoosterData(key))
        return PlayerReward{booster->icon, ToText(amount), RewardType::Booster};
    if (key == PurchaseManager::COMMON_CURRENCY_CODE || key == "VC")
        return PlayerReward{RewardPicture(C::VIRTUAL_CURRENCY_IMAGE_NAME), ToText(amount), RewardType::VirtualCurrency};
    if (key == PurchaseManager::PREMIUM_CURRENCY_CODE)
        return PlayerReward{RewardPicture(C::PREMIUM_CURRENCY_IMAGE_NAME), ToText(amount), RewardType::PremiumCurrency};
    if (key != "InfiniteLHearts") return {};
    const std::string time = amount % 60 == 0 ? Concat('+', amount / 60, 'h') : Concat('+', amount, 'm');
    return PlayerReward{RewardPicture(C::HEART_IMAGE_PATH), time, RewardType::InfiniteLife};
}

void HandOver(RewardType type, const std::string& key, int amount, const std::string& sourceType,
              const std::string& source) {
    switch (type) {
        case RewardType::None:
            return;
        case RewardType::VirtualCurrency:
            return M::PP()->AddVirtualCurrency(amount, sourceType, source);
        case RewardType::PremiumCurrency:
            return M::PP()->AddPremiumCurrency(amount, sourceType, source);
        case RewardType::Booster:
            return M::PP()->AddBooster(key, amount);
        case RewardType::InfiniteLife:
            return M::PP()->GrantInfiniteLives(amount);
    }
}

// What has no counter flies to the middle of the screen.
Vec3 CounterOf(RewardType type) {
    const UIManager& ui = *M::UI();
    if (type == RewardType::VirtualCurrency) return ui.currencyCanvas->GetVirtualCurrencyPosition();
    if (type == RewardType::PremiumCurrency) return ui.currencyCanvas->GetPremiumCurrencyObjectPosition();
    if (type == RewardType::InfiniteLife) return ui.currencyCanvas->GetPlayerLivesObjectPosition();
    return ui.rewardPopup->object->Position();
}

}  // namespace

void RewardManager::Describe(Class<RewardManager>& table) {
    table.Field<&RewardManager::flyingRewardTemplate>();
    table.Field<&RewardManager::timeBetweenSendingRewards>();
    table.Field<&RewardManager::boosterMaxToSpawn>();
    table.Field<&RewardManager::virtualCurrencyMaxToSpawn>();
    table.Field<&RewardManager::premiumCurrencyMaxToSpawn>();
    table.Field<&RewardManager::infiniteLifesMaxToSpawn>();
}

bool RewardManager::HasReward(std::string_view sheetType, std::string_view rewardId) {
    return RewardRow(sheetType, rewardId) != nullptr;
}

std::vector<PlayerReward> RewardManager::Grant(std::string_view sheetType, std::string_view rewardId) {
    const InGamePurchasesSheetData* const row = RewardRow(sheetType, rewardId);
    return row ? GrantContent(row->content, row->type, row->id) : std::vector<PlayerReward>();
}

std::vector<PlayerReward> RewardManager::Preview(std::string_view sheetType, std::string_view rewardId) {
    const InGamePurchasesSheetData* const row = RewardRow(sheetType, rewardId);
    return row ? DecodeContentToSprite(row->content) : std::vector<PlayerReward>();
}

std::vector<PlayerReward> RewardManager::DecodeContentToSprite(const std::vector<std::string>& content) {
    std::vector<PlayerReward> rewards;
    for (const auto& [key, amount] : PurchaseManager::DecodeContentToString(content))
        if (auto reward = RewardOf(key, amount)) rewards.push_back(std::move(*reward));
    return rewards;
}

std::vector<PlayerReward> RewardManager::GrantContent(const std::vector<std::string>& content,
                                                      const std::string& sourceType, const std::string& source) {
    std::vector<PlayerReward> given;
    M::PP()->SaveAsOne([&] {
        for (const auto& [key, amount] : PurchaseManager::DecodeContentToString(content)) {
            auto reward = RewardOf(key, amount);
            if (!reward) continue;
            HandOver(reward->rewardType, key, amount, sourceType, source);
            given.push_back(std::move(*reward));
        }
    });
    M::UI()->currencyCanvas->Refresh();
    return given;
}

void RewardManager::Show(std::vector<PlayerReward> rewards, RewardShowing showing) {
    RewardPopup& popup = *M::UI()->rewardPopup;
    popup.Init(std::move(rewards), std::move(showing.onClose), showing.animate);
    popup.Open(showing.header, showing.description);
}

void RewardManager::RewardPlayer(std::string_view sheetType, std::string_view rewardId, RewardShowing showing) {
    Show(Grant(sheetType, rewardId), std::move(showing));
}

bool RewardManager::HasEpisodeReward(std::string_view episodeId) {
    return HasReward(EPISODE_REWARD, EpisodeRewardId(episodeId));
}

bool RewardManager::IsEpisodeRewardDue(std::string_view episodeId) {
    return HasEpisodeReward(episodeId) && !M::PP()->IsEpisodeAlreadyRewarded(episodeId) &&
           EpisodeCounts::Of(episodeId).stars.IsComplete();
}

// The record is saved with the amounts, so that no save holds the one without the other.
void RewardManager::CollectEpisodeReward(std::string_view episodeId, bool animate) {
    if (!IsEpisodeRewardDue(episodeId)) return;
    M::PP()->AddRewardedEpisode(episodeId);
    RewardPlayer(EPISODE_REWARD, EpisodeRewardId(episodeId), {.animate = animate});
}

void RewardManager::AnimateRewards(const std::vector<PlayerReward>& rewards, Vec3 from) {
    using enum FlyingObject::FadeType;
    for (const auto& [icon, quantity, type] : rewards) {
        const int count = std::min(ParseInt(quantity).value_or(1), GetFlyingObjectsToSpawnLimit(type));
        StartRoutine(Extensions::PlayRewardAnimation(flyingRewardTemplate, count, timeBetweenSendingRewards, from,
                                                     CounterOf(type), {}, icon, false,
                                                     type == RewardType::Booster ? FadeOut : None));
    }
}

int RewardManager::GetFlyingObjectsToSpawnLimit(RewardType type) const {
    constexpr int OTHERS = 10;
    const int limits[] = {OTHERS, virtualCurrencyMaxToSpawn, premiumCurrencyMaxToSpawn, boosterMaxToSpawn,
                          infiniteLifesMaxToSpawn};  // in the order of `RewardType`
    return limits[static_cast<int>(type)];
}
