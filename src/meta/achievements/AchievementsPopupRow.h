#pragma once

#include "data/OrderedMap.h"
#include "meta/achievements/Achievement.h"

class AchievementStar;
class Button;
class Image;
class SelectableObject;
class Slider;
class Text;
namespace Root {
class Text;
}

// An achievement with the medal of its highest stage: a row of the list, or the notice of an unlock.
class AchievementsPopupRow : public Component {
public:
    void Init(Achievement* achievement);

    // The count is that of the unlock, which may have moved on, or been reset, by the time the notice has its turn.
    void InitAchievemntUnlockNotification(Achievement* achievement, int count, const std::string& rowTittle);

    void UpdateIcons();                             // reads them in the background
    bool IsUnseen() const;                          // a stage was unlocked that the player has not seen here
    Routine HandleUnlock();                         // shows it
    SelectableObject* GetSelectableObject() const;  // the claim button, while there is something to claim

    void OnClaimButtonClick();  // pays the reward of the next stage, if it is due

    // Steps of the movements.
    void OnUnlockAnimationEnd();
    void OnReceiveAnimationWhenInvisible() { ShowRewardForCurrentStage(); }

    Ref<Image> previousStageIcon, currentStageIcon;
    Ref<Root::Text> title, description;

    // Only in the list.
    Ref<Text> progressText;
    Ref<Slider> progressSlider;
    std::vector<Ref<AchievementStar>> stars;
    Ref<Button> claimButton;  // takes the slider's place
    Ref<Text> rewardText;
    Ref<Image> rewardCurrencyImage;

    static void Describe(Class<AchievementsPopupRow>& table);

private:
    void Show(Achievement* achievement, int count);
    const Achievement::Stage& StageNear(int index) const;  // the first or the last where there is none
    void ShowProgress();
    void ShowStars();
    void ShowClaimButton();
    void ShowRewardForCurrentStage();
    void RewardPlayer(const OrderedMap<std::string, int>& rewards) const;
    Routine LoadIcon(Ref<Image> image, std::string fileName);

    Ref<Achievement> _achievement;
    int _count = 0;
    int _reached = 0;  // stages
};
