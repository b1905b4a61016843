#pragma once

#include "engine/scene/Component.h"

// Runs the tutorials of the Tutorials worksheet.
class TutorialManager : public Component {
public:
    void Init() {}
    void ForceFinishCurrentTutorial() {}
};
