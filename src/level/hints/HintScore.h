#pragma once

// How urgent a step towards an ordered item is. Any with the top mark goes before all without.
struct HintScore {
    int priority = 0;
    bool topPriority = false;
};
