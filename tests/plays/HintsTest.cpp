/*
 * Plays the levels named in the environment variable LEVEL, or 1_1, and prints which tutorial is
 * open at what time, then the outcome and the level's tutorials that were not seen. It asserts
 * nothing of its own.
 */
#include <iostream>
#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "input/tutorials/Tutorial.h"
#include "input/tutorials/TutorialManager.h"
#include "plays/player/Playtest.h"

namespace {

class HintsTest : public Playtest {};

TEST_F(HintsTest, Explore) {
    const char* only = std::getenv("LEVEL");
    std::set<std::string> levels;
    for (const std::string level : SplitWords(only ? only : "1_1")) {
        std::string last;
        float t = 0;
        // The last character picks the edition: 1_6 ends in a digit and is played as premium, 1_6a
        // would be free-to-play.
        const bool f2p = std::isalpha(level.back());
        const Outcome out = PlayRound({f2p ? "f2p" : "premium", level, 0, std::getenv("PACE") ? CALM : PRACTISED, 1}, [&] {
            t += 1 / 60.f;
            const Tutorial* now = M::TutorialManager()->currentTutorial;
            const std::string id = now && now->IsOpen() ? now->row.uniqueId : "";
            // A line is printed on a change alone, with a dash when the tutorial has closed.
            if (id != last) std::cout << level << " " << t << " " << (id.empty() ? "-" : id) << "\n";
            last = id;
        });
        std::cout << out.Line({f2p ? "f2p" : "premium", level, 0, PRACTISED, 1}) << "\n";
        for (auto& tut : M::TutorialManager()->tutorials) {
            bool here = false;
            for (auto& c : tut->row.conditions) here |= c.argument == level && c.conditionType == TutorialConditionType::CurrentLevel;
            if (here && !std::ranges::count(M::PP()->GetSeenUITutorials(), tut->row.uniqueId)) std::cout << "UNSEEN " << tut->row.uniqueId << "\n";
        }
    }
}

}  // namespace
