#pragma once

#include <string>

class Popup;
enum class TimelineType;

// The intro or the outro of a level, as journal and gallery offer it. A cutscene is the intro of a level of its own.
struct StoryScene {
    bool IsCutscene() const;
    bool CanBeReplayed() const;  // it has been played or skipped before
    bool WasWatchedToTheEnd() const;

    // Plays this scene alone. On the journal's account nothing is charged or recorded. Back on the map, the popup
    // `from` opens again.
    void PlayTimeline(Popup* from, bool cutsceneOnJournal = true) const;

    std::string levelId;
    TimelineType part{};
};
