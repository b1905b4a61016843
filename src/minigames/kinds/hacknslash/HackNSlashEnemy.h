#pragma once

#include <optional>

#include "minigames/kinds/hacknslash/HackNSlashCharacter.h"

// Comes for the operative, and strikes when it is there. Beaten, it is swept off its legs and runs away.
class HackNSlashEnemy : public HackNSlashCharacter {
public:
    void Init(MinigameHackNSlash* fight) override;
    void Activate() override;

    bool IsBeaten() const { return _isBeaten; }

    std::string beatenAnimation = "tumble", fleeAnimation = "flee";

    static void Describe(Class<HackNSlashEnemy>& table);

protected:
    HackNSlashCharacter* GetCharacterInRange() const override;
    Vec2 GetMovementDirection() const override;
    bool CanMove(const HackNSlashCharacter* target) const override { return !target; }
    bool CanAttack(const HackNSlashCharacter* target) const override { return target; }
    void Die(Vec2 from) override;

private:
    Routine RunAway(float side);

    std::optional<Vec3> _home;  // where the scene has put it
    bool _isBeaten = false;
};
