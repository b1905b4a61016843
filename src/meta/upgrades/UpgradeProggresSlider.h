#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Animator;
class Button;
class Slider;
namespace Root {
class Text;
}

// Counts the stars that the upgrades of a place have brought for one of its episodes. A full one offers its present,
// once.
class UpgradeProggresSlider : public Component {
public:
    void Init(std::string episodeId, int maxValue);
    void SetProgress(int stars);
    void RefreshReward();  // waiting, due or taken

    int GetMaxValue() const { return _maxValue; }
    bool ValueIsFull() const { return _currValue >= _maxValue; }

    // The stars of each bar: what one has no need of flows into the next.
    static std::vector<int> ShareOut(int stars, const std::vector<int>& needs);

    Ref<Slider> progressSlider;
    Ref<Root::Text> sliderText;
    Ref<Button> rewardButton;  // with an animator: "lock", "unlock", "click"
    Ref<Object> rewardTaken;

    static void Describe(Class<UpgradeProggresSlider>& table);

protected:
    void OnCreated() override;

private:
    bool IsRewardTaken() const;
    bool IsRewardDue() const;
    void OnRewardClick();
    Routine UnwrapReward();

    std::string _episodeId;
    int _currValue = 0, _maxValue = 0;
    RoutineHandle _unwrapping;
};
