#pragma once

#include "engine/scene/Component.h"
#include "input/InputTypes.h"

// Shows on a button which button of the controller presses it. Without such a picture it is hidden.
class PlatfromButtonImage : public Component {
public:
    void Init();
    void DisplayImage();

    PlatfromControllerButton button{};

    static void Describe(Class<PlatfromButtonImage>& table);
};
