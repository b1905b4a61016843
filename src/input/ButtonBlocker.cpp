#include "input/ButtonBlocker.h"

#include "engine/data/Class.h"

template class Registered<ButtonBlocker>;

void ButtonBlocker::Hide() { object->SetActive(false); }
