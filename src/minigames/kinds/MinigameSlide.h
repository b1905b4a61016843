#pragma once

#include "level/Minigame.h"

namespace Root {
class Text;
}

// Something is moved to and fro: to one end of its slider, to the other, and so on. With a cloth, it wipes the stains
// that it touches, and is done when all are gone.
class MinigameSlide : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnSliderDown(MinigameElementSlider* slider) override;
    void OnSliderUp(MinigameElementSlider* slider) override;
    void OnSliderMaxValue(MinigameElementSlider* slider) override;
    void OnSliderMinValue(MinigameElementSlider* slider) override;

    int SlidesLeft() const { return _slidesLeft; }

    int requiredSlides = 1;           // without a cloth; the first that counts is one to the far end
    std::vector<Ref<Object>> stains;  // for the cloth
    Ref<Object> cloth;                // follows the pointer up and down; may be none
    Ref<Root::Text> counterDisplay;   // may be none

    static void Describe(Class<MinigameSlide>& table);

private:
    struct Stain {
        Ref<Object> object;
        float left = 1;  // a share of it
    };

    void FollowPointer();
    void ArriveAt(bool farEnd);
    void Wipe(float way);
    void UpdateDisplay() const;
    void CheckCounter();

    Ref<MinigameElementSlider> _held;
    std::vector<Stain> _stainsLeft;
    int _slidesLeft = 0;
    bool _previousExtremumIsMax = false;
};
