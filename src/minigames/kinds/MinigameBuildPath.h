#pragma once

#include "minigames/kinds/StoryMinigame.h"

class BuildPathElement;

// Join the path: its pieces start turned at random, and each press turns one until all of them fit. They lie in the
// order of the path, and what flows comes as far as they fit.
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
