#include "minigames/kinds/hacknslash/HackNSlashOperative.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"
#include "world/actors/Actor.h"
#include "world/paths/PathWalker.h"

template class Registered<HackNSlashOperative>;

void HackNSlashOperative::Describe(Class<HackNSlashOperative>& table) {
    table.Base<HackNSlashCharacter>();
    table.Field<&HackNSlashOperative::playerId>();
}

void HackNSlashOperative::Activate() {
    HackNSlashCharacter::Activate();
    _goal.reset();
    _prey = nullptr;
    if (PathWalker* const walker = object->Get<PathWalker>())
        walker->SetNodes(nullptr, nullptr);  // leaves the walkways
}

void HackNSlashOperative::GoTo(Vec2 place) {
    _goal = place;
    _prey = nullptr;
}

void HackNSlashOperative::GoFor(HackNSlashEnemy* enemy) {
    _goal.reset();
    _prey = enemy;
}

void HackNSlashOperative::Celebrate() {
    Deactivate();
    Figure().PlayAnimation("cheer");
}

void HackNSlashOperative::OnFrame() {
    constexpr float LONGEST = .3f;  // less than a strike takes, or one press would give two
    _eagerness = Input::Action(playerId, "Attack").held ? LONGEST : _eagerness - Time::Delta();
}

Vec2 HackNSlashOperative::Stick() const {
    return {Input::Axis(playerId, "Move Horizontal"), Input::Axis(playerId, "Move Vertical")};
}

HackNSlashCharacter* HackNSlashOperative::GetCharacterInRange() const {
    if (_prey && _prey->IsActive() && Reaches(*_prey)) return _prey;
    HackNSlashCharacter* nearest = nullptr;
    const auto distance = [this](const HackNSlashCharacter& other) {
        return (other.object->Position() - object->Position()).XY().Length();
    };
    for (HackNSlashEnemy* enemy : minigame->ActiveEnemies())
        if (Reaches(*enemy) && (!nearest || distance(*enemy) < distance(*nearest))) nearest = enemy;
    return nearest;
}

Vec2 HackNSlashOperative::GetMovementDirection() const {
    constexpr float NEAR_ENOUGH = .1f, DEAD_ZONE = .25f;
    if (const Vec2 stick = Stick(); stick.Length() > DEAD_ZONE) return stick;
    const Vec2 place = object->Position().XY();
    if (_prey && _prey->IsActive()) return Reaches(*_prey) ? Vec2{} : _prey->object->Position().XY() - place;
    return _goal && (*_goal - place).Length() > NEAR_ENOUGH ? *_goal - place : Vec2{};
}

bool HackNSlashOperative::CanAttack(const HackNSlashCharacter* target) const {
    return _eagerness > 0 || (target && target == _prey.Get());
}

bool HackNSlashOperative::PositionIsValid(Vec2 position) const { return minigame->IsFloor(position); }

void HackNSlashOperative::OnHit() { minigame->ShowHealth(); }

void HackNSlashOperative::Die(Vec2) { minigame->AskForAnotherTry(); }
