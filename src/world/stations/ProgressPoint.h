#pragma once

#include "world/stations/OperativeTarget.h"

class Slider;

// A station at which work fills a bar.
class ProgressPoint : public OperativeTarget {
public:
    Ref<Slider> progressBar;
};
