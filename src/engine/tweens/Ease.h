#pragma once

// How a change is spread over its time. "In" starts slowly, "Out" ends slowly, "Back" overshoots.
enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InQuart,
    OutQuart,
    InOutSine,
    OutExpo,
    InBack,
    OutBack,
    Step,    // nothing until the end
    Smooth,  // between the keys of a curve: without a bend at either
};

// Exactly 0 up to a progress of 0, and exactly 1 from a progress of 1 on.
float Eased(Ease ease, float progress);
