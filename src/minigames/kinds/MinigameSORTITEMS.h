#pragma once

#include "minigames/kinds/StoryMinigame.h"

// Things are tapped in their right order, and each glides to its place. After one that was not yet due, all go back.
class MinigameSORTITEMS : public StoryMinigame {
public:
    void Prepare(const MinigameSetup& setup) override;
    void OnButtonUp(MinigameElementButton* button) override;

    void LockInput(bool locked) { _inputLocked = locked; }

    std::vector<Ref<MinigameElementButton>> elementButtons;  // in the order in which they are to be tapped
    std::vector<Ref<Object>> slots;                          // one for each
    Ref<SoundSource> placeSound, resetSound;                 // may be none

    static void Describe(Class<MinigameSORTITEMS>& table);

private:
    struct Element {
        Ref<MinigameElementButton> button;
        Vec3 originPosition, targetPosition;
        bool placed = false;
    };

    void Glide(const Element& element, Vec3 to, void (MinigameSORTITEMS::*onEnd)());
    void CheckButtons();
    void OnItemReset() { LockInput(false); }
    void ResetGame();

    std::vector<Element> _elements;
    bool _inputLocked = false;
};
