#pragma once

#include "engine/graphics/Bitmap.h"

// The frame's drawing step: cameras with a target first, then those of the screen, then the overlays.
namespace Drawing {

// Draws and shows the frame, unless the screen is not open or drawing is skipped.
void DrawFrame();

// A driven run skips every frame and takes shots.
void SetSkipped(bool skipped);

// Draws things as they stand now and reads the picture back; empty when the screen is not open.
Bitmap Shot();

}  // namespace Drawing
