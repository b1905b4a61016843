#pragma once

#include <span>

#include "engine/text/Letters.h"

// Finds out before which letters a line may begin, by the rules of the script that they are written in. Japanese breaks
// between its phrases, and within one only where it is longer than a line.
void FindLineBreaks(std::span<Letter> letters);
