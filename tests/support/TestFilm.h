#pragma once

#include <filesystem>

// Writes a Matroska film of one second and 66 x 48 pixels: white for its first half and then black, over a steady
// sound at a quarter of the full level.
void WriteTestFilm(const std::filesystem::path& file);
