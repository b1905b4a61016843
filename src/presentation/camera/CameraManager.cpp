#include "presentation/camera/CameraManager.h"

#include "engine/data/Class.h"

template class Registered<CameraManager>;
