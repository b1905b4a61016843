/*
 * Runs one fighter frame by frame, while derived classes choose its target, its direction and what
 * its death means. Init clears what is left of an earlier fight and Activate then fills the
 * health; without that, Step and TakeDamage have no effect beyond the countdown to the next
 * strike. Step either strikes, walks or rests. A strike or a hit starts a timed action through
 * Act, and while that runs Step does nothing more.
 */
#include "minigames/kinds/hacknslash/HackNSlashCharacter.h"

#include "engine/data/Class.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"
#include "world/actors/Actor.h"

template class Registered<HackNSlashCharacter>;

void HackNSlashCharacter::Describe(Class<HackNSlashCharacter>& table) {
    table.Field<&HackNSlashCharacter::movementSpeed>();
    table.Field<&HackNSlashCharacter::walkAnimationSpeed>();
    table.Field<&HackNSlashCharacter::health>();
    table.Field<&HackNSlashCharacter::damage>();
    table.Field<&HackNSlashCharacter::reach>();
    table.Field<&HackNSlashCharacter::attackTime>();
    table.Field<&HackNSlashCharacter::attackCooldown>();
    table.Field<&HackNSlashCharacter::takeDamageTime>();
    table.Field<&HackNSlashCharacter::attackAnimation>();
    table.Field<&HackNSlashCharacter::takeDamageAnimation>();
    table.Field<&HackNSlashCharacter::walkAnimation>();
}

void HackNSlashCharacter::Init(MinigameHackNSlash* fight) {
    minigame = fight;
    _active = false;
    _currentAction.Stop();
    _restLeft = 0;
}

void HackNSlashCharacter::Activate() {
    _active = true;
    _healthLeft = health;
    if (!Figure().IsInitialized()) Figure().Init("", "");
}

void HackNSlashCharacter::Deactivate() {
    // One that has died is already inactive, so it returns here and is not put back into the rest
    // animation.
    if (!std::exchange(_active, false)) return;
    _currentAction.Stop();
    Face(currentDirection, Actor::REST_ANIMATION, true, 1, false);
}

Actor& HackNSlashCharacter::Figure() const { return Needed(object->Get<Actor>()); }

void HackNSlashCharacter::Face(Dir direction, std::string_view animation, bool loop, float timescale,
                               bool force) const {
    Figure().PlayAnimation(Actor::DirectionToSkeletonType(direction), animation, loop, timescale, force);
}

// The floor is seen from a little above.
bool HackNSlashCharacter::Reaches(const HackNSlashCharacter& other) const {
    const Vec2 way = other.object->Position().XY() - object->Position().XY();
    // Height counts double: with a reach of 1, an offset of (0.6, 0.4) measures exactly 1 and is
    // reached, while (0, 0.6) measures 1.2 and is not.
    return Vec2{way.x, way.y * 2}.Length() <= reach;
}

void HackNSlashCharacter::Step(float deltaTime) {
    // Rest also runs down during an action. A cooldown of 3 that starts with a strike of .5
    // seconds leaves 2.5 after it.
    _restLeft -= deltaTime;
    if (!_active || IsBusy()) return;
    HackNSlashCharacter* const target = GetCharacterInRange();
    // The target may be null here and CanAttack may still agree; the strike then plays without
    // hitting anybody.
    if (_restLeft <= 0 && CanAttack(target)) {
        _restLeft = attackCooldown;
        if (target) currentDirection = target->object->Position().x < object->Position().x ? Dir::W : Dir::E;
        Act(attackAnimation, attackTime);
        // Damage lands as the strike begins, not when its animation ends.
        if (target) target->TakeDamage(damage, object->Position().XY());
        return;
    }
    const Vec2 direction = GetMovementDirection().Normalized();
    if (direction == Vec2{} || !CanMove(target) || !Move(direction, movementSpeed * deltaTime))
        Face(currentDirection, Actor::REST_ANIMATION, true, 1, false);
}

// Along a wall it goes on with what is left of its way. What stands higher up lies further back.
bool HackNSlashCharacter::Move(Vec2 direction, float distance) {
    const Vec2 place = object->Position().XY();
    // Tries the full way, then its sideways part, then its upright part. For (0.6, 0.8) and a
    // distance of 1 these are steps of 1, 0.6 and 0.8, so sliding along a wall is slower. Parts
    // that are zero are skipped.
    for (const Vec2 way : {direction, {direction.x, 0}, {0, direction.y}}) {
        const Vec2 next = place + way * distance;
        if (way == Vec2{} || !PositionIsValid(next)) continue;
        // A purely upright step keeps the side it faced before.
        if (way.x != 0) currentDirection = way.x > 0 ? Dir::E : Dir::W;
        Face(currentDirection, walkAnimation, true, movementSpeed * walkAnimationSpeed, false);
        object->SetPosition({next, next.y});
        return true;
    }
    return false;
}

void HackNSlashCharacter::Act(std::string_view animation, float seconds) {
    // The skeleton has to be set before the duration is asked for, as the animation is looked up
    // on the one for this direction.
    Figure().SetSkeleton(Actor::DirectionToSkeletonType(currentDirection));
    const float duration = Figure().GetAnimationDuration(animation);
    // An animation of 1 second with .5 to fill plays at speed 2. If it has no duration it plays at
    // speed 1, and the busy time is the same. `seconds` must not be 0.
    Face(currentDirection, animation, false, duration > 0 ? duration / seconds : 1, true);
    _currentAction.Stop();
    _currentAction = StartRoutine(StayBusy(seconds));
}

// The wait itself is the whole action: IsBusy asks whether this routine is still running.
Routine HackNSlashCharacter::StayBusy(float seconds) { co_await Seconds(seconds); }

// A strike that this cuts short has landed already.
void HackNSlashCharacter::TakeDamage(float amount, Vec2 from) {
    if (!_active) return;
    _healthLeft -= amount;
    Act(takeDamageAnimation, takeDamageTime);
    // Called for the fatal hit too, before Die.
    OnHit();
    if (_healthLeft > 0) return;
    // Cleared before Die, so that IsActive is already false there and later hits are ignored.
    _active = false;
    Die(from);
}
