#pragma once

#include <string>
#include <vector>

// Every level with guests that is played alone; under the sanitizers only the sample.
std::vector<std::string> LevelsToPlay(std::vector<std::string> sample);
