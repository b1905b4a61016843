#pragma once

#include "level/Minigame.h"

namespace Root {
class Text;
}

// Something is moved to and fro: to one end of its slider, to the other, and so on.
class MinigameSlide : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnSliderDown(MinigameElementSlider* slider) override;
    void OnSliderUp(MinigameElementSlider* slider) override;
    void OnSliderMaxValue(MinigameElementSlider* slider) override;
    void OnSliderMinValue(MinigameElementSlider* slider) override;

    int SlidesLeft() const { return _slidesLeft; }

    int requiredSlides = 1;           // the first that counts is one to the far end
    std::vector<Ref<Object>> stains;  // each slide takes one away, the last all that are left
    Ref<Object> cloth;                // follows the pointer up and down, and so chooses the stain; may be none
    Ref<Root::Text> counterDisplay;   // may be none

    static void Describe(Class<MinigameSlide>& table);

private:
    void ArriveAt(bool farEnd);
    void WipeStains();
    void UpdateDisplay() const;
    void CheckCounter();

    Ref<MinigameElementSlider> _held;
    std::vector<Ref<Object>> _stainsLeft;
    int _slidesLeft = 0;
    bool _previousExtremumIsMax = false;
};
