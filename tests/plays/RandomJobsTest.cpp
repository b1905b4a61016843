#include <random>

#include "data/profile/PlayerProfile.h"
#include "engine/app/Frame.h"
#include "engine/base/Random.h"
#include "level/BoosterManager.h"
#include "level/timeline/Timeline.h"
#include "plays/Length.h"
#include "support/PlaceTest.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

namespace {

constexpr auto BUSY_DAY = R"(
    INIT_PC...     | Mara
    INIT_PC...     | Odo
    INIT_PC...     | Pia
    INIT_PC...     | Fisher
    INIT_SC...     | Painter_1     |                | Spawn_Pia
    ORDER          | Baker         | Tea            | TABLE
    ORDER          | Baker Painter | Tea Bun        | TABLE                 | 2
    ORDER          | Baker Painter | Chat           | BOAT                  | 1
    ORDER          | Baker         | Coffee         | Hatch                 | 1
    SIMPLE_SERVICE | Baker         |                | SIMPLE_SERVICE(rnw=2) | 2
    ORDER          | Painter       | Bun            | BEACH(key=Deckchairs) | 2
    ORDER          | Baker Baker   | Chat & Kipper  | HOTEL & TABLE         | 2
    ORDER          | Painter       | Cocoa          | CLOTHES               | 3
    ORDER          | Baker #late   | Chat           | TABLE                 | 3
    ORDER          | Painter       | Cake           | TABLE                 | 2
    ORDER          | Baker         | Tea            | BOAT                  | 4
    ORDER          | Painter_1     | Tea            | Hatch                 | 6
    ORDER          | Baker         | Chat Coffee    | Hatch(fac=2)          | 4
    SIMPLE_SERVICE | Painter       |                | Scales(tgt=TABLE)     | 3
    ORDER          | #late         | Bun            | TABLE                 | 5
    ORDER          | Painter Baker | Chat & Chat    | CLOTHES & BOAT        | 4
    ORDER          | Baker         | Chat           | BEACH(key=Deckchairs) | 2
    ORDER          | Painter       | Chat           | HOTEL                 | 2
    ORDER          | Baker Painter | Kipper Bun     | TABLE(rnw=2)          | 3
    ORDER          | Baker         | Tea            | CASH                  | 1
    ORDER          | Painter       | Chat           | TABLE                 | 1
    ORDER          | Baker Baker   | Chat           | BOAT                  | 8
    ENDLEVEL       |               |                |                       | 5)";

constexpr const char* BOOSTERS[] = {"teabreak", "tailwind", "kindword", "springclean", "luckypenny"};
constexpr double LONGEST_DAY = 900, LONGEST_WALK_HOME = 30;  // seconds

struct Play {
    int framesPerSecond;
    unsigned seed;
};

// A player who taps stations at random: all day, or until they lose interest, and at one of several speeds.
class RandomJobsTest : public PlaceTest, public testing::WithParamInterface<Play> {
protected:
    RandomJobsTest() {
        things = R"({"name": "Fairground", "from": "Fairground"})";
        layout = R"({"name": "Goal", "SideObjectiveFillNProgressBars": {"progressBarNames": ["Net"]}})";
    }

    int Below(size_t limit) { return _chance() % limit; }

    // False when the time is up first.
    bool RunFor(double seconds, const std::function<bool()>& isDone) {
        const double step = 1. / GetParam().framesPerSecond;
        for (; seconds > 0; seconds -= step) {
            if (isDone()) return true;
            Frame::Run(step);
        }
        return false;
    }

    void Act() {
        const int whim = Below(40);
        if (whim == 0) return UseBooster();
        if (whim < 4) return ThrowAway();
        const std::vector<OperativeTarget*> stations = Scenes::FindAll<OperativeTarget>();
        OperativeTarget& station = *stations[Below(stations.size())];
        if (auto* const cooker = station.object->Get<ItemCooker>(); cooker && !cooker->AcceptTap()) return;
        station.OnBubbleCicked();
    }

    void ThrowAway() {
        if (Mara().InventoryCount() > 0)
            Mara().RemoveInventoryItem(Mara().GetItemData(Below(Mara().InventoryCount())).item);
    }

    void UseBooster() {
        const char* const booster = BOOSTERS[Below(std::size(BOOSTERS))];
        const bool wasActive = M::BoosterManager()->boosterActivated;
        M::BoosterManager()->SetBooster(booster);
        if (wasActive) return;
        M::PP()->AddBooster(booster, 1);
        M::BoosterManager()->ActivateCurrentBooster();
    }

    // Who is still at work, and who still holds a place.
    static std::vector<std::string> Unsettled() {
        std::vector<std::string> found;
        for (const Operative* operative : M::LM()->operatives)
            if (operative->IsBusy() || operative->HasyAnyTargetInSchedule())
                found.push_back(operative->object->name + " is busy");
        for (const QueueTarget* place : Scenes::FindAll<QueueTarget>()) {
            for (const Customer* guest : {place->customer, place->virtualCustomer})
                if (guest)
                    found.push_back(Concat(guest->object->name, " holds ", place->object->name, " before ",
                                           EnumName(guest->nextAction)));
        }
        return found;
    }

private:
    std::mt19937 _chance{GetParam().seed};
};

TEST_P(RandomJobsTest, TheDayEndsAndNothingIsLeftHanging) {
    Random::Seed(GetParam().seed);
    Start(BUSY_DAY);
    const Ref<Timeline> script = M::LM()->currentTimeline;
    const auto isOver = [&] { return !script; };

    const double longestPause = .15 * (1 << Below(5));
    double played = 0;
    for (const double interest = 20 + Below(200); played < interest && !isOver();) {
        Act();
        const double pause = longestPause * Below(100) / 100;
        RunFor(pause, isOver);
        played += pause;
    }
    M::BoosterManager()->RemoveBoosterFromGame(false);

    EXPECT_TRUE(RunFor(LONGEST_DAY, isOver)) << Join(Unsettled(), "\n");
    EXPECT_TRUE(RunFor(LONGEST_WALK_HOME, [] { return Unsettled().empty(); })) << Join(Unsettled(), "\n");
    EXPECT_THAT(DebugManager::errorLog, testing::IsEmpty());
    EXPECT_THAT(DebugManager::timelineErrorLog, testing::IsEmpty());
}

std::vector<Play> Plays() {
    if (!LONG_PLAYS) return {{30, 1}};
    std::vector<Play> plays;
    for (const int framesPerSecond : {30, 60, 144})
        for (unsigned seed = 1; seed <= 12; ++seed) plays.push_back({framesPerSecond, seed + 100 * framesPerSecond});
    return plays;
}

INSTANTIATE_TEST_SUITE_P(, RandomJobsTest, testing::ValuesIn(Plays()),
                         [](const auto& play) { return Concat(play.param.framesPerSecond, "fps_", play.param.seed); });

}  // namespace
