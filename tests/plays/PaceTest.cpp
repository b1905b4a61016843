#include <iostream>

#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "plays/Length.h"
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
    if (!(std::istringstream(asked ? asked : "") >> round.edition >> round.level >> round.seed)) {
        std::cout << Outcome::HEADING << std::endl;
        return;
    }
    round.pace = IDLE;
    ExpectPromisesKept(round);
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

class LevelPaceTest : public PaceTest, public testing::WithParamInterface<const char*> {
protected:
    // The errands belong to the free-to-play edition.
    static std::string Edition() { return LevelSheet::IsLevelAdditional(GetParam()) ? FREE_TO_PLAY : PREMIUM; }
};

TEST_P(LevelPaceTest, AnExpertWinsEverythingOnHard) { ExpectPromisesKept({Edition(), GetParam(), 2, EXPERT}); }

// Three minutes of taps on whatever station, between those of somebody who plays in earnest. A guest whose place is
// lined up loses no hearts, so the level need not end while they go on.
TEST_P(LevelPaceTest, EndsWhateverWasTapped) {
    if (!LONG_PLAYS) GTEST_SKIP() << "too long under the sanitizers";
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

// Under the sanitizers only the first.
std::vector<const char*> Sampled(std::vector<const char*> levels) {
    if (!LONG_PLAYS) levels.resize(1);
    return levels;
}

std::string LevelName(const testing::TestParamInfo<const char*>& info) { return info.param; }

const auto CAFE_LEVELS = Sampled({"1_1", "1_2", "1_2a", "1_3", "1_4", "1_4a", "1_5", "1_5a", "1_6"});
const auto INN_LEVELS = Sampled({"2_1", "2_2", "2_2a", "2_3", "2_4", "2_4a", "2_5", "2_6"});
const auto FAIR_LEVELS = Sampled({"3_1", "3_2", "3_2a", "3_3", "3_4", "3_4a", "3_5", "3_6"});

INSTANTIATE_TEST_SUITE_P(Cafe, LevelPaceTest, testing::ValuesIn(CAFE_LEVELS), LevelName);
INSTANTIATE_TEST_SUITE_P(Inn, LevelPaceTest, testing::ValuesIn(INN_LEVELS), LevelName);
INSTANTIATE_TEST_SUITE_P(Fair, LevelPaceTest, testing::ValuesIn(FAIR_LEVELS), LevelName);

}  // namespace
