#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>
#include <vector>

// The real executable in its real frame loop, timed from outside: from before the process exists to the frame of which
// `--milestones` tells. It opens a window where there is a display, and draws into memory where there is none.

namespace {

using Clock = std::chrono::steady_clock;
using Arguments = std::vector<std::string>;

constexpr unsigned PATIENCE_SECONDS = 60;

class GameProcess {
public:
    explicit GameProcess(Arguments arguments) {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("marram-quay");
        arguments.insert(arguments.begin(), program.string());
        std::vector<char*> pointers;
        for (std::string& argument : arguments) pointers.push_back(argument.data());
        pointers.push_back(nullptr);

        int ends[2];
        if (pipe2(ends, O_CLOEXEC) != 0) return;
        _began = Clock::now();
        _id = fork();
        if (_id == 0) {
            dup2(ends[1], STDERR_FILENO);
            alarm(PATIENCE_SECONDS);
            execv(pointers[0], pointers.data());
            _exit(EXIT_FAILURE);
        }
        close(ends[1]);
        _log = fdopen(ends[0], "r");
    }

    ~GameProcess() {
        if (_id > 0 && kill(_id, SIGTERM) == 0) waitpid(_id, nullptr, 0);
        if (_log) std::fclose(_log);
    }

    // Seconds since the start; none when the game ends first.
    std::optional<double> Await(const std::string& milestone) {
        for (char line[1024]; _log && std::fgets(line, sizeof line, _log);)
            if (line == "milestone: " + milestone + "\n")
                return std::chrono::duration<double>(Clock::now() - _began).count();
        return {};
    }

    // What all its threads have used so far.
    double ProcessorSeconds() const {
        clockid_t clock{};
        timespec used{};
        if (clock_getcpuclockid(_id, &clock) == 0) clock_gettime(clock, &used);
        return static_cast<double>(used.tv_sec) + 1e-9 * static_cast<double>(used.tv_nsec);
    }

private:
    pid_t _id = 0;
    std::FILE* _log = nullptr;
    Clock::time_point _began;
};

// The data folder of a player who has seen the intro, and so opens on the main menu.
struct ReturningPlayer {
    ReturningPlayer() {
        const std::string intro = "until Scene/Skip\ngone Curtain\ntap Scene/Skip\nuntil MainMenu\n";
        GameProcess firstRun({"--data", folder.string(), "--no-splash", "--drive", WriteScript("intro", intro)});
        firstRun.Await("the end of its log");
    }
    ~ReturningPlayer() { std::filesystem::remove_all(folder); }

    std::string WriteScript(const std::string& name, const std::string& commands) const {
        std::filesystem::create_directories(folder);
        const std::filesystem::path script = folder / (name + ".drive");
        std::ofstream(script) << commands;
        return script.string();
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("marram-startup-" + std::to_string(getpid()));
};

// The content as a package build has it.
struct PackedContent {
    PackedContent() { GameProcess({"--pack", folder.string()}).Await("the end of its log"); }
    ~PackedContent() { std::filesystem::remove_all(folder); }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("marram-packed-" + std::to_string(getpid()));
};

const ReturningPlayer& ThePlayer() {
    static const ReturningPlayer player;
    return player;
}

void Startup(benchmark::State& state, const char* milestone, Arguments arguments) {
    if (!getenv("DISPLAY") && !getenv("WAYLAND_DISPLAY")) {
        setenv("SDL_VIDEODRIVER", "offscreen", false);
        setenv("SDL_AUDIODRIVER", "dummy", false);  // or no sound would be decoded
    }
    arguments.insert(arguments.end(), {"--milestones", "--data", ThePlayer().folder.string()});
    for (auto _ : state) {
        const auto seconds = GameProcess(arguments).Await(milestone);
        if (!seconds) return state.SkipWithError("the game does not get that far");
        state.SetIterationTime(*seconds);
    }
}

// The processor's time up to the first content. A driven run waits for no loading screen, and draws nothing.
void Work(benchmark::State& state, Arguments arguments) {
    const std::string script = ThePlayer().WriteScript("idle", "wait 600\n");
    arguments.insert(arguments.end(), {"--milestones", "--data", ThePlayer().folder.string(), "--drive", script});
    for (auto _ : state) {
        GameProcess game(arguments);
        if (!game.Await("first content")) return state.SkipWithError("the game does not get that far");
        state.SetIterationTime(game.ProcessorSeconds());
    }
}

void PackedWork(benchmark::State& state, Arguments arguments) {
    static const PackedContent content;
    arguments.insert(arguments.end(), {"--packages", content.folder.string()});
    Work(state, arguments);
}

void FiveStarts(benchmark::internal::Benchmark* bench) {
    bench->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);
}

// Must stay under 0.5 s. The picture is the ground of the splash screens.
BENCHMARK_CAPTURE(Startup, first_picture, "first picture", Arguments{})->Apply(FiveStarts);

// Must stay under 1 s. The menu is drawn and takes input, and the curtain begins to lift.
BENCHMARK_CAPTURE(Startup, main_menu, "first content", Arguments{"--no-splash"})->Apply(FiveStarts);

// The same, and the half second in which the curtain lifts.
BENCHMARK_CAPTURE(Startup, main_menu_uncovered, "uncovered", Arguments{"--no-splash"})->Apply(FiveStarts);

// Out of packages, the menu and a level may take 1.2 times as much.
BENCHMARK_CAPTURE(Work, main_menu, Arguments{"--no-splash"})->Apply(FiveStarts);
BENCHMARK_CAPTURE(PackedWork, main_menu, Arguments{"--no-splash"})->Apply(FiveStarts);
BENCHMARK_CAPTURE(Work, level, Arguments{"--debug", "--scene", "1_cafe"})->Apply(FiveStarts);
BENCHMARK_CAPTURE(PackedWork, level, Arguments{"--debug", "--scene", "1_cafe"})->Apply(FiveStarts);

}  // namespace
