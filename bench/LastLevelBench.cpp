#include <benchmark/benchmark.h>

#include <chrono>

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "plays/player/Player.h"
#include "world/orders/OrderManager.h"

// The last level of each place on hard, played by the tests' player, whose own thinking is not counted.
//   load           milliseconds of work behind the loading bar; under 1000
//   median, worst  milliseconds of the frames that are drawn: the first ones, in which every kind of thing first
//                  appears, and those with the most guests. At 1280 x 720 under 8 and 33, at 1920 x 1080 a median
//                  under 16.7
//   times_real     with nothing drawn, over the whole level; at least 150
namespace {

constexpr int INTRO_FRAMES = 120;  // seen before the intro is skipped; they start the renderer, as the menus would have
constexpr int FIRST_FRAMES = 25 * 60, BUSY_FRAMES = 15 * 60;

double TimedFrame() {
    const auto start = std::chrono::steady_clock::now();
    Frame::RunFixed();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// Answers the milliseconds that it took.
double Await(ContentType content) {
    double spent = 0;
    do spent += TimedFrame();
    while (M::MM()->GetContentType() != content || M::MM()->IsLoadingScene());
    return spent;
}

bool IsPlaying(TimelineType part) {
    const Timeline* const timeline = M::LM()->currentTimeline;
    return timeline && timeline->started && !timeline->finished && timeline->type == part;
}

struct Day {
    double load = 0;
    std::vector<double> drawn, undrawn;
    int busiestFrame = 0;
};

Day PlayDay(const std::string& level, const std::function<bool(int frame)>& isDrawn) {
    Drawing::SetSkipped(true);
    Options::Set("no-splash");
    Scenes::LoadNow(Scenes::FIRST);
    Await(ContentType::CutsceneIntro);
    M::PP()->SetCurrentDifficulty(2);
    Random::Seed(1);
    M::MM()->PlayLevel(level);

    Day day{.load = Await(ContentType::GamePlay)};
    Drawing::SetSkipped(!isDrawn(0));
    for (int frame = 0; frame < INTRO_FRAMES; ++frame) Frame::RunFixed();
    for (; !IsPlaying(TimelineType::Gameplay); Frame::RunFixed())
        if (IsPlaying(TimelineType::Intro)) M::LM()->SkipCurrentTimeline(true, true);

    Player player(PRACTISED);
    size_t mostGuests = 0;
    for (int frame = 0; IsPlaying(TimelineType::Gameplay); ++frame) {
        player.Act();
        Drawing::SetSkipped(!isDrawn(frame));
        const double spent = TimedFrame();
        const bool resumes = isDrawn(frame) && !isDrawn(frame - 1);  // shows at once what came one by one
        if (!resumes) (isDrawn(frame) ? day.drawn : day.undrawn).push_back(spent);
        if (M::OM()->customers.size() <= mostGuests) continue;
        mostGuests = M::OM()->customers.size();
        day.busiestFrame = frame;
    }
    Frame::Reset();
    M::Reset();
    MainManager::ResetStatics();
    Drawing::SetSkipped(false);
    return day;
}

void LastLevel(benchmark::State& state, const std::string& level, int width, int height) {
    for (auto _ : state) {
        const Day blind = PlayDay(level, [](int) { return false; });
        double spent = 0;
        for (const double frame : blind.undrawn) spent += frame / 1000;
        state.counters["times_real"] = blind.undrawn.size() * Frame::FIXED_STEP / spent;

        if (!Screen::Open({.width = width, .height = height, .offscreen = true}))
            return state.SkipWithError("nothing can be drawn");
        Day seen = PlayDay(level, [&](int frame) {
            return frame < FIRST_FRAMES || std::abs(frame - blind.busiestFrame) < BUSY_FRAMES / 2;
        });
        Screen::Close();

        state.counters["worst"] = std::ranges::max(seen.drawn);
        const auto busy = std::span(seen.drawn).last(BUSY_FRAMES - 1);
        std::ranges::sort(busy);
        state.counters["median"] = busy[busy.size() / 2];
        state.counters["load"] = seen.load;
    }
}

const bool LAST_LEVELS_ARE_REGISTERED = [] {
    for (const char* level : {"1_6", "2_6", "3_6"}) {
        for (const auto& [width, height] : {std::pair(1280, 720), std::pair(1920, 1080)})
            benchmark::RegisterBenchmark(Concat("LastLevel/", level, '/', height).c_str(), LastLevel, level, width,
                                         height)
                ->Unit(benchmark::kSecond)
                ->Iterations(1);
    }
    return true;
}();

}  // namespace
