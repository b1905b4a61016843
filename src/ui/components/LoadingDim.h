#pragma once

#include "engine/scene/Component.h"

// Covers the screen during a short wait, with an icon that turns in steps of game time.
class LoadingDim : public Component {
public:
    void SetActive(bool active);
    Routine ShowWhile(RoutineHandle work);  // unless that takes only a moment

    Ref<Object> loadingIcon;
    float rotationPerTick = 47.5f;  // degrees clockwise
    float tickInterval = 1;         // seconds

    static void Describe(Class<LoadingDim>& table);

protected:
    void OnFrame() override;

private:
    float _timer = 0;
};
