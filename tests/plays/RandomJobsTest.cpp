/*
 * Draws the script of a random day, plays it with random taps and then checks that it comes to an
 * end and leaves nobody busy or holding a place. DrawDay writes the rows, Act makes one move,
 * RunFor lets frames pass until a condition holds, and Unsettled names whoever still has something
 * to do. The seed of the Play decides the edition, the script, the moves and their speed. The
 * order of the draws therefore matters: one more call of Below shifts all that follow, and an old
 * seed then gives another day.
 */
#include <random>

#include "data/profile/PlayerProfile.h"
#include "engine/app/Frame.h"
#include "engine/base/Random.h"
#include "level/BoosterManager.h"
#include "level/timeline/Timeline.h"
#include "plays/Length.h"
#include "support/PlaceTest.h"
#include "world/customers/Customer.h"
#include "world/customers/StoryCustomer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

namespace {

constexpr auto CAST = R"(
    INIT_PC... | Mara
    INIT_PC... | Odo
    INIT_PC... | Pia
    INIT_PC... | Fisher
    INIT_SC... | Painter_1 | | Spawn_Pia
)";
constexpr auto OUTRO = "ACT | Mara | | Door\nACT | Odo | | Table2";

// What the guests of a day are drawn from. The easy ones stand several times, so that random taps serve some.
constexpr const char* ORDERS[] = {"Chat",    "Chat",   "Chat",  "Tea",  "Coffee",     "Coffee",
                                  "Tea Bun", "Kipper", "Cocoa", "Cake", "Chat Coffee"};
constexpr const char* PLACES_FOR_TWO[] = {"TABLE", "TABLE", "Table2", "BOAT", "HOTEL", "CLOTHES"};
constexpr const char* PLACES_FOR_ONE[] = {"TABLE",        "Hatch",       "CASH", "BEACH(key=Deckchairs)",
                                          "TABLE(rnw=2)", "Hatch(fac=2)"};
constexpr const char* SERVICES[] = {"SIMPLE_SERVICE", "SIMPLE_SERVICE(rnw=2)", "Scales(tgt=TABLE)", "Scales(fac=2)"};
constexpr int GUESTS_A_DAY = 24;

constexpr const char* BOOSTERS[] = {"teabreak", "tailwind", "kindword", "springclean", "luckypenny"};
constexpr double LONGEST_DAY = 3600, LONGEST_WALK_HOME = 30;  // seconds; a quick player lines up many minutes of jobs

struct Play {
    int framesPerSecond;
    unsigned seed;
};

// A player who taps stations at random: all day, or until they lose interest, and at one of several speeds. Some
// days are then skipped.
class RandomJobsTest : public PlaceTest, public testing::WithParamInterface<Play> {
protected:
    RandomJobsTest() {
        things = R"({"name": "Fairground", "from": "Fairground"})";
        outro = OUTRO;
        // Odd seeds play premium and even ones free-to-play, so that two neighbouring seeds cover
        // both.
        edition = GetParam().seed % 2 ? PREMIUM : FREE_TO_PLAY;
        layout = R"({"name": "Goal", "SideObjectiveFillNProgressBars": {"progressBarNames": ["Net"]}})";
    }

    // The limit must not be 0, since the remainder would be undefined. ThrowAway therefore asks
    // first whether the inventory holds anything.
    int Below(size_t limit) { return _chance() % limit; }

    auto& OneOf(auto& list) { return list[Below(std::size(list))]; }

    // Singles and pairs with one to three orders, of which the last may wait for a row of its own; quick services; and
    // somebody of the story.
    std::string DrawDay() {
        std::string script = CAST, heldBack;
        for (int guest = 0; guest < GUESTS_A_DAY; ++guest) {
            // Kind 0 is a service, kind 2 a guest with an order held back, and kinds 7 to 9 are
            // pairs. Only one order is held back at a time: while one waits, kind 2 gives an
            // ordinary guest.
            const int kind = Below(10), delay = Below(8);
            const bool isPair = kind >= 7, isHeldBack = kind == 2 && heldBack.empty();
            // A pair gets a place for two without a further draw. A single guest draws from either
            // list with an even chance.
            const auto place = [&] { return isPair || Below(2) ? OneOf(PLACES_FOR_TWO) : OneOf(PLACES_FOR_ONE); };
            std::string orders = OneOf(ORDERS), places = place();
            // Below(5) - 2 runs from -2 to 2, so three guests in five have one order, one in five
            // has two and one in five has three. Each further order brings a place of its own,
            // which keeps both columns equally long.
            for (int more = Below(5) - 2; more > 0; --more) {
                orders += Concat(" & ", OneOf(ORDERS));
                places += Concat(" & ", place());
            }

            if (kind == 0) {
                script += Concat("SIMPLE_SERVICE | Baker | | ", OneOf(SERVICES), " | ", delay, '\n');
            } else if (guest == GUESTS_A_DAY / 2) {
                // This falls to guest 12, the middle of the day, unless that guest drew kind 0:
                // the service is asked for first, and Painter_1 then orders nothing that day.
                script += Concat("ORDER | Painter_1 | ", OneOf(ORDERS), " | Stool(rnw=2) | ", delay, '\n');
            } else {
                const std::string id = isHeldBack ? Concat(" #late", guest) : "";
                script += Concat("ORDER | Baker", isPair ? " Painter" : "", id, " | ", orders, " | ", places, " | ",
                                 delay, '\n');
                // Both rows carry the same id: guest 5 comes as "Baker #late5", and the row kept
                // here begins with "ORDER | #late5".
                if (isHeldBack) heldBack = Concat("ORDER |", id, " | Chat | ", OneOf(PLACES_FOR_TWO), " | 3\n");
            }
            // After each guest the waiting row is written with one chance in four, at the earliest
            // right behind its own guest. The exchange empties it, which lets another be held
            // back. Whatever still waits after the last guest goes in before ENDLEVEL.
            if (Below(4) == 0) script += std::exchange(heldBack, "");
        }
        return script + heldBack + "ENDLEVEL | | | | 5";
    }

    // False when the time is up first.
    bool RunFor(double seconds, const std::function<bool()>& isDone) {
        const double step = 1. / GetParam().framesPerSecond;
        // The condition is asked before each frame. A span shorter than a step still runs one
        // whole frame, and a span of 0 runs none and answers false.
        for (; seconds > 0; seconds -= step) {
            if (isDone()) return true;
            Frame::Run(step);
        }
        return false;
    }

    void Act() {
        // Of 40 whims, one is a booster, three throw something away and 36 go to a station.
        const int whim = Below(40);
        if (whim == 0) return UseBooster();
        if (whim < 4) return ThrowAway();
        const std::vector<OperativeTarget*> stations = Scenes::FindAll<OperativeTarget>();
        OperativeTarget& station = *OneOf(stations);
        // A cooker is asked first, and if it refuses the tap, this act ends without one.
        if (auto* const cooker = station.object->Get<ItemCooker>(); cooker && !cooker->AcceptTap()) return;
        station.OnBubbleCicked();
    }

    void ThrowAway() {
        if (Mara().InventoryCount() > 0)
            Mara().RemoveInventoryItem(Mara().GetItemData(Below(Mara().InventoryCount())).item);
    }

    void UseBooster() {
        const char* const booster = OneOf(BOOSTERS);
        // Read before SetBooster, so that it tells how things stood until then. If a booster was
        // active, the new one is only set, neither added to the profile nor activated.
        const bool wasActive = M::BoosterManager()->boosterActivated;
        M::BoosterManager()->SetBooster(booster);
        if (wasActive) return;
        M::PP()->AddBooster(booster, 1);
        M::BoosterManager()->ActivateCurrentBooster();
    }

    // Who is still at work, and who still holds a place. People of the story keep theirs.
    static std::vector<std::string> Unsettled() {
        std::vector<std::string> found;
        for (const Operative* operative : M::LM()->operatives)
            if (operative->IsBusy() || operative->HasyAnyTargetInSchedule())
                found.push_back(Concat(operative->object->name, " is busy at ",
                                       operative->currentInteractiontarget
                                           ? operative->currentInteractiontarget->object->Path()
                                           : "nothing"));
        for (const QueueTarget* place : Scenes::FindAll<QueueTarget>()) {
            // Either pointer may be null, and a place is reported for each guest it still has.
            for (const Customer* guest : {place->customer, place->virtualCustomer})
                if (guest && !guest->object->Get<StoryCustomer>())
                    found.push_back(Concat(guest->object->name, " holds ", place->object->name, " before ",
                                           EnumName(guest->nextAction)));
        }
        return found;
    }

private:
    std::mt19937 _chance{GetParam().seed};
};

TEST_P(RandomJobsTest, TheDayEndsAndNothingIsLeftHanging) {
    // The game draws from Random and the test from _chance. Both start from the seed in the test's
    // name, so a failed day can be played again.
    Random::Seed(GetParam().seed);
    const std::string day = DrawDay();
    SCOPED_TRACE(day);
    Start(day);
    Gameplay().AddScore(300, nullptr, false);  // three stars: a lost day would wait for the player in free-to-play
    // Nothing here resets this Ref. The day counts as over once it turns empty by itself.
    const Ref<Timeline> script = M::LM()->currentTimeline;
    const auto isOver = [&] { return !script; };

    // One speed for the whole day: at most .15, .3, .6, 1.2 or 2.4 seconds between two acts.
    const double longestPause = .15 * (1 << Below(5));
    double played = 0;
    for (const double interest = 20 + Below(200); played < interest && !isOver();) {
        Act();
        // From 0 to 99 hundredths of the longest pause. At 0 no frame runs, and the next act falls
        // into the same frame.
        const double pause = longestPause * Below(100) / 100;
        RunFor(pause, isOver);
        played += pause;
    }
    M::BoosterManager()->RemoveBoosterFromGame(false);
    // One day in six is cut short here. A day that is already over makes no draw, as there is
    // nothing left to skip.
    if (!isOver() && Below(6) == 0) M::LM()->SkipCurrentTimeline(true, true);

    EXPECT_TRUE(RunFor(LONGEST_DAY, isOver)) << Join(Unsettled(), "\n");
    EXPECT_TRUE(RunFor(LONGEST_WALK_HOME, IsResultShown)) << "there is no result";
    M::LM()->PauseGame(true);
    EXPECT_TRUE(RunFor(LONGEST_WALK_HOME, [] { return Unsettled().empty(); })) << Join(Unsettled(), "\n");
    EXPECT_THAT(DebugManager::errorLog, testing::IsEmpty());
    EXPECT_THAT(DebugManager::timelineErrorLog, testing::IsEmpty());
}

std::vector<Play> Plays() {
    if (!LONG_PLAYS) return {{30, 1}, {30, 2}};
    const char* const wanted = std::getenv("MARRAM_DAYS");
    const int days = ParseInt(wanted ? wanted : "").value_or(12);
    std::vector<Play> plays;
    // The rate goes into the seed, so that each rate gets days of its own: 30001 and up, 60001 and
    // up, 144001 and up. As 1000 times the rate is even, the day alone decides the edition.
    // Without a readable number there are 3 * 12 = 36 plays.
    for (const int framesPerSecond : {30, 60, 144})
        for (int day = 1; day <= days; ++day) plays.push_back({framesPerSecond, day + 1000u * framesPerSecond});
    return plays;
}

INSTANTIATE_TEST_SUITE_P(, RandomJobsTest, testing::ValuesIn(Plays()),
                         [](const auto& play) { return Concat(play.param.framesPerSecond, "fps_", play.param.seed); });

}  // namespace
