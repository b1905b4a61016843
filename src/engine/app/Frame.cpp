#include "engine/app/Frame.h"

#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Graveyard.h"
#include "engine/scene/Scenes.h"

void Frame::Run(double realSeconds) {
    Time::BeginFrame(realSeconds);
    // devices

    // pointer and keys to widgets

    ComponentCalls::FirstFrame();
    ComponentCalls::Frame();
    Routines::ResumeDue();
    // tweens, animators, skeletons

    // enter and leave notices

    ComponentCalls::AfterFrame();
    // layout

    // drawing

    Routines::ResumeEndOfFrame();
    Graveyard::Free();
}

void Frame::RunFixed() {
    Workers::Finish();
    Run(FIXED_STEP);
}

void Frame::Reset() {
    Scenes::UnloadAll();
    Routines::StopAll();
    Workers::Finish();
    Resources::ForgetAll();
    Graveyard::Free();
    Time::Reset();
}
