#include "presentation/camera/CameraConfig.h"

#include "core/M.h"
#include "engine/data/Class.h"

template class Registered<CameraConfig>;

void CameraConfig::Init() { M::CM()->globalCameraConfig = this; }
