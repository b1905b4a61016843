#pragma once

#include "engine/scene/Component.h"

class Button;
class DailyTask;
class DailyTaskGift;
class Image;
class Slider;
namespace Root {
class SkinablePanel;
class Text;
}  // namespace Root

// One of the day's three tasks in their popup.
class DailyTaskPanel : public Component {
public:
    void ShowTask(const DailyTask& task, std::function<void()> onAdShown);  // the current one
    void SetLocked();
    void SetCompleted();

    Ref<Image> dailyTaskIcon, lockIcon;
    Ref<Root::Text> descriptionText, lockedText, progressText;
    Ref<Slider> progressSlider;
    Ref<DailyTaskGift> gift;
    Ref<Button> ADButton;  // another task for an advert
    Ref<Root::SkinablePanel> skinablePanel;

    static void Describe(Class<DailyTaskPanel>& table);

protected:
    void OnFirstFrame() override;

private:
    void LockPanelUI(bool showLock, bool completed);

    std::function<void()> _onAdShown;
};
