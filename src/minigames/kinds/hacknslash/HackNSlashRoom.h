#pragma once

#include "engine/scene/Component.h"

class Collider;
class HackNSlashEnemy;
class MinigameHackNSlash;

// One stage of the fight. It locks behind the operative, and opens when all of its waves are beaten.
class HackNSlashRoom : public Component {
public:
    // Enemies that come together, once the wave before them is beaten.
    struct EnemyWave {
        std::vector<Ref<HackNSlashEnemy>> enemies;

        bool IsOver() const;

        static void Describe(Class<EnemyWave>& table);
    };

    void Init(MinigameHackNSlash* fight);  // before each fight
    void Unlock() const;                   // its walls stand from now on
    void Activate();                       // and the door behind the operative closes
    void HandleWaves();
    bool IsActive() const { return _isActive; }
    bool Blocks(Vec2 place) const;

    Ref<Collider> entranceDoor, exitDoor;  // closed while they are enabled; may be none
    Ref<Object> wallsParent;               // the colliders below it are the room's walls; may be none
    float activationDistance = 2;          // units from the camera to the room
    std::vector<EnemyWave> enemyWaves;

    static void Describe(Class<HackNSlashRoom>& table);

private:
    void Complete();

    Ref<MinigameHackNSlash> _minigame;
    bool _isActive = false;
    size_t _currentWaveIndex = 0;
    bool _waveIsOut = false;
};
