#pragma once

#include "engine/graphics/Bitmap.h"

class Batch;

// The frame's drawing step: cameras with a target first, then those of the screen, then the overlays.
namespace Drawing {

// Draws and shows the frame, unless the screen is not open, drawing is skipped, or the window shows the same already.
void DrawFrame();
bool IsStill();  // whether the window needed nothing new in the last frame
void Refresh();  // the system may have lost what the window showed

// A driven run skips every frame and takes shots.
void SetSkipped(bool skipped);

// Draws things as they stand now and reads the picture back; empty when the screen is not open.
Bitmap Shot();

// What the screen's cameras and the overlays would draw now, for measuring.
void Gather(Batch& batch);

}  // namespace Drawing
