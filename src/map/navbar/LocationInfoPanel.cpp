#include "map/navbar/LocationInfoPanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "map/chapters/ChapterPopup.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "map/overview/Route.h"
#include "meta/economy/RewardManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<LocationInfoPanel>;

namespace {

constexpr float UNWRAP_SECONDS = .5f;  // of the reward button's clip "click"

}  // namespace

LocationProgress LocationProgress::Of(const std::string& location) {
    PlayerProfile& profile = *M::PP();
    const std::string episode = profile.GetCurrentEpisodeName();
    const auto [maxCrowns, crowns] = profile.GetCrownsCountForEpisode(episode);
    LocationProgress progress{.crowns = crowns, .maxCrowns = maxCrowns};
    progress.isMystery = std::ranges::any_of(profile.GetLevelsOnLocation(location), PlayerProfile::IsLevelML);
    for (const std::string& id : PlayerProfile::GetEpisodeLevels(episode)) {
        const auto saved = profile.GetLevelData(id);
        if (!saved || PlayerProfile::GetLocationNameFromLevelName(id) != location) continue;
        progress.stars += PlayerProfile::GetDifficultyFromStars(saved.get());
        progress.maxStars += saved->stars.size();
    }
    return progress;
}

void LocationInfoPanel::Describe(Class<LocationInfoPanel>& table) {
    table.Field<&LocationInfoPanel::locationNameLabel>();
    table.Field<&LocationInfoPanel::mysteryLocationNameLabel>();
    table.Field<&LocationInfoPanel::progressText>();
    table.Field<&LocationInfoPanel::sideProgressText>();
    table.Field<&LocationInfoPanel::locationImage>();
    table.Field<&LocationInfoPanel::progressPanel>();
    table.Field<&LocationInfoPanel::progressFill>();
    table.Field<&LocationInfoPanel::rewardButton>();
    table.Field<&LocationInfoPanel::completedLabel>();
    table.Field<&LocationInfoPanel::lockedLocationObjects>();
    table.Operation("OnRewardClick", &LocationInfoPanel::OnRewardClick);
}

void LocationInfoPanel::Init(const std::string& location, const LocationProgress& progress, bool locationUnlocked) {
    currentLocationName = location;
    _progress = progress;
    _episode = M::PP()->GetCurrentEpisodeName();

    const LocationMarker* const marker = M::UI()->mapManager->GetLocationMarkerByLocationName(location);
    locationImage->sprite = marker ? marker->locationPreviewSprite : nullptr;
    locationImage->SetEnabled(locationImage->sprite != nullptr);
    for (const Ref<Root::Text>& label : {locationNameLabel, mysteryLocationNameLabel}) label->SetKey(location);
    locationNameLabel->object->SetActive(!progress.isMystery);
    mysteryLocationNameLabel->object->SetActive(progress.isMystery);
    lockedLocationObjects->SetActive(!locationUnlocked);

    progressPanel->object->SetActive(locationUnlocked && Route::GoesByEpisode() && !progress.isMystery);
    progressText->SetText(Concat(progress.stars, '/', progress.maxStars));
    sideProgressText->SetText(Concat(progress.crowns, '/', progress.maxCrowns));
    progressFill->SetValueSilently(progress.maxStars > 0 ? 1.f * progress.stars / progress.maxStars : 0);
    RefreshReward();
}

void LocationInfoPanel::RefreshReward() {
    const bool isClaimed = M::PP()->IsEpisodeAlreadyRewarded(_episode);
    rewardButton->object->SetActive(!isClaimed && RewardManager::HasEpisodeReward(_episode));
    completedLabel->SetActive(isClaimed);
    rewardButton->interactable = IsRewardDue();
    Animator& animator = Needed(rewardButton->object->Get<Animator>());
    animator.ResetTrigger(IsRewardDue() ? "lock" : "unlock");
    animator.SetTrigger(IsRewardDue() ? "unlock" : "lock");
}

bool LocationInfoPanel::IsRewardDue() const {
    return _progress.HasAllStars() && RewardManager::IsEpisodeRewardDue(_episode);
}

void LocationInfoPanel::OnRewardClick() {
    if (IsRewardDue() && !_claim.IsRunning()) _claim = StartRoutine(Claim(_episode));
}

// A player who leaves the map meanwhile finds the reward still there.
Routine LocationInfoPanel::Claim(std::string episode) {
    Needed(rewardButton->object->Get<Animator>()).SetTrigger("click");
    co_await Seconds(UNWRAP_SECONDS);
    if (M::MM()->GetContentType() != ContentType::MapMenu) co_return;
    RewardManager::CollectEpisodeReward(episode, true);
    M::UI()->chapterPopup->RefreshRewardForChapterPanels(episode);
    RefreshReward();
}
