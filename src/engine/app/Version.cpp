#include "engine/app/App.h"

std::string_view App::Version() { return MARRAM_VERSION; }  // from `project` in CMakeLists.txt
