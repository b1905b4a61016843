#pragma once

#include "engine/scene/Component.h"

// Plays the animator of its object at a speed of its own, so that like things do not fade in step.
class Fader : public Component {
public:
    float minTime = 0, maxTime = 0;  // seconds that a clip of one second lasts; 0: not given

    static void Describe(Class<Fader>& table);

protected:
    void OnFirstFrame() override;

private:
    float Duration() const;
};
