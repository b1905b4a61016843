#include "engine/app/Frame.h"

#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/app/App.h"
#include "engine/app/Options.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/input/Input.h"
#include "engine/web/Request.h"
#include "engine/base/Workers.h"
#include "engine/queries/Queries.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/Tweens.h"

void Frame::Run(double realSeconds) {
    Time::BeginFrame(realSeconds);
    Input::BeginFrame();

    // pointer and keys to widgets

    ComponentCalls::FirstFrame();
    ComponentCalls::Frame();
    Routines::ResumeDue();
    Tweens::Step();
    Animator::StepAll();
    Queries::SendNotices();
    ComponentCalls::AfterFrame();
    // layout

    // drawing

    Routines::ResumeEndOfFrame();
    Graveyard::Free();
}

void Frame::RunFixed() {
    Workers::Finish();
    Request::WaitForNetwork(FIXED_STEP);
    Run(FIXED_STEP);
}

void Frame::Reset() {
    Scenes::UnloadAll();
    Routines::StopAll();
    Tweens::Reset();
    Workers::Finish();
    Resources::ForgetAll();
    Graveyard::Free();
    Time::Reset();
    Input::Reset();
    Store::Close();
    Files::SetDataFolder({});
    Device::Reset();
    Options::Reset();
    App::Reset();
}
