#include "presentation/camera/CameraConfig.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraManager.h"

template class Registered<CameraConfig>;

void CameraConfig::Init() { M::CM()->globalCameraConfig = this; }
