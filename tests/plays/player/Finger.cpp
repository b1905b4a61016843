/*
 * Turns taps, holds and drags into input, by way of thumbs if they are set, else by virtual touch
 * or a scripted mouse. A tap by touch or mouse is sent at once. A longer gesture is laid out in
 * Trace as one place a frame and the mouse is pressed there; Move must then be called frame after
 * frame to walk the queue and let go at its end.
 */
#include "plays/player/Finger.h"

#include <deque>

#include "core/M.h"
#include "engine/app/Frame.h"
#include "engine/graphics/Camera.h"
#include "engine/input/RealDevices.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/input/VirtualDevices.h"
#include "engine/queries/Queries.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/TextureImage.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/PlayerController.h"
#include "minigames/MinigamePopup.h"
#include "plays/player/Glance.h"
#include "plays/player/Thumbs.h"
#include "presentation/camera/CameraManager.h"
#include "ui/UIManager.h"

namespace {

std::deque<Vec2> path;  // of the finger that is down, a place a frame

// How far the nearest other thing that can be tapped is from the point, as far as that matters to a tap.
float Clearance(Vec2 point, const Object& target) {
    float clearance = PlayerController::INPUT_RADIUS;
    // The circle is searched once at the full radius, and the distance then shrinks to the nearest
    // other collider. With nothing near, it stays at INPUT_RADIUS, so distant things make no
    // difference.
    for (const Collider* other : Queries::InCircle(point, clearance, {target.layer}))
        if (other->object != &target)
            clearance = std::min(clearance, (other->ClosestPointOfBounds(point) - point).Length());
    return clearance;
}

Vec2 AimAt(const Collider& collider) {
    std::vector<Vec2> points;
    // The middle comes first because max returns the first of equals: a collider with nothing near
    // it is touched at its centre.
    for (const float x : {.5f, .3f, .7f, .1f, .9f})
        for (const float y : {.5f, .3f, .7f, .1f, .9f}) points.push_back(collider.Bounds().At({x, y}));
    return std::ranges::max(points, {}, [&](Vec2 point) { return Clearance(point, *collider.object); });
}

}  // namespace

Vec2 Finger::PlaceOf(const Object& target) {
    const Collider* const collider = target.Get<Collider>();
    if (!collider) return Canvas::ScreenRect(target).Center();
    const Vec2 point = AimAt(*collider);
    return target.layer == Layer::Minigame ? PlaceInFrame(point) : Camera::Main()->WorldToScreen(point);
}

Vec2 Finger::PlaceInFrame(Vec2 point) { return TextureImage::ToScreen(*M::CM()->minigamePopupCamera1024x768) * point; }

void Finger::Tap(const Object& target) {
    // While the minigame popup is listed, thumbs get a place to trace instead of an object to
    // press.
    const bool isPointedAt = M::UI()->minigamePopup1024x768->IsListed();
    thumbs && !isPointedAt ? thumbs->Press(target) : Tap(PlaceOf(target));
}

void Finger::Tap(Vec2 place) {
    if (thumbs) return Hold(place, 0);
    if (!touchesTheScreen) return ScriptedDevice::Click(place);
    VirtualDevices::Touch(place);
    VirtualDevices::Lift(place);
    RealDevices::TakeAll();
}

void Finger::Hold(Vec2 place, float seconds) { Trace({place, place}, seconds); }
void Finger::Drag(Vec2 from, Vec2 to, float seconds) { Trace({from, to}, seconds); }

void Finger::Trace(const std::vector<Vec2>& places, float seconds) {
    if (thumbs) return thumbs->Trace(places);
    const int stretches = std::ssize(places) - 1;
    // At least one frame goes to each stretch, so even a hold of no seconds has a place to move to
    // before letting go. There must be two places or more, for a single one makes no stretch.
    const int frames = std::max<int>(std::lround(seconds / Frame::FIXED_STEP), stretches);
    for (int frame = 1; frame <= frames; ++frame) {
        const float way = static_cast<float>(frame) * stretches / frames;
        // With three places and 10 frames, frame 5 gives way 1, the start of the second stretch,
        // which is the middle place. Frame 10 gives way 2; the cap keeps it in stretch 1 with a
        // fraction of 1, the last place, where stretch 2 would read past the end.
        const int stretch = std::min(static_cast<int>(way), stretches - 1);
        path.push_back(Lerp(places[stretch], places[stretch + 1], way - stretch));
    }
    ScriptedDevice::MoveMouse(places.front());
    ScriptedDevice::PressMouse();
}

bool Finger::Move() {
    if (thumbs) return thumbs->Move();
    if (path.empty()) return false;
    ScriptedDevice::MoveMouse(path.front());
    path.pop_front();
    // The release comes in the same call as the last move, and that call still answers true; the
    // next one answers false.
    if (path.empty()) ScriptedDevice::ReleaseMouse();
    return true;
}

// Nothing lies at the middle of the lower edge.
Vec2 Finger::PlaceOf(const Request& request) {
    return request.target ? PlaceOf(*request.target) : Screen::Size() * Vec2{.5f, .02f};
}
