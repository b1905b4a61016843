#include "meta/daily/DailyRewardPopup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "level/BoosterManager.h"
#include "meta/daily/RewardObject.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardManager.h"
#include "presentation/audio/AudioManager.h"

template class Registered<DailyRewardPopup>;

namespace {

constexpr std::string_view ROW_TYPE = "daily_reward", NEW_PLAYER_ROW = "daily_reward_newplayer";
constexpr float UNWRAPPING_SECONDS = .5f;

using Row = InGamePurchasesSheetData;

// The worksheet's days stand in order. None past the last.
const Row* RowOf(int day) {
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    if (!sheet) return nullptr;
    for (const auto& [id, row] : sheet->rows)
        if (row.type == ROW_TYPE && id != NEW_PLAYER_ROW && day-- == 0) return &row;
    return nullptr;
}

// Whoever has never taken one gets a present of their own instead.
const Row* TodaysRow(int today) {
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    const bool isNewcomer = sheet && !M::PP()->IsNewPlayerDailyRewardAlreadyTaken();
    const Row* const welcome = isNewcomer ? sheet->rows.Find(NEW_PLAYER_ROW) : nullptr;
    return welcome ? welcome : RowOf(today);
}

void Announce(const Row& row, int day, const std::vector<PlayerReward>& rewards) {
    EventManager& events = *M::EM();
    std::vector<std::string> names;
    for (const auto& [key, amount] : PurchaseManager::DecodeContentToString(row.content)) {
        names.push_back(Concat(key, amount));
        if (BoosterManager::GetBoosterData(key)) events.OnBoosterClaimed(key, Concat("DailyReward", day));
    }
    for (const PlayerReward& reward : rewards)
        if (reward.rewardType == RewardType::InfiniteLife)
            events.OnInfiniteLivesClaimed("DailyReward", reward.rewardQuantity);
    events.OnDailyRewardClaimed(row.id, Join(names, "_"));
}

std::vector<PlayerReward> Claim(int today) {
    PlayerProfile& profile = *M::PP();
    if (!profile.IsDailyRewardWaiting()) return {};
    const Row* const row = TodaysRow(today);
    if (!row) DebugManager::LogWarning(Concat("No row of InGamePurchases has a reward for day ", today + 1));

    std::vector<PlayerReward> rewards;
    profile.SaveAsOne([&] {
        profile.SetDailyRewardWaiting(false);
        if (!row) return;
        if (row->id == NEW_PLAYER_ROW) profile.SetNewPlayerDailyRewardTaken(true);
        rewards = RewardManager::GrantContent(row->content, row->type, Concat("Day", today + 1));
        Announce(*row, today + 1, rewards);
    });
    return rewards;
}

}  // namespace

void DailyRewardPopup::Describe(Class<DailyRewardPopup>& table) {
    table.Base<Popup>();
    table.Field<&DailyRewardPopup::content>();
    table.Field<&DailyRewardPopup::rewardObjectTemplate>();
    table.Field<&DailyRewardPopup::rewardObjectBigTemplate>();
    table.Field<&DailyRewardPopup::checkSprite>();
}

void DailyRewardPopup::Open(int today, int daysInCycle) {
    content->DestroyChildren();
    _rewardObjects.clear();
    for (int day = 0; day < daysInCycle; ++day) AddTile(day, today, daysInCycle);
    Open();
    if (today < daysInCycle) _rewardObjects[today]->PlayAnimation("Show");
}

void DailyRewardPopup::AddTile(int day, int today, int daysInCycle) {
    const bool isLast = day == daysInCycle - 1;
    RewardObject& tile = *CopyOf(isLast ? *rewardObjectBigTemplate : *rewardObjectTemplate, content);
    tile.object->name = Concat("Day", day + 1);
    const Row* const row = day == today ? TodaysRow(today) : RowOf(day);
    tile.Init(M::LANG()->ReplaceInTranslation("ui_day", LangManager::MARKER_QUANTITY, ToText(day + 1)),
              row ? RewardManager::DecodeContentToSprite(row->content) : std::vector<PlayerReward>());
    if (day < today) tile.RewardCheck(checkSprite);
    tile.button->interactable = day == today;
    tile.button->onClick.Subscribe(this, [this, day] { OnRewardButtonClick(day); });
    _rewardObjects.push_back(&tile);
}

bool DailyRewardPopup::Escape() {
    for (const Ref<RewardObject>& tile : _rewardObjects)
        if (tile->button->interactable) return tile->button->Press(), true;
    return Popup::Escape();
}

void DailyRewardPopup::OnRewardButtonClick(int day) {
    RewardObject& tile = *_rewardObjects[day];
    tile.button->interactable = false;
    tile.PlayAnimation("Hide");
    M::AM()->PlaySound(UISoundMarker::levelButtonUnlock);
    const Row* const row = TodaysRow(day);
    const bool isWelcome = row && row->id == NEW_PLAYER_ROW;
    StartRoutine(HandOver(day, Claim(day), isWelcome ? "ui_dailyReward_welcome" : ""));
}

Routine DailyRewardPopup::HandOver(int day, std::vector<PlayerReward> rewards, std::string description) {
    co_await RealSeconds(UNWRAPPING_SECONDS);
    _rewardObjects[day]->OverrideSprite(checkSprite);
    if (rewards.empty() || M::MM()->IsBetweenContents()) {
        CloseIfListed();
    } else {
        RewardManager::Show(
            std::move(rewards),
            {.animate = true, .description = std::move(description), .onClose = [this] { CloseIfListed(); }});
    }
}
