/*
 * Plays whatever minigame is running by looking up its kind in a table that the puzzle files fill
 * while the program starts. Play first lets the finger go on with its gesture; when that is over
 * and the wait has run out, the look for that kind is asked for the next one. When no minigame
 * runs but a reward popup is listed, its close button is tapped instead.
 */
#include "plays/player/Puzzles.h"

#include <unordered_map>

#include "core/M.h"
#include "engine/base/Strings.h"
#include "engine/base/Time.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "meta/economy/TimelineRewardPopup.h"
#include "plays/player/Finger.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"

namespace {

constexpr float LOOKS_AGAIN_AFTER = .5f, AFTER_THUMBS = .25f;  // seconds

float untilNextLook = 0;

// Static inside a function, because the puzzles of other files register during static
// initialization, whose order between files is not fixed.
std::unordered_map<std::type_index, Puzzles::Look>& Known() {
    static std::unordered_map<std::type_index, Puzzles::Look> known;
    return known;
}

}  // namespace

// A second look for the same kind is dropped, since emplace keeps the first.
void Puzzles::Add(std::type_index kind, Look look) { Known().emplace(kind, std::move(look)); }

bool Puzzles::Play() {
    const bool isTouching = Finger::Move();
    const Ref<Minigame> game = M::LM()->currGameplay;
    const bool isRunning = game && game->IsActive() && !M::LM()->IsMainGameplayCurrent();
    const TimelineRewardPopup* const award = M::UI()->timelineRewardPopup;
    if (!isRunning && !(award && award->IsListed())) {
        untilNextLook = LOOKS_AGAIN_AFTER;
        return isTouching;
    }
    // With thumbs the wait stands still during a gesture, so the .25 seconds count from its end; a
    // finger's touch counts towards its half second.
    if (!isTouching || !Finger::thumbs) untilNextLook -= Time::RealDelta();  // what is handed over stops the game
    if (isTouching || untilNextLook > 0) return true;
    untilNextLook = Finger::thumbs ? AFTER_THUMBS : LOOKS_AGAIN_AFTER;
    if (!isRunning) {
        Finger::Tap(*award->closeButton.front()->object);
        return true;
    }
    // The match is by exact type, so a kind derived from a known one needs an entry of its own.
    const auto known = Known().find(typeid(*game));
    if (known == Known().end()) throw std::runtime_error(Concat("nobody can play a ", game->Type().name));
    known->second(*game);
    return true;
}
