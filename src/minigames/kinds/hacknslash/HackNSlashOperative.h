#pragma once

#include <optional>

#include "minigames/kinds/hacknslash/HackNSlashCharacter.h"

class HackNSlashEnemy;

// The player's fighter, led by the axes and the button "Attack", or by taps: on the floor to go there, and on an enemy
// to go and strike it.
class HackNSlashOperative : public HackNSlashCharacter {
public:
    void Activate() override;
    void GoTo(Vec2 place);
    void GoFor(HackNSlashEnemy* enemy);
    void Celebrate();

    int playerId = 0;

    static void Describe(Class<HackNSlashOperative>& table);

protected:
    void OnFrame() override;
    HackNSlashCharacter* GetCharacterInRange() const override;  // the one that was tapped, or else the nearest
    Vec2 GetMovementDirection() const override;
    bool CanAttack(const HackNSlashCharacter* target) const override;
    bool PositionIsValid(Vec2 position) const override;
    void OnHit() override;
    void Die(Vec2 from) override;

private:
    Vec2 Stick() const;

    float _eagerness = 0;  // seconds for which a press that came too early still counts
    std::optional<Vec2> _goal;
    Ref<HackNSlashEnemy> _prey;
};
