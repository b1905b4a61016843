#pragma once

// The order of things within one frame, which is the same at time scale 0.
namespace Frame {

constexpr double FIXED_STEP = 1.0 / 60;

void Run(double realSeconds);

// A frame of the fixed length that first waits for the worker threads, so that runs repeat.
void RunFixed();

// Unloads everything and sets the engine back to how it began.
void Reset();

}  // namespace Frame
