#pragma once

#include "engine/scene/Component.h"
#include "world/paths/Dir.h"

class Actor;
class MinigameHackNSlash;

// Somebody in the fight: walks, strikes whoever is near, and is hit. The fight moves it in every frame.
class HackNSlashCharacter : public Component {
public:
    virtual void Init(MinigameHackNSlash* fight);  // before each fight
    virtual void Activate();                       // with all its health
    void Deactivate();
    void Step(float deltaTime);
    void TakeDamage(float amount, Vec2 from);

    bool IsActive() const { return _active; }
    bool IsBusy() const { return _currentAction.IsRunning(); }  // striking, or reacting to a hit
    float HealthLeft() const { return _healthLeft; }
    bool Reaches(const HackNSlashCharacter& other) const;

    float movementSpeed = 5;         // units a second
    float walkAnimationSpeed = .5f;  // for each of them
    float health = 3, damage = 1;
    float reach = 1;           // units to either side, and half as far up and down
    float attackTime = .5f;    // seconds, to which the animation is stretched; so are the next two
    float attackCooldown = 3;  // from one strike to the next
    float takeDamageTime = .5f;
    std::string attackAnimation, takeDamageAnimation, walkAnimation = "walk";

    static void Describe(Class<HackNSlashCharacter>& table);

protected:
    virtual HackNSlashCharacter* GetCharacterInRange() const = 0;  // may be none
    virtual Vec2 GetMovementDirection() const = 0;
    virtual bool CanMove(const HackNSlashCharacter* /*target*/) const { return true; }
    virtual bool CanAttack(const HackNSlashCharacter* target) const = 0;  // rested, and not busy
    virtual bool PositionIsValid(Vec2 /*position*/) const { return true; }
    virtual void OnHit() {}
    virtual void Die(Vec2 from) = 0;

    Actor& Figure() const;
    void Face(Dir direction, std::string_view animation, bool loop, float timescale, bool force) const;

    Ref<MinigameHackNSlash> minigame;
    Dir currentDirection = Dir::E;

private:
    bool Move(Vec2 direction, float distance);
    void Act(std::string_view animation, float seconds);
    Routine StayBusy(float seconds);

    float _healthLeft = 0;
    float _restLeft = 0;  // seconds until the next strike
    bool _active = false;
    RoutineHandle _currentAction;
};
