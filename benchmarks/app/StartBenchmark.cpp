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
#include <unistd.h>

namespace game {

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

const fs::path here = fs::canonical("/proc/self/exe").parent_path();

// In real time, and without a screen.
void useMemoryAsScreen() {
    setenv("DISPLAY", ":0", 0);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

double secondsAfter(const std::string& text, const std::string& words) {
    size_t place = text.find(words);
    if (place == std::string::npos) return 0;
    return std::strtod(text.c_str() + place + words.size(), nullptr);
}

// The whole program, from the command to a lobby that answers a touch, by what it writes into its log.
void startTheGame(benchmark::State& state) {
    std::string data = fs::temp_directory_path() / ("start-" + std::to_string(getpid()));
    std::vector<double> pictures, lobbies;
    for (auto _ : state) {
        pid_t game = fork();
        if (!game) {
            useMemoryAsScreen();
            execl((here / "game").c_str(), "game", "--data", data.c_str(), nullptr);
            _exit(1);
        }
        std::string log;
        for (int i = 0; i < 1000 && !secondsAfter(log, "lobby after "); ++i) {
            usleep(10'000);
            log = Files::read(data + "/log.txt").value_or("");
        }
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        fs::remove(data + "/log.txt");
        pictures.push_back(secondsAfter(log, "first picture after "));
        lobbies.push_back(secondsAfter(log, "lobby after "));
        state.SetIterationTime(lobbies.back());
    }
    fs::remove_all(data);
    for (auto* times : {&pictures, &lobbies}) std::ranges::sort(*times);
    state.counters["first_picture_median"] = pictures[pictures.size() / 2];
    state.counters["lobby_median"] = lobbies[lobbies.size() / 2];
}
BENCHMARK(startTheGame)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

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
        step_ = std::min(0.1, std::chrono::duration<double>(Clock::now() - begin).count());
    }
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
    scenes->tmpSceneLoadStart.add([&] { closed = Clock::now(); });
    std::vector<double> times;
    for (auto _ : state) {
        game.change();
        times.push_back(std::chrono::duration<double>(Clock::now() - closed).count());
        state.SetIterationTime(times.back());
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
        malloc_trim(0);
        return double(mallinfo2().uordblks) / 1e6;
    };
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
