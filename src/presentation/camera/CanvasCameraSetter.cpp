/*
 * Waits for the first frame to fetch the camera from the manager; an object without a canvas is
 * left alone.
 */
#include "presentation/camera/CanvasCameraSetter.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "presentation/camera/CameraManager.h"

template class Registered<CanvasCameraSetter>;

void CanvasCameraSetter::OnFirstFrame() {
    if (Canvas* canvas = object->Get<Canvas>()) canvas->camera = M::CM()->gameplayCamera;
}
