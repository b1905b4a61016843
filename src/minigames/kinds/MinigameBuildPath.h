#pragma once

#include "minigames/kinds/StoryMinigame.h"

class BuildPathElement;

// Join the path: its pieces start turned at random, and each press turns one until all of them fit. Those of the path lie
// in its order, so that what flows can be seen to come as far as they do.
class MinigameBuildPath : public StoryMinigame {
public:
    void OnStart() override;
    void OnButtonUp(MinigameElementButton* button) override;
    void OnMinigameRestart() override;

    bool CheckIfWin() const;

private:
    void RandomizeRotation();
    void Flow() const;

    std::vector<BuildPathElement*> Pieces() const;

    int _availableCorrectAngles = 0;  // pieces that began where they fit, over all launches
    bool _minigameComplete = false;
};
