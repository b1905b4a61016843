#pragma once

class Control;

// The one selected control, which the keys go to. A press outside it clears the selection.
class Selection {
public:
    static Control* Current();
    static void Set(Control* control);  // calls the old one's deselect handler, then the new one's select handler
    static void Clear() { Set(nullptr); }

    // For the frame loop.
    static void DispatchKeys();
};
