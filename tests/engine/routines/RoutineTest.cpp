#include "engine/base/Time.h"
#include "support/EngineTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> trace;

void Note(std::string_view what) { trace.push_back(Concat(what, "@", Time::FrameNumber())); }

struct NotesItsEnd {
    ~NotesItsEnd() { Note("freed"); }
};

Routine After(Wait wait, std::string name) {
    co_await wait;
    Note(name);
}

Routine Then(Routine first, std::string name) {
    co_await first;
    Note(name);
}

Routine Joining(RoutineHandle other, std::string name) {
    co_await other;
    Note(name);
}

Routine AtOnce() { co_return; }

Routine Failing() {
    co_await NextFrame();
    throw std::runtime_error("the kettle is dry");
}

Routine Catching(Routine inner) {
    try {
        co_await inner;
    } catch (const std::runtime_error& error) {
        Note(error.what());
    }
}

// Runs `stop` in the middle of its second segment.
Routine Stopping(std::function<void()> stop) {
    const NotesItsEnd local;
    co_await NextFrame();
    stop();
    Note("went on");
    co_await NextFrame();
    Note("resumed");
}

struct Host : Component {
    Routine Counting() {
        while (true) {
            co_await NextFrame();
            ++count;
        }
    }

    int count = 0;
};

struct RoutineTest : EngineTest {
    RoutineTest() { trace.clear(); }

    static Host* NewHost() { return Object::Create("Host")->Add<Host>(); }

    Ref<Host> host = NewHost();
};

}  // namespace

TEST_F(RoutineTest, RunsToItsFirstWaitInsideTheStartCall) {
    EXPECT_FALSE(host->StartRoutine(Then(AtOnce(), "done")).IsRunning());
    EXPECT_THAT(trace, ElementsAre("done@0"));
    EXPECT_TRUE(host->StartRoutine(After(NextFrame(), "later")).IsRunning());
}

TEST_F(RoutineTest, EachWaitEndsInItsFrame) {
    Time::SetScale(.5f);
    host->StartRoutine(After(Seconds(1), "scaled"));
    host->StartRoutine(After(RealSeconds(1), "real"));
    host->StartRoutine(After(EndOfFrame(), "end"));
    host->StartRoutine(After(Seconds(-1), "negative"));
    host->StartRoutine(Then(Until([] { return Time::FrameNumber() == 7; }), "condition"));
    host->StartRoutine(Then(Until([] { return true; }), "holds"));
    Step(200);
    EXPECT_THAT(trace, ElementsAre("holds@0", "negative@1", "end@1", "condition@7", "real@60", "scaled@120"));
}

TEST_F(RoutineTest, AtTimeScaleZeroOnlyGameTimeStands) {
    Time::SetScale(0);
    host->StartRoutine(After(Seconds(.01), "scaled"));
    host->StartRoutine(After(Seconds(0), "zero"));
    Step(10);
    EXPECT_THAT(trace, ElementsAre("zero@1"));
}

TEST_F(RoutineTest, AWaitBegunDuringAFrameNeverEndsInIt) {
    struct Starter : Component {
        void OnFirstFrame() override { StartRoutine(After(Seconds(0), "zero")); }
    };
    host->object->Add<Starter>();
    Step(3);
    EXPECT_THAT(trace, ElementsAre("zero@2"));
}

TEST_F(RoutineTest, TheOuterGoesOnInTheFrameInWhichTheInnerEnds) {
    host->StartRoutine(Then(Then(After(NextFrame(), "inner"), "middle"), "outer"));
    Step(2);
    EXPECT_THAT(std::exchange(trace, {}), ElementsAre("inner@1", "middle@1", "outer@1"));

    const auto startsLater = [](Ref<Host> other) -> Routine {
        co_await other->StartRoutine(After(NextFrame(), "other"));
        Note("joined");
    };
    host->StartRoutine(startsLater(NewHost()));
    Step(2);
    EXPECT_THAT(trace, ElementsAre("other@3", "joined@3"));
}

TEST_F(RoutineTest, ManyInnerRoutinesThatEndAtOnceCostNoFrameAndNoStack) {
    const auto many = []() -> Routine {
        for (int i = 0; i < 200'000; ++i) co_await AtOnce();
    };
    EXPECT_FALSE(host->StartRoutine(many()).IsRunning());
}

TEST_F(RoutineTest, StoppedFromInsideItGoesOnToItsNextWaitAndIsFreedThere) {
    RoutineHandle handle;
    const std::function<void()> stops[] = {
        [&] { handle.Stop(); },
        [&] { host->StopAllRoutines(); },
        [&] { host->Destroy(); },
        [&] { host->object->Destroy(); },
        [&] {
            host->object->SetActive(false);
            host->object->SetActive(true);
        },
    };
    for (const auto& stop : stops) {
        Time::Reset();
        host = NewHost();
        handle = host->StartRoutine(Then(Stopping(stop), "outer"));
        Step(3);
        EXPECT_THAT(std::exchange(trace, {}), ElementsAre("went on@1", "freed@1"));
        EXPECT_FALSE(handle.IsRunning());
    }
}

TEST_F(RoutineTest, OneStartedAfterStopAllSurvivesIt) {
    auto stopping = Stopping([&] {
        host->StopAllRoutines();
        host->StartRoutine(After(NextFrame(), "next step"));
    });
    host->StartRoutine(std::move(stopping));
    Step(3);
    EXPECT_THAT(trace, ElementsAre("went on@1", "freed@1", "next step@2"));
}

TEST_F(RoutineTest, DisablingKeepsRoutinesAndAnInactiveObjectStartsNone) {
    host->StartRoutine(host->Counting());
    host->SetEnabled(false);
    Step(2);
    EXPECT_EQ(host->count, 2);

    host->object->SetActive(false);
    EXPECT_FALSE(host->StartRoutine(Then(AtOnce(), "ran")).IsRunning());
    EXPECT_THAT(trace, IsEmpty());
}

TEST_F(RoutineTest, StoppingAWaiterLeavesWhatItStartedAndAWaiterOfAStoppedOneNeverResumes) {
    const RoutineHandle kept = NewHost()->StartRoutine(After(Seconds(.05), "kept"));
    const RoutineHandle stopped = NewHost()->StartRoutine(After(Seconds(.05), "stopped"));
    host->StartRoutine(Joining(kept, "first waiter")).Stop();
    host->StartRoutine(Joining(stopped, "second waiter"));
    stopped.Stop();
    Step(10);
    EXPECT_THAT(trace, ElementsAre("kept@3"));
}

TEST_F(RoutineTest, AMethodEndsWithItsObjectAndItsWaiterGoesOn) {
    Host* const other = NewHost();
    host->StartRoutine(Then(other->Counting(), "outer"));
    Step();
    other->Destroy();
    Step(2);
    EXPECT_THAT(trace, ElementsAre("outer@2"));
}

TEST_F(RoutineTest, AnExceptionReachesTheWaiterOrTheLog) {
    host->StartRoutine(Catching(Failing()));
    host->StartRoutine(Catching(Joining(NewHost()->StartRoutine(Failing()), "joined")));
    Step();
    EXPECT_THAT(trace, ElementsAre("the kettle is dry@1", "the kettle is dry@1"));
    EXPECT_THAT(TakeErrors(), IsEmpty());

    host->StartRoutine(Failing());
    Step();
    EXPECT_THAT(TakeErrors(), ElementsAre("Host:Host: the kettle is dry"));

    host->StartRoutine(Joining(host->StartRoutine(Failing()), "joined")).Stop();
    Step();
    EXPECT_THAT(TakeErrors(), ElementsAre("Host:Host: the kettle is dry")) << "nobody waits any more";
}

TEST_F(RoutineTest, ALongFrameCountsAsAThirdOfASecond) {
    Time::SetScale(2);
    Time::BeginFrame(5);
    EXPECT_FLOAT_EQ(Time::RealDelta(), 1.f / 3);
    EXPECT_FLOAT_EQ(Time::Delta(), 2.f / 3);
    EXPECT_EQ(Time::RealNow(), 5);
}
