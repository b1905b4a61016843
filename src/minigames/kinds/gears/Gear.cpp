/*
 * Holds the state and the movements of one wheel, while the minigame decides when it is placed,
 * locked or turned. Init records where the wheel lies, and both ReturnToStart and RestartGear
 * bring it back there, so Init has to run before them. AsCog gives the meshing rules a plain copy
 * of its place and radii. The rotation state set from outside decides which way JammingAnimation
 * strains.
 */
#include "minigames/kinds/gears/Gear.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "engine/tweens/Tweens.h"

template class Registered<Gear>;

namespace {

constexpr auto STRAIN = "strain";
constexpr Color LOCKED_COLOR{.93f, .94f, .95f, 1}, UNLOCKED_COLOR{1, 1, 1, 1};

}  // namespace

void Gear::Init() {
    MinigameElementButton::Init();
    // A repeated Init must not take a place to which the wheel has since been moved for its
    // initial one.
    if (std::exchange(_known, true)) return;
    _initialPosition = object->LocalPosition();
    _initialRotation = object->Rotation();
    _renderer = object->Get<SpriteRenderer>();
}

Cog Gear::AsCog() const {
    Cog cog{object->Position().XY()};
    for (const CircleCollider* circle : object->GetAll<CircleCollider>()) {
        cog.outline = std::max(cog.outline, circle->radius);
        // A body of 0 means that no circle has been seen yet; a plain minimum would stay at 0.
        // Radii 1.2 and 0.9 give an outline of 1.2 and a body of 0.9, and a single circle gives
        // the same value for both.
        cog.body = cog.body > 0 ? std::min(cog.body, circle->radius) : circle->radius;
    }
    return cog;
}

void Gear::TurnBy(float degrees) { object->SetRotation(object->Rotation() + degrees); }

void Gear::JammingAnimation() {
    // A second strain begun in mid-swing would take the tilted rotation for its resting one. Both
    // halves of the swing carry the same name, so this check covers them both.
    if (rotationState == RotationState::NotRotating || Tweens::IsRunning(object, STRAIN)) return;
    constexpr float STRAIN_DEGREES = 9;
    const float from = object->Rotation();
    // Right is negative: from 20 degrees, a wheel that turns right strains to 11 and falls back to
    // 20.
    const float way = rotationState == RotationState::RightRotation ? -STRAIN_DEGREES : STRAIN_DEGREES;
    const auto swing = [this, from, way](float share) { object->SetRotation(from + way * share); };
    const auto fallBack = [this, swing] {
        Tweens::Value(object, 1, 0, swing, {.seconds = .35f, .ease = Ease::OutBack, .name = STRAIN});
    };
    Tweens::Value(object, 0, 1, swing, {.seconds = .35f, .ease = Ease::OutQuad, .name = STRAIN, .onEnd = fallBack});
}

void Gear::ReturnToStart() {
    isPlaced = false;
    object->SetRotation(_initialRotation);
    Tweens::MoveLocal(object, _initialPosition, {.seconds = .25f, .ease = Ease::OutQuad});
}

void Gear::Lock() {
    gearIsLocked = true;
    if (_renderer) _renderer->color = LOCKED_COLOR;
    Tweens::PunchScale(object, {.1f, .1f}, {.seconds = .35f});
}

void Gear::Brighten() {
    if (_renderer) _renderer->color = UNLOCKED_COLOR;
}

void Gear::RestartGear() {
    // Tweens go first, or a return or a punch still running would overwrite the values set below.
    // The scale is reset as well, since a punch may be stopped halfway.
    Tweens::Stop(object);
    rotationState = RotationState::NotRotating;
    isPlaced = gearIsLocked = false;
    Brighten();
    object->SetLocalPosition(_initialPosition);
    object->SetRotation(_initialRotation);
    object->SetScale({1, 1});
}
