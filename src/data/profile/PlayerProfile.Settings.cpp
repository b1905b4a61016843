/*
 * Holds the selected slot's options and the tutorials and operative targets already met. Hints,
 * notifications, music and sound are saved as soon as they are set. Difficulty, the tutorial
 * answer and visited targets are left to a later save.
 */
#include <algorithm>

#include "data/profile/Slot.h"

namespace {

// False when it was there already.
bool AddOnce(PlayerProfile::Ids& ids, std::string_view id) {
    // Ids stay in the order in which they were first added. The list is searched from the front
    // each time.
    if (std::ranges::find(ids, id) != ids.end()) return false;
    ids.emplace_back(id);
    return true;
}

}  // namespace

bool PlayerProfile::GetCurrentShowHints() const { return GetSelectedSlot().showHints; }

void PlayerProfile::SetCurrentShowHints(bool show) {
    GetSelectedSlot().showHints = show;
    Save();
}

bool PlayerProfile::GetCurrentShowNotifications() const { return GetSelectedSlot().showNotifications; }

void PlayerProfile::SetCurrentShowNotifications(bool show) {
    GetSelectedSlot().showNotifications = show;
    Save();
}

bool PlayerProfile::GetCurrentPlayMusic() const { return GetSelectedSlot().playMusic; }

void PlayerProfile::SetCurrentPlayMusic(bool play) {
    GetSelectedSlot().playMusic = play;
    Save();
}

bool PlayerProfile::GetCurrentPlaySound() const { return GetSelectedSlot().playSound; }

void PlayerProfile::SetCurrentPlaySound(bool play) {
    GetSelectedSlot().playSound = play;
    Save();
}

int PlayerProfile::GetCurrentDifficulty() const { return GetSelectedSlot().difficulty; }
void PlayerProfile::SetCurrentDifficulty(int difficulty) { GetSelectedSlot().difficulty = difficulty; }

// An empty result means that the player has not been asked yet, which a plain false could not
// express.
std::optional<bool> PlayerProfile::GetCurrentShowTutorial() const {
    if (!GetSelectedSlot().showTutorialAnswered) return {};
    return GetSelectedSlot().showTutorial;
}

void PlayerProfile::SetCurrentShowTutorial(bool show) {
    GetSelectedSlot().showTutorial = show;
    // Without this flag the getter would go on reporting that no answer was given.
    GetSelectedSlot().showTutorialAnswered = true;
}

const PlayerProfile::Ids& PlayerProfile::GetSeenUITutorials() const { return GetSelectedSlot().seenUITutorials; }

void PlayerProfile::SetSeenUITutorial(std::string_view tutorialId) {
    // A tutorial seen before changes nothing, so the save is spared.
    if (AddOnce(GetSelectedSlot().seenUITutorials, tutorialId)) Save();
}

const PlayerProfile::Ids& PlayerProfile::GetVisitedOperativeTargetNames() const {
    return GetSelectedSlot().visitedOperativeTargets;
}

void PlayerProfile::VisitOperativeTarget(std::string_view stationName) {
    AddOnce(GetSelectedSlot().visitedOperativeTargets, stationName);
}
