#include "ui/InputView.h"

#include "engine/data/Class.h"

template class Registered<InputView>;
