#pragma once

#include <vector>

#include "engine/base/Ref.h"

class Actor;

namespace Crowd {

// Draws those whose ways meet beside each other, as two on one spot look like one. Once a frame, after they have moved.
// Their objects stay on their ways, so no rule notices.
void KeepApart(const std::vector<Ref<Actor>>& actors);

}  // namespace Crowd
