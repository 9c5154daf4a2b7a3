/*
 * Times the start of the game, the load of its server at rest, and the changes between lobby and
 * level. For the first two, the program beside this one is started as a child process, and its log
 * or the system's process files are read. For the changes, an engine runs in this process on a
 * dummy screen and is brought to the lobby before anything is measured. Both kinds are held by
 * objects whose destructors clean up, so a measurement lasts no longer than its object.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/session/IGameSceneLoader.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <signal.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace game {

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

const fs::path here = fs::canonical("/proc/self/exe").parent_path();

// In real time, and without a screen.
void useMemoryAsScreen() {
    // The last argument decides about a value that is already set: 0 keeps the caller's display,
    // while the 1 below replaces the drivers.
    setenv("DISPLAY", ":0", 0);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

// Reads the number after the first place where the words stand. strtod skips blanks, so a line
// with VmRSS: and 204800 kB gives 204800. Missing words give 0, which logOfStart() takes as not
// there yet.
double secondsAfter(const std::string& text, const std::string& words) {
    size_t place = text.find(words);
    if (place == std::string::npos) return 0;
    return std::strtod(text.c_str() + place + words.size(), nullptr);
}

// The whole program, with a server of its own or offline. It ends with this object.
class StartedGame {
public:
    StartedGame(const std::string& data, bool hasServer) : log_(data + "/log.txt") {
        // An old log would show logOfStart() the lobby of the run before.
        fs::remove(log_);
        program_ = fork();
        // The parent has the child's id here and is done. The child has 0 and goes on to become
        // the game.
        if (program_) return;
        useMemoryAsScreen();
        // Offline, the null in place of the script's path already ends the list of arguments.
        execl((here / "game").c_str(), "game", "--data", data.c_str(),
              hasServer ? "--own-server" : "--offline", hasServer ? "scripts/server.py" : nullptr, nullptr);
        _exit(1);
    }
    ~StartedGame() {
        kill(program_, SIGKILL);
        // Waits until the killed program is really gone, so that the next one doesn't run beside
        // it, and leaves no zombie behind.
        waitpid(program_, nullptr, 0);
    }
    pid_t program() const { return program_; }
    // Looks every 10 ms, at most 1,000 times, so it gives up after some ten seconds. What was read
    // last is returned even then, and secondsAfter() makes 0 of a line that isn't in it.
    std::string logOfStart() const { // until the lobby answers a touch
        std::string log;
        for (int i = 0; i < 1000 && !secondsAfter(log, "lobby after "); ++i) {
            usleep(10'000);
            log = Files::read(log_).value_or("");
        }
        return log;
    }

private:
    const fs::path log_;
    pid_t program_;
};

// From the command to a lobby that answers a touch, by what the program writes into its log.
void startTheGame(benchmark::State& state) {
    std::string data = fs::temp_directory_path() / ("start-" + std::to_string(getpid()));
    std::vector<double> pictures, lobbies;
    for (auto _ : state) {
        // The temporary object lives to the end of this statement, so the program has ended before
        // its log is evaluated.
        std::string log = StartedGame(data, state.range(0)).logOfStart();
        pictures.push_back(secondsAfter(log, "first picture after "));
        lobbies.push_back(secondsAfter(log, "lobby after "));
        state.SetIterationTime(lobbies.back());
    }
    fs::remove_all(data);
    for (auto* times : {&pictures, &lobbies}) std::ranges::sort(*times);
    // Of 20 sorted times, index 10 is the upper one of the middle two.
    state.counters["first_picture_median"] = pictures[pictures.size() / 2];
    state.counters["lobby_median"] = lobbies[lobbies.size() / 2];
}
BENCHMARK(startTheGame)
    ->ArgName("server")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(20)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// With so many events of earlier runs that still have to be sent.
void startWithReports(benchmark::State& state) {
    fs::path data = fs::temp_directory_path() / ("reports-" + std::to_string(getpid()));
    StartedGame(data, true).logOfStart(); // the first one copies what ships
    std::string events, prefs = Files::read(data / "prefs").value_or("") + "whole\tTermsPrefKey\t1\n";
    for (int i = 0; i < state.range(0); ++i) {
        // The fields are parted by a byte of value 1. Where a digit follows, it is written with
        // three octal digits, as an escape takes no more than three; a shorter one would swallow
        // the start of the time.
        events += std::to_string(i) + "\1something\0011700000000\1{\"number\": \"" + std::to_string(i) + "\"";
        for (int n = 0; n < 25; ++n) events += ", \"argument" + std::to_string(n) + "\": \"1000\"";
        events += "}\n";
    }
    std::vector<double> pictures;
    for (auto _ : state) {
        // Both files are written anew before each start, since the run before may have changed
        // them. This lies outside the time that is reported.
        Files::replace(data / "prefs", prefs);
        Files::replace(data / "events.txt", events);
        pictures.push_back(secondsAfter(StartedGame(data, true).logOfStart(), "first picture after "));
        state.SetIterationTime(pictures.back());
    }
    fs::remove_all(data);
    std::ranges::sort(pictures);
    state.counters["first_picture_median"] = pictures[pictures.size() / 2];
    state.counters["first_picture_best"] = pictures[0];
}
BENCHMARK(startWithReports)
    ->ArgName("events")
    ->Arg(0)
    ->Arg(30'000)
    ->Iterations(10)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// The game's own server, while nothing is asked but what a game at rest asks.
void ownServerAtRest(benchmark::State& state) {
    std::string data = fs::temp_directory_path() / ("server-" + std::to_string(getpid()));
    StartedGame game(data, true);
    game.logOfStart();
    // The kernel lists the children of the program's main thread here, parted by blanks. The path
    // built from it holds as long as the server is the only child.
    std::string children =
        "/proc/" + std::to_string(game.program()) + "/task/" + std::to_string(game.program()) + "/children";
    fs::path server = "/proc/" + Text::trim(Files::read(children).value_or(""));
    auto seconds = [&] { // of the processor
        auto words = Text::split(Files::read(server / "stat").value_or(""), " ");
        // Counted from 0, words 13 and 14 are the user and system time in clock ticks: at 100
        // ticks a second, 150 and 50 make 2 seconds. The process name comes before them, so a
        // blank in it would shift them. Fewer than 15 words, as when the process is gone, give 0.
        return words.size() < 15
                   ? 0
                   : (std::stod(words[13]) + std::stod(words[14])) / double(sysconf(_SC_CLK_TCK));
    };
    constexpr unsigned settling = 20, rest = 40;
    // Lets the work of the start pass before the first reading.
    sleep(settling);
    for (auto _ : state) {
        double before = seconds();
        sleep(rest);
        state.SetIterationTime(seconds() - before);
        // 1.2 seconds of work in 40 seconds of rest are 3 percent.
        state.counters["percent_of_a_core"] = (seconds() - before) / rest * 100;
        std::string status = Files::read(server / "status").value_or("");
        state.counters["megabytes"] = secondsAfter(status, "VmRSS:") / 1000;
    }
    fs::remove_all(data);
}
BENCHMARK(ownServerAtRest)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// Its constructor already steps frames, which works because the engine and the first step are both
// set before the constructor's body runs.
class RunningGame {
public:
    RunningGame() : engine_(options()) {
        Scenes::load("Logo");
        while (Scenes::activeName() != "Lobby" || SceneLoaderManager::instance()->isLoading()) frame();
    }
    ~RunningGame() { ComponentProvider::clear(); }

    void frame() { // as fast as the game itself lets them follow each other
        auto begin = Clock::now();
        engine_.step(step_);
        std::this_thread::sleep_until(begin + std::chrono::duration<double>(1.0 / Time::targetFrameRate()));
        // The next step is as long as this frame really took, with its sleep, but at most 0.1:
        // after a frame of 300 ms the game moves on by 100 ms.
        step_ = std::min(0.1, std::chrono::duration<double>(Clock::now() - begin).count());
    }
    // Goes from the lobby to the next level, or from elsewhere to the lobby. Loading need not have
    // begun when the call returns, so the first loop waits for its begin; without it the second
    // could end at once.
    void change() {
        auto scenes = D::i<IGameSceneLoader>();
        if (SceneLoaderManager::activeSceneType() == SceneType::Lobby)
            scenes->loadLevel(scenes->nextLevel(), false);
        else
            scenes->loadLobby();
        while (!SceneLoaderManager::instance()->isLoading()) frame(); // the board is read first
        while (SceneLoaderManager::instance()->isLoading()) frame();
    }

private:
    static Options options() {
        useMemoryAsScreen();
        Options options;
        options.content = here / "content";
        options.sound = options.network = false;
        options.seed = 1;
        return options;
    }
    Engine engine_;
    double step_ = 1 / 60.0;
};

// Between lobby and level and back: how long nothing but the closed curtain is seen.
void closedCurtain(benchmark::State& state) {
    RunningGame game;
    Clock::time_point closed;
    auto scenes = SceneLoaderManager::instance();
    // Sets the clock in the midst of change(), so what happens before this event stays out of the
    // time.
    scenes->tmpSceneLoadStart.add([&] { closed = Clock::now(); });
    std::vector<double> times;
    for (auto _ : state) {
        game.change();
        times.push_back(std::chrono::duration<double>(Clock::now() - closed).count());
        state.SetIterationTime(times.back());
        // Lets the new scene run a little before the next change. These frames aren't in the
        // reported time.
        for (int i = 0; i < 40; ++i) game.frame();
    }
    std::ranges::sort(times);
    state.counters["longest"] = times.back();
}
BENCHMARK(closedCurtain)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

// What a hundred changes leave behind, against the state after the second.
void hundredChanges(benchmark::State& state) {
    RunningGame game;
    auto memory = [] {
        // uordblks, read below, counts what is allocated and not yet freed, so it shows what stays
        // behind rather than how far the heap has grown.
        malloc_trim(0);
        return double(mallinfo2().uordblks) / 1e6;
    };
    // The 0 in front makes the index the number of changes, so after[2] is the state after the
    // second. Reading after[100] needs the 100 iterations set below.
    std::vector<double> after{0};
    for (auto _ : state) {
        game.change();
        after.push_back(memory());
    }
    state.counters["megabytes_after_2"] = after[2];
    state.counters["after_50"] = after[50];
    state.counters["after_100"] = after[100];
}
BENCHMARK(hundredChanges)->Iterations(100)->Unit(benchmark::kMillisecond);

}

}
