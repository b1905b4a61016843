#include "engine/graphics/Camera.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/HackNSlashOperative.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// Goes for the nearest that can be seen, and else to the right.
const Puzzle<MinigameHackNSlash> FIGHT([](MinigameHackNSlash& fight) {
    const Rect view = Camera::Main()->View();
    const Vec2 own = fight.operative->object->Position().XY();
    const auto distance = [=](const HackNSlashEnemy* enemy) { return (enemy->object->Position().XY() - own).Length(); };
    std::vector<HackNSlashEnemy*> enemies = fight.ActiveEnemies();
    std::erase_if(enemies,
                  [=](const HackNSlashEnemy* enemy) { return !view.Contains(enemy->object->Position().XY()); });
    if (!enemies.empty()) return Finger::Tap(*(*std::ranges::min_element(enemies, {}, distance))->object);
    if (fight.wayOn->IsActiveInHierarchy()) Finger::Tap(Camera::Main()->WorldToScreen({view.max.x - 2, own.y}));
});

}  // namespace
