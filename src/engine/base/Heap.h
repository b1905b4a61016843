#pragma once

// The C library's heap, kept small: without this, the process holds a good third more than the game uses.
class Heap {
public:
    static void SetUp();     // before any thread starts
    static void GiveBack();  // what was freed; takes some milliseconds
};
