/*
 * Plays whole rounds with players of differing pace and judges how they end. A Round carries
 * edition, level, difficulty, pace and seed into PlayRound, and the Outcome that comes back is
 * held against BrokenPromises or asked whether the level was won or has ended. The long comparison
 * takes its round from the environment and prints a row for each play, while the other tests
 * choose their rounds themselves and put into the message what is needed to understand a failure.
 */
#include <iostream>

#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "plays/Length.h"
#include "plays/Levels.h"
#include "plays/player/Finger.h"
#include "plays/player/Playtest.h"
#include "world/customers/Customer.h"
#include "world/stations/OperativeTarget.h"

namespace {

class PaceTest : public Playtest {
protected:
    void ExpectPromisesKept(const Round& round) {
        const Outcome outcome = PlayRound(round);
        std::cout << outcome.Line(round) << std::endl;
        for (const std::string_view promise : BrokenPromises(round, outcome))
            ADD_FAILURE() << "not kept: " << promise << " (" << outcome.Line(round) << ")";
    }
};

// What tools/playtest.sh runs for each level, edition and seed. Without a level it prints the heading.
TEST_F(PaceTest, DISABLED_EveryPaceOnEveryDifficulty) {
    const char* const asked = std::getenv("MARRAM_PLAYTEST");
    Round round;
    // All three words are needed, in the order edition, level, seed. An unset variable is read as
    // empty text, so it ends here just as an incomplete one does.
    if (!(std::istringstream(asked ? asked : "") >> round.edition >> round.level >> round.seed)) {
        std::cout << Outcome::HEADING << std::endl;
        return;
    }
    round.pace = IDLE;
    ExpectPromisesKept(round);
    // With the IDLE round before the loop that makes 1 + 4 * 3 = 13 rounds in free-to-play and 1 +
    // 3 * 3 = 10 otherwise.
    const int difficulties = round.edition == FREE_TO_PLAY ? 4 : 3;
    for (round.difficulty = 0; round.difficulty < difficulties; ++round.difficulty) {
        for (const Pace& pace : {CALM, PRACTISED, EXPERT}) {
            round.pace = pace;
            ExpectPromisesKept(round);
        }
    }
}

TEST_F(PaceTest, AControllerWinsALevelInEveryPlace) {
    for (const char* level : {"1_1", "2_1", "3_1"}) {
        const Round round{PREMIUM, level, 0, PRACTISED, 1, true};
        const Outcome outcome = PlayRound(round);
        EXPECT_TRUE(outcome.won) << outcome.Line(round);
    }
}

class LevelPaceTest : public PaceTest, public testing::WithParamInterface<std::string> {
protected:
    // The errands belong to the free-to-play edition.
    static std::string Edition() { return LevelSheet::IsLevelAdditional(GetParam()) ? FREE_TO_PLAY : PREMIUM; }
};

TEST_P(LevelPaceTest, AnExpertWinsEverythingOnHard) { ExpectPromisesKept({Edition(), GetParam(), 2, EXPERT}); }

// Three minutes of taps on whatever station, between those of somebody who plays in earnest. A guest whose place is
// lined up loses no hearts, so the level need not end while they go on.
TEST_P(LevelPaceTest, EndsWhateverWasTapped) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
    // The lambda keeps its own count, hence mutable. The count falls from 10800 by one a call, and
    // a turn to tap comes at each multiple of 40 from 10760 down to 0, which is 270 turns. A
    // station without a collider lets its turn pass.
    const auto tapAtRandom = [framesLeft = 3 * 60 * 60]() mutable {
        if (--framesLeft < 0 || framesLeft % 40 != 0) return;
        const auto stations = Scenes::FindAll<OperativeTarget>();
        if (const Object& station = *Random::Pick(stations)->object; station.Get<Collider>()) Finger::Tap(station);
    };
    if (PlayRound({Edition(), GetParam(), 2, CALM}, tapAtRandom).ended) return;
    std::string guests;
    for (const Customer* guest : Scenes::FindAll<Customer>())
        guests += Concat(' ', guest->object->name, ':', EnumName(guest->CurrentAction()));
    ADD_FAILURE() << "it goes on, with" << guests;
}

INSTANTIATE_TEST_SUITE_P(Levels, LevelPaceTest, testing::ValuesIn(LevelsToPlay({"1_1", "2_1", "3_1"})),
                         [](const auto& info) { return info.param; });

}  // namespace
