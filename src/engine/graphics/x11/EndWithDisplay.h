#pragma once

// When the display goes, as at a log-out, the program ends at once. The window system would have it tidy up, under the
// feet of threads that are still at work.
void EndWithDisplay();
