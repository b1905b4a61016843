/*
 * Fights by going for the nearest enemy within the camera's view, and walks on to the right when
 * there is none and the way on is shown. With thumbs, Lead steers the operative and strikes;
 * without them a tap on the enemy or on the ground does it.
 */
#include "engine/graphics/Camera.h"
#include "minigames/kinds/hacknslash/HackNSlashEnemy.h"
#include "minigames/kinds/hacknslash/HackNSlashOperative.h"
#include "minigames/kinds/hacknslash/MinigameHackNSlash.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "plays/player/Thumbs.h"

namespace {

// Walks to the height of the nearest, and sweeps when it is there.
void Lead(const HackNSlashOperative& own, const HackNSlashEnemy* nearest, bool isWayFree) {
    // While the way is closed this is a lean of zero, a quarter of a second of standing still.
    if (!nearest) return Finger::thumbs->Lean({isWayFree ? 1.f : 0.f, 0}, false);
    const Vec2 way = (nearest->object->Position() - own.object->Position()).XY();
    const bool reaches = own.Reaches(*nearest);
    // Within reach the stick is let go and A is pressed; otherwise the stick is pushed fully,
    // without A.
    Finger::thumbs->Lean(reaches ? Vec2{} : way.Normalized(), reaches);
}

// Goes for the nearest that can be seen, and else to the right.
const Puzzle<MinigameHackNSlash> FIGHT([](MinigameHackNSlash& fight) {
    const Rect view = Camera::Main()->View();
    const Vec2 own = fight.operative->object->Position().XY();
    const auto distance = [=](const HackNSlashEnemy* enemy) { return (enemy->object->Position().XY() - own).Length(); };
    std::vector<HackNSlashEnemy*> enemies = fight.ActiveEnemies();
    std::erase_if(enemies,
                  [=](const HackNSlashEnemy* enemy) { return !view.Contains(enemy->object->Position().XY()); });
    const HackNSlashEnemy* const nearest = enemies.empty() ? nullptr : *std::ranges::min_element(enemies, {}, distance);
    if (Finger::thumbs) return Lead(*fight.operative, nearest, fight.wayOn->IsActiveInHierarchy());
    if (nearest) return Finger::Tap(*nearest->object);
    // Two units inside the right edge keeps the tap within the view, and the operative's own
    // height makes the walk level.
    if (fight.wayOn->IsActiveInHierarchy()) Finger::Tap(Camera::Main()->WorldToScreen({view.max.x - 2, own.y}));
});

}  // namespace
