/*
 * Counts progress towards rising goals, keeps it in the profile and announces each stage reached.
 * Init builds the key and subscribes, and Load then reads the saved count. From there events lead
 * through Score to UpdateState and, at a goal, to Unlock. In free-to-play an unclaimed reward
 * halts the counting.
 */
#include "meta/achievements/Achievement.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/delivery/StreamingAssetsManager.h"
#include "data/profile/AddCapped.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "level/LevelManager.h"
#include "map/overview/MapMenu.h"
#include "meta/achievements/AchievementsMessagePopup.h"
#include "ui/UIManager.h"

template class Registered<Achievement>;

void Achievement::Stage::Describe(Class<Stage>& table) {
    table.Field<&Stage::iconFileName>();
    table.Field<&Stage::goal>();
}

void Achievement::Describe(Class<Achievement>& table) {
    table.Field<&Achievement::stages>();
    table.Field<&Achievement::title>();
    table.Field<&Achievement::description>();
}

std::filesystem::path Achievement::IconsDirectory() {
    return std::filesystem::path("Art") / "Achievements" /
           (C::IF_ENABLE_FREE_TO_PLAY ? "AchievementsF2P" : "AchievementsPremium");
}

EventManager& Achievement::Events() { return *M::EM(); }

void Achievement::Init() {
    type = GetAchievementType();
    // Listen subscribes under this object, so it must exist before SubscribeToEvents runs.
    _listening.emplace();
    SubscribeToEvents();
}

void Achievement::UnsubscribeFromEvents() { _listening.reset(); }

std::string Achievement::TrimmedTitle() const { return Trim(title); }

Asset<Sprite> Achievement::Stage::LoadIcon() const {
    return M::StreamingAssetsManager()->LoadSpriteFromFileBytes(IconsDirectory().string(), iconFileName, ICON_SIZE);
}

void Achievement::Load() {
    LoadState(M::PP()->GetAchievements().Get(type), M::PP()->GetSeenAchievements(true).Contains(type));
}

void Achievement::LoadState(int savedCount, bool wasSeen) {
    count = savedCount;
    seen = wasSeen;
    _target = TargetByProgress();
}

void Achievement::Score(int score, bool showPopup) {
    // The journal's mark stays until the next level, and what is bought meanwhile has to count.
    const bool isReplay = M::LM()->ThisRun().cutsceneOnJournal && M::MM()->GetContentType() == ContentType::GamePlay;
    if (IsAtRest() || isReplay) return;

    int raised = count;
    AddCapped(raised, score);
    // With a count of 8, a score of 5 and an unclaimed goal of 10, the count stops at 10 and the
    // profile gets 2, not 5.
    if (const Stage* const next = StageToClaim()) raised = std::min(raised, next->goal);
    M::PP()->AddAchievementScore(type, raised - count);
    count = raised;
    UpdateState(showPopup);
}

void Achievement::UpdateState(bool showPopup) {
    // Taken before `_target` moves on, since afterwards the stage just reached is no longer the
    // target.
    const Stage* const before = TargetStage();
    _target = TargetByProgress();
    if (before && count >= before->goal) Unlock(showPopup);
}

// Stage by stage, so that none is passed over.
void Achievement::ScoreUntilFixed(int expectedValue) {
    while (!Complete() && count < expectedValue) {
        const int before = count;
        // With goals 5 and 10, a count of 3 and 12 expected, premium adds 2, then 5, and ends
        // complete at 10.
        Score(std::min(expectedValue, TargetStage()->goal) - count, false);
        // Score adds nothing while a reward waits or a replay runs, and the loop would then never
        // end.
        if (count == before) return;
    }
}

void Achievement::ResetCount() {
    if (IsAtRest()) return;
    count = 0;
    M::PP()->SetAchievementScore(type, 0);
}

int Achievement::ReachedStages() const {
    return std::ranges::count_if(stages, [this](const Stage& stage) { return stage.goal <= count; });
}

std::optional<size_t> Achievement::TargetByProgress() const {
    // A count equal to the goal has reached it, so at 10 of 10 the next stage is the target. With
    // none ahead the achievement is complete.
    const auto ahead = std::ranges::find_if(stages, [this](const Stage& stage) { return stage.goal > count; });
    return ahead == stages.end() ? std::nullopt : std::optional<size_t>(ahead - stages.begin());
}

const Achievement::Stage* Achievement::StageToClaim() const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return nullptr;
    // If the last reward taken was that of stage 0, stage 1 is next; past the last stage there is
    // none.
    const size_t next = M::PP()->GetStageRewardTakenOfAchievement(type) + 1;
    return next < stages.size() ? &stages[next] : nullptr;
}

bool Achievement::HasRewardToClaim() const {
    const Stage* const next = StageToClaim();
    return next && count >= next->goal;
}

void Achievement::Unlock(bool showPopup) {
    M::PP()->UnlockAchievement(type);
    if (showPopup) ShowMessagePopup();
    // Cleared before the event and the map's notice go out, so both find the unlock unseen.
    seen = false;
    SendUnlockEvent();
    if (M::MM()->GetContentType() == ContentType::MapMenu) M::UI()->mapMenu->HandleAchievementNotification();
}

void Achievement::SendUnlockEvent() { M::EM()->OnAchievementUnlocked(this); }

void Achievement::ShowMessagePopup() { M::UI()->achievementsMessagePopup->Announce(this, "ui_achivement_unlocked"); }

std::string Achievement::GetAchievementType() const {
    std::string name = Concat(C::PACKAGE_ID, '_', Type().name, '_', title);
    // Goals 5 and 10 end the key in "_5_10", so changing a goal also starts the count over.
    for (const Stage& stage : stages) name += Concat('_', stage.goal);
    return name;
}
