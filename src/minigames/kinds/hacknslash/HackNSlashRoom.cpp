#include "minigames/kinds/hacknslash/HackNSlashRoom.h"

#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"

template class Registered<HackNSlashRoom>;

void HackNSlashRoom::EnemyWave::Describe(Class<EnemyWave>& table) { table.Field<&EnemyWave::enemies>(); }

void HackNSlashRoom::Describe(Class<HackNSlashRoom>& table) {
    table.Field<&HackNSlashRoom::entranceDoor>();
    table.Field<&HackNSlashRoom::exitDoor>();
    table.Field<&HackNSlashRoom::wallsParent>();
    table.Field<&HackNSlashRoom::activationDistance>();
    table.Field<&HackNSlashRoom::enemyWaves>();
}

bool HackNSlashRoom::EnemyWave::IsOver() const {
    return std::ranges::all_of(enemies, [](const HackNSlashEnemy* enemy) { return !enemy || enemy->IsBeaten(); });
}

void HackNSlashRoom::Init(MinigameHackNSlash* fight) {
    for (EnemyWave& wave : enemyWaves) std::erase(wave.enemies, nullptr);
    _minigame = fight;
    _isActive = _waveIsOut = false;
    _currentWaveIndex = 0;
    if (entranceDoor) entranceDoor->SetEnabled(false);
    if (exitDoor) exitDoor->SetEnabled(true);
    if (wallsParent) wallsParent->SetActive(false);
    for (const EnemyWave& wave : enemyWaves)
        for (HackNSlashEnemy* enemy : wave.enemies) enemy->Init(fight);
}

void HackNSlashRoom::Unlock() const {
    if (wallsParent) wallsParent->SetActive(true);
}

void HackNSlashRoom::Activate() {
    if (entranceDoor) entranceDoor->SetEnabled(true);
    _isActive = true;
}

void HackNSlashRoom::HandleWaves() {
    if (!_isActive) return;
    if (_waveIsOut && enemyWaves[_currentWaveIndex].IsOver()) {
        ++_currentWaveIndex;
        _waveIsOut = false;
    }
    if (_currentWaveIndex >= enemyWaves.size()) return Complete();
    if (std::exchange(_waveIsOut, true)) return;
    for (HackNSlashEnemy* enemy : enemyWaves[_currentWaveIndex].enemies) enemy->Activate();
}

void HackNSlashRoom::Complete() {
    if (exitDoor) exitDoor->SetEnabled(false);
    _isActive = false;
    _minigame->OnRoomComplete();
}

bool HackNSlashRoom::Blocks(Vec2 place) const {
    if (!wallsParent || !wallsParent->IsActiveInHierarchy()) return false;
    const auto blocks = [=](const Collider* barrier) { return barrier && barrier->Contains(place); };
    return blocks(entranceDoor) || blocks(exitDoor) ||
           std::ranges::any_of(wallsParent->FindAllBelow<Collider>(), blocks);
}
