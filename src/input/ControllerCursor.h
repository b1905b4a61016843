#pragma once

#include "engine/scene/Object.h"

// The free cursor that a controller moves.
class ControllerCursor : public Component {
public:
    void SetActive(bool on) { object->SetActive(on); }
};
