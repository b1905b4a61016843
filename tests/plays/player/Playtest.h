#pragma once

#include "plays/player/Pace.h"
#include "support/GameTest.h"

// One level, played once.
struct Round {
    std::string edition, level;
    int difficulty = 0;  // 3: the replayable one
    Pace pace;
    int seed = 1;
    bool byController = false;  // as the levels for two always are
};

struct Outcome {
    std::string Line(const Round& round) const;  // under `HEADING`
    static const std::string_view HEADING;

    int score = 0;
    int stars = 0;  // by the three goals of the difficulty, in either edition
    int guestsLost = 0;
    std::optional<bool> objective, skipper;  // none where the level has none
    bool ended = false;
    bool won = false;  // by the edition's own rule
    float seconds = 0;
    float longestLull = 0;
    int minigames = 0;
};

// What the level's goals promise to a player of that pace, and this outcome does not keep.
std::vector<std::string_view> BrokenPromises(const Round& round, const Outcome& outcome);

// The real game, and somebody to play it.
class Playtest : public GameTest {
protected:
    // In a new game of a new player, who in free-to-play has spent the least that the earlier levels pay.
    Outcome PlayRound(const Round& round, const std::function<void()>& afterEachFrame = {});

private:
    void Enter(const Round& round);
};
