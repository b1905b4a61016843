#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Object.h"
#include "meta/economy/PlayerReward.h"

// How a granted reward is handed over.
struct RewardShowing {
    bool animate = false;  // its icons fly to their counters when the popup closes
    std::string header = "ui_reward_header", description = {};
    std::function<void()> onClose = {};
};

// Grants the rewards of the InGamePurchases worksheet, and shows them to the player. The premium edition has none.
class RewardManager : public Component {
public:
    static constexpr auto EPISODE_REWARD = "episode_reward";

    // A row is meant when its type contains `sheetType`. Granting saves, and answers what was given.
    static bool HasReward(std::string_view sheetType, std::string_view rewardId);
    static std::vector<PlayerReward> Grant(std::string_view sheetType, std::string_view rewardId);
    // The same for a content that stands elsewhere, such as "CC_100 teabreak_2"; the others say where it comes from.
    static std::vector<PlayerReward> GrantContent(const std::vector<std::string>& content,
                                                  const std::string& sourceType, const std::string& source);
    static std::vector<PlayerReward> Preview(std::string_view sheetType, std::string_view rewardId);  // grants nothing
    static std::vector<PlayerReward> DecodeContentToSprite(const std::vector<std::string>& content);  // grants nothing
    static void Show(std::vector<PlayerReward> rewards, RewardShowing showing = {});
    static void RewardPlayer(std::string_view sheetType, std::string_view rewardId, RewardShowing showing = {});

    // The present for every star of an episode.
    static bool HasEpisodeReward(std::string_view episodeId);
    static bool IsEpisodeRewardDue(std::string_view episodeId);
    static void CollectEpisodeReward(std::string_view episodeId, bool animate);  // nothing unless it is due

    void AnimateRewards(const std::vector<PlayerReward>& rewards, Vec3 from);
    int GetFlyingObjectsToSpawnLimit(RewardType type) const;

    Ref<Object> flyingRewardTemplate;
    float timeBetweenSendingRewards = .1f;
    int boosterMaxToSpawn = 3, virtualCurrencyMaxToSpawn = 10, premiumCurrencyMaxToSpawn = 6;
    int infiniteLifesMaxToSpawn = 1;

    static void Describe(Class<RewardManager>& table);
};
