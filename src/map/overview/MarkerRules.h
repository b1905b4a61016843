#pragma once

// What decides the look of a location's marker when the map is shown.
struct MarkerFacts {
    bool byEpisode = false;  // the map offers one episode at a time
    bool movesOn = false;    // the level just completed leads to another location
    bool isLast = false;     // the player comes from this location
    bool isNext = false;     // the next level lies here
    bool barOpen = false;

    bool hasLevels = true;
    bool anyUnlocked = false;
    bool discovered = false;
    bool inEpisode = true;        // the current episode has a chapter here
    bool opensEpisode = false;    // and that is its first
    bool inStoryEpisode = false;  // so has the episode of the player's next level
};

enum class MarkerVerdict {
    Locked,
    Undiscovered,  // it looks locked until the bar has come to rest
    Visited,       // open, but with nothing to play
    Unlocked,
    Selected,
    Current,  // and selected
    Ahead,    // current, but in another episode
};

MarkerVerdict JudgeMarker(const MarkerFacts& facts);
