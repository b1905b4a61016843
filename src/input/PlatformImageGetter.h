#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "input/InputTypes.h"

class Sprite;

// Knows the pictures of the controller's buttons.
class PlatformImageGetter : public Component {
public:
    virtual Asset<Sprite> GetSprite(PlatfromControllerButton) const { return nullptr; }
};
