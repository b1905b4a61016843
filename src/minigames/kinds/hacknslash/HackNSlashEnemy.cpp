#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/tweens/Tweens.h"
#include "minigames/kinds/hacknslash/HackNSlashOperative.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"

template class Registered<HackNSlashEnemy>;

void HackNSlashEnemy::Describe(Class<HackNSlashEnemy>& table) {
    table.Base<HackNSlashCharacter>();
    table.Field<&HackNSlashEnemy::beatenAnimation>();
    table.Field<&HackNSlashEnemy::fleeAnimation>();
}

void HackNSlashEnemy::Init(MinigameHackNSlash* fight) {
    HackNSlashCharacter::Init(fight);
    if (!_home) _home = object->Position();
    Tweens::Stop(object);
    object->SetPosition(*_home);
    object->SetActive(false);
    _isBeaten = false;
}

void HackNSlashEnemy::Activate() {
    object->SetActive(true);
    HackNSlashCharacter::Activate();
}

HackNSlashCharacter* HackNSlashEnemy::GetCharacterInRange() const {
    HackNSlashOperative* const operative = minigame->operative;
    return operative && operative->IsActive() && Reaches(*operative) ? operative : nullptr;
}

// They make room for each other, or all would come to stand on one spot.
Vec2 HackNSlashEnemy::GetMovementDirection() const {
    constexpr float ELBOW_ROOM = 1.4f;
    if (!minigame->operative) return {};
    const Vec2 place = object->Position().XY();
    Vec2 way = (minigame->operative->object->Position().XY() - place).Normalized();
    for (const HackNSlashEnemy* other : minigame->ActiveEnemies()) {
        const Vec2 apart = place - other->object->Position().XY();
        way += apart.Normalized() * std::max(1 - apart.Length() / ELBOW_ROOM, 0.f);
    }
    return way;
}

void HackNSlashEnemy::Die(Vec2 from) {
    _isBeaten = true;
    StartRoutine(RunAway(object->Position().x < from.x ? -1.f : 1.f));
}

// It flies a little way, lands on its back, and makes off in the direction in which it was sent.
Routine HackNSlashEnemy::RunAway(float side) {
    constexpr float FLIGHT_SECONDS = .6f, FLIGHT_HEIGHT = .9f, FLIGHT_WIDTH = 1.8f, FLEEING_SPEED = 6;
    const Vec3 start = object->LocalPosition(), landing = start + Vec3{side * FLIGHT_WIDTH, 0, 0};
    Face(side > 0 ? Dir::E : Dir::W, beatenAnimation, false, 1, true);
    Tweens::MoveAlong(object, {start, (start + landing) * .5f + Vec3{0, FLIGHT_HEIGHT, 0}, landing},
                      {.seconds = FLIGHT_SECONDS, .ease = Ease::Linear});
    co_await Seconds(FLIGHT_SECONDS * 2);  // and lies there for as long again

    Face(side > 0 ? Dir::E : Dir::W, fleeAnimation, true, 1, true);
    while (Camera::Main()->View().Overlaps(Rect::Around(object->Position().XY(), {2, 2}))) {
        object->SetPosition(object->Position() + Vec3{side * FLEEING_SPEED * Time::Delta(), 0, 0});
        co_await NextFrame();
    }
    object->SetActive(false);
}
