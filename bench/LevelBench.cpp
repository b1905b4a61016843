/*
 * Times single frames of a level, once in an empty yard and once in a busy one. WriteLevel
 * generates a scene and a script sheet in a temporary folder, and LevelFrame mounts that folder
 * after the yard's own content. The game then starts from its first scene, passes the main menu,
 * loads the level and settles before the timing begins. The game's state is global, so it is reset
 * and the content unmounted before the next case.
 */
#include <benchmark/benchmark.h>

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/app/Frame.h"
#include "engine/app/Options.h"
#include "engine/base/Enum.h"
#include "engine/resources/Content.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "support/TemporaryFolder.h"
#include "support/Worksheet.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/stations/OperativeTarget.h"

// A frame of a level in the tests' yard, with nothing drawn. "full" has four operatives at work, 30 waiting guests and
// the hint advisor, and may take 0.1 ms more than "empty".
namespace {

constexpr int TIMED_FRAMES = 1200, SETTLING_FRAMES = 600;  // no guest's patience ends within these
constexpr const char* CREW[] = {"Mara", "Odo", "Pia", "Fisher"};

// A spot for each guest, and two stations for each operative to go to and fro between.
void WriteLevel(TemporaryFolder& folder, int operatives, int guests) {
    std::string things, script = "#event | #actor | #arg | #place | #delay\n";
    for (int operative = 0; operative < operatives; ++operative) {
        // The same number picks the name here and the role of the stations below. CREW has four
        // names, so there can be at most four operatives.
        script += Concat("INIT_PC... | ", CREW[operative], '\n');
        for (const int x : {-7, 7})
            things +=
                Concat(R"({"name": "Chore", "from": "Stations/Station", "position": [)", x,
                       R"(, 4], "OperativeTarget": {"operativeRole": ")", EnumName(OperativeRole{operative}), "\"}},");
    }
    for (int guest = 0; guest < guests; ++guest) {
        // Ten guests stand in a row, 1.5 apart, and the rows are 2 apart. Guest 23 is fourth in
        // the third row, at x 3 * 1.5 - 7 = -2.5 and y 2 * 2 - 3.5 = .5.
        things += Concat(R"({"name": "Spot)", guest, R"(", "from": "Places/Spot", "position": [)", guest % 10 * 1.5 - 7,
                         ", ", guest / 10 * 2 - 3.5, "]},");
        script += Concat("ORDER | Baker | Tea Bun | Spot", guest, '\n');
    }
    // The last entry ends in a comma too, so the reader has to accept one before a closing
    // bracket.
    folder.Write("scenes/9_yard.json", Concat(R"([{"name": "9_yard", "from": "Yard", "children": [)", things, "]}]"));
    folder.Write("resources/GameSheets/yard/1.json", Worksheet(script + "ENDLEVEL | | | | 3600"));
}

void RunUntilLoaded(ContentType content) {
    // One frame runs before the first look, and a matching content type is not enough while a
    // scene is still loading.
    do Frame::RunFixed();
    while (M::MM()->GetContentType() != content || M::MM()->IsLoadingScene());
}

void LevelFrame(benchmark::State& state, int operatives, int guests) {
    // Declared first, so that the folder outlives its mount, which ends in the last line.
    TemporaryFolder folder;
    WriteLevel(folder, operatives, guests);
    Content::Mount(Content::Home().parent_path() / "tests/content/yard");
    Content::Mount(folder.path);
    Options::Set("no-splash");
    Scenes::LoadNow(Scenes::FIRST);
    RunUntilLoaded(ContentType::MainMenu);
    M::MM()->PlayLevel("9_1");
    RunUntilLoaded(ContentType::GamePlay);
    for (int frame = 0; frame < SETTLING_FRAMES; ++frame) Frame::RunFixed();

    // Each round clicks every chore once, so the full case makes 8 rounds * 8 stations = 64 clicks
    // before the timing. The empty case has no chores and makes none.
    for (int round = 0; round < 8; ++round)
        for (OperativeTarget* station : Scenes::FindAll<OperativeTarget>())
            if (station->object->name == "Chore") station->OnBubbleCicked();
    for (auto _ : state) Frame::Run(Frame::FIXED_STEP);
    // With a guest missing, the frames would have carried less than the case claims, so its
    // figures are refused.
    if (std::ssize(M::OM()->GetActiveOrders()) != guests) state.SkipWithError("not all guests are waiting");

    Frame::Reset();
    M::Reset();
    MainManager::ResetStatics();
    Content::UnmountAll();
}

BENCHMARK_CAPTURE(LevelFrame, empty, 0, 0)->Unit(benchmark::kMillisecond)->Iterations(TIMED_FRAMES);
BENCHMARK_CAPTURE(LevelFrame, full, 4, 30)->Unit(benchmark::kMillisecond)->Iterations(TIMED_FRAMES);

}  // namespace
