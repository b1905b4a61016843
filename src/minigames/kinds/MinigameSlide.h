#pragma once

#include "level/Minigame.h"

// Something is moved to and fro: to one end of its slider, to the other, and so on. Each slide wipes the nearest
// stains.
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
    std::vector<Ref<Object>> stains;  // may be none
    Ref<Object> cloth;                // follows the pointer up and down; may be none

    static void Describe(Class<MinigameSlide>& table);

private:
    void FollowPointer();
    void ArriveAt(bool farEnd);
    void WipeNearest();
    void UpdateDisplay() const;
    void CheckCounter();

    Ref<MinigameElementSlider> _held;
    int _slidesLeft = 0;
    size_t _stainsLeft = 0;  // these come first among the stains
    bool _previousExtremumIsMax = false;
};
