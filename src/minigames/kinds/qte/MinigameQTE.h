#pragma once

#include "minigames/kinds/StoryMinigame.h"
#include "ui/skins/SkinTypes.h"

class Actor;
class Image;
class Slider;
namespace Root {
class SkinableButton;
}

// A quick-time event of the story, over the scene itself. A bar sinks all the while, and rises with each press on the
// button that is due. It cannot be lost.
class MinigameQTE : public StoryMinigame {
public:
    MinigameQTE() { minigameWithoutPopup = true; }

    void Prepare(const MinigameSetup& setup) override;
    void OnStart() override;
    void OnUpdate(float deltaTime) override;

    Ref<Slider> progressBar;                         // from 0 to 1
    std::vector<Ref<Root::SkinableButton>> buttons;  // by digit
    std::vector<Ref<Image>> buttonHints;             // that stand in the scene before; they go as it begins
    std::vector<std::string> sequences;              // of digits: one for each launch, and the last for all later ones
    Root::ButtonSkinType rightButtonSkin = Root::ButtonSkinType::buttonGreen;
    Root::ButtonSkinType wrongButtonSkin = Root::ButtonSkinType::buttonBrown;
    float secondsToCompleteFall = 60;
    float minimalValue = .2f;         // where the bar begins, and below which it does not sink
    float maximumAnimationSpeed = 1;  // of the actors, when the bar is full

    static void Describe(Class<MinigameQTE>& table);

private:
    void UpdateButtons();
    void PressRightButton();
    void UpdateProgress(float change);
    int SegmentOf(float value) const;
    void Complete();

    std::vector<Ref<Actor>> _actors;
    std::string _animName;
    std::string _currentSequence = "0";
    size_t _currentSequenceIx = 0;  // of the next launch
    int _currentSegmentIx = 0;      // the highest that the bar has reached
    bool _complete = false;
};
