#pragma once

#include "engine/scene/Component.h"

// Sets up an actor that stands in a scene file, where no script spawns it.
class ActorSelfInitializer : public Component {
protected:
    void OnFirstFrame() override;
};
