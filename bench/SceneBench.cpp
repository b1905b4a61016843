/*
 * Sets two costs of the engine beside a bare minimum for each: frames with 10,000 sleeping
 * routines beside one pass over as many wake times, and the loading of a large scene beside the
 * parsing of its text. Crate is a component made for these cases, with fields that the generated
 * scene fills in. The scene is written to a temporary folder, which is mounted for the loading and
 * removed afterwards.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/app/Frame.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"

namespace {

struct Crate : Component {
    int weight = 0;
    Color paint;
    Ref<Object> lid;

    // The generated scene names these fields, so a renamed one has to change in LargeScene too.
    static void Describe(Class<Crate>& table) {
        table.Field<&Crate::weight>();
        table.Field<&Crate::paint>();
        table.Field<&Crate::lid>();
    }
};

// A billion seconds are more than 31 years, so no routine wakes while it is measured.
Routine Sleeping() { co_await Seconds(1e9); }

constexpr int ROUTINES = 10'000;

void SleepingRoutines(benchmark::State& state) {
    for (int i = 0; i < ROUTINES; ++i) Object::Create("Sleeper")->Add<Crate>()->StartRoutine(Sleeping());
    for (auto _ : state) {
        // Runs the clock and the two routine steps by themselves, so that the rest of a frame
        // stays out of the time.
        Time::BeginFrame(Frame::FIXED_STEP);
        Routines::ResumeDue();
        Routines::ResumeEndOfFrame();
    }
    Frame::Reset();
}
BENCHMARK(SleepingRoutines)->Unit(benchmark::kMillisecond);

// The least that any scheduler does: look at each wake time once.
void SleepingRoutinesBare(benchmark::State& state) {
    std::vector<double> wakeTimes(ROUTINES, 1e9);
    for (auto _ : state) {
        // Makes the compiler assume that the times may have changed, so that it cannot count once
        // and reuse the answer. The next line keeps the count itself from being dropped as unused.
        benchmark::DoNotOptimize(wakeTimes);
        benchmark::DoNotOptimize(std::ranges::count_if(wakeTimes, [](double time) { return time <= 1; }));
    }
}
BENCHMARK(SleepingRoutinesBare)->Unit(benchmark::kMillisecond);

// 5,000 objects, each with a component, half of them with a reference.
std::string LargeScene() {
    std::string text = "[";
    for (int i = 0; i < 2'500; ++i) {
        text += Concat(R"({"name": "Crate )", i, R"(", "position": [1.5, 2, 3], "Crate": {"weight": 4, "lid": "Lid"},)",
                       R"( "children": [{"name": "Lid", "rotation": 10, "Crate": {"paint": "#9a7b5f"}}]},)", "\n");
    }
    return text + "]";
}

void SceneLoading(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "marram-scene-bench";
    std::filesystem::create_directories(folder / "scenes");
    // The stream is a temporary, so the file is written out and closed by the end of this
    // statement, before the folder is mounted.
    std::ofstream(folder / "scenes/large.json") << LargeScene();
    Content::Mount(folder);
    for (auto _ : state) {
        // The load advances while frames run, so those frames belong to the time.
        const auto load = Scenes::Load("large");
        while (!load->IsDone()) Frame::RunFixed();
        // Clearing the scene away is not timed, and each load starts without the objects of the
        // one before.
        state.PauseTiming();
        Frame::Reset();
        state.ResumeTiming();
    }
    Content::UnmountAll();
    std::filesystem::remove_all(folder);
}
BENCHMARK(SceneLoading)->Unit(benchmark::kMillisecond)->UseRealTime();

void SceneLoadingParseOnly(benchmark::State& state) {
    const std::string text = LargeScene();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
}
BENCHMARK(SceneLoadingParseOnly)->Unit(benchmark::kMillisecond);

}  // namespace

// Stands outside the unnamed namespace, because an explicit instantiation must be in a namespace
// that encloses its template.
template class Registered<Crate>;
