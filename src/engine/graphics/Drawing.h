#pragma once

#include "engine/graphics/Bitmap.h"

class Batch;

// The frame's drawing step: cameras with a target first, then those of the screen, then the overlays.
namespace Drawing {

// Draws and shows the frame, unless the screen is not open or drawing is skipped.
void DrawFrame();

// A driven run skips every frame and takes shots.
void SetSkipped(bool skipped);

// Draws things as they stand now and reads the picture back; empty when the screen is not open.
Bitmap Shot();

// What the screen's cameras and the overlays would draw now, for measuring.
void Gather(Batch& batch);

}  // namespace Drawing
