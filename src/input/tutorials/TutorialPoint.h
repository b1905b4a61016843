#pragma once

#include "presentation/bubbles/BubbleSpeaker.h"

// A place for the lines of a tutorial, where nobody stands who could say them.
class TutorialPoint : public BubbleSpeaker {
public:
    TutorialPoint() { bubblePointName = "TutorialPoint"; }
};
