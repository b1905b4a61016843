/*
 * Fixes the order in which the engine's parts work within a frame, and in which they are cleared
 * afterwards. Input and time come first, then components, routines and animation, and drawing
 * last, so that the picture shows what this frame has changed.
 */
#include "engine/app/Frame.h"

#include "engine/animators/Animator.h"
#include "engine/app/App.h"
#include "engine/app/Options.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/graphics/Drawing.h"
#include "engine/input/Input.h"
#include "engine/queries/Queries.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/Scenes.h"
#include "engine/skeletons/Skeleton.h"
#include "engine/sound/Mixer.h"
#include "engine/tweens/Tweens.h"
#include "engine/web/Request.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/pointer/Pointer.h"
#include "engine/widgets/pointer/Selection.h"

void Frame::Run(double realSeconds) {
    Time::BeginFrame(realSeconds);
    Input::BeginFrame();
    Pointer::Dispatch();
    Selection::DispatchKeys();
    ComponentCalls::FirstFrame();
    ComponentCalls::Frame();
    Routines::ResumeDue();
    Tweens::Step();
    Animator::StepAll();
    Skeleton::StepAll();
    Queries::SendNotices();
    ComponentCalls::AfterFrame();
    Canvas::UpdateAll();
    ScrollView::MoveAll();
    Drawing::DrawFrame();

    Routines::ResumeEndOfFrame();
    // Frees at least once a frame, and again for as long as ReleaseMore answers true.
    do Graveyard::Free();
    while (Resources::ReleaseMore());
}

void Frame::RunFixed() {
    // Results of worker threads are in before the frame begins, so they don't depend on how fast
    // the threads ran.
    Workers::Finish();
    Request::WaitForNetwork(FIXED_STEP);
    Run(FIXED_STEP);
}

void Frame::Reset() {
    // Scenes go first, while the systems their components may use still stand. The store closes
    // before its data folder is unset.
    Scenes::UnloadAll();
    Routines::StopAll();
    Tweens::Reset();
    Workers::Finish();
    Resources::ForgetAll();
    Graveyard::Free();
    Time::Reset();
    Input::Reset();
    Pointer::Reset();
    Store::Close();
    Files::SetDataFolder({});
    Device::Reset();
    Mixer::Reset();
    Options::Reset();
    App::Reset();
}
