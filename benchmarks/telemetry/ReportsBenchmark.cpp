// What reports cost the game: each event, and the batches that are sent.
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/eventbus/GameEventManager.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "engine/scene/Scenes.h"
#include "telemetry/collector/EventSender.h"
#include "telemetry/collector/FileEventStorage.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

namespace {

constexpr double frame = 1 / 60.0;

double secondsOfFrames(Engine& engine, int count) {
    double before = mainThreadSeconds();
    for (int i = 0; i < count; ++i) engine.step(frame);
    return mainThreadSeconds() - before;
}

// An event with 20 arguments, until all trackers have dealt with it; less what the frames take without it. The best of many.
void reportGameEvent(benchmark::State& state) {
    // The ten frames after the events give the trackers time to hear of them, and their cost
    // belongs to the events. The same number of frames is timed without events, so that it can be
    // subtracted.
    constexpr int events = 100, frames = 10; // each tracker hears of it a frame later
    Options options = withPicture();
    options.display = Display::None;
    Engine engine(options);
    CustomBuildSettings::instance()->releaseServers.eventServerUrl = "http://nowhere";
    Scenes::load("Preloader");
    for (int i = 0; i < 150; ++i) hearFirstTalk(), engine.step(frame);
    D::i<IPlayerConsent>()->give();
    // A hundred frames go by untimed after the consent, so that the work it sets off at once
    // doesn't fall into the first figures.
    secondsOfFrames(engine, 100);
    Workers::start(2);
    auto bus = D::i<GameEventManager>();
    double rest = 1, best = 1;
    for (auto _ : state) {
        // Both figures keep their least value over all rounds, and each is taken on its own: the
        // best quiet frames and the best frames with events may come from different rounds.
        rest = std::min(rest, secondsOfFrames(engine, frames));
        double before = mainThreadSeconds();
        for (int i = 0; i < events; ++i) {
            auto args = std::make_shared<GameEventsArgs>();
            // The arguments are built anew for each event and are part of its cost. The values
            // differ between events: argument3 of event 7 is 3007.
            for (int n = 0; n < 20; ++n) args->setArg("argument" + std::to_string(n), n * 1000 + i);
            bus->notify("something", args);
        }
        best = std::min(best, mainThreadSeconds() - before + secondsOfFrames(engine, frames));
    }
    // Without this file the figure would be that of events which nobody stored, so the benchmark
    // fails instead of reporting it.
    if (!std::filesystem::exists(Device::dataFolder() / FileEventStorage::dataFileName))
        state.SkipWithError("nobody keeps the events");
    // With 3 ms at best and 1 ms for the frames alone, 100 events took 2 ms, which is 20
    // microseconds each.
    state.counters["each_us"] = (best - rest) / events * 1e6;
    ComponentProvider::clear();
}
BENCHMARK(reportGameEvent)->Iterations(50)->Unit(benchmark::kMillisecond);

// Takes whatever comes, in a process of its own.
class Collector {
public:
    Collector() {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        process_ = fork();
        if (process_ == 0) {
            // The server's standard output becomes the writing end of the pipe, so its first line
            // reaches the constructor below. Port 0 lets the system choose a free port, which is
            // why the address has to be read from that line.
            dup2(ends[1], STDOUT_FILENO);
            execl("scripts/server.py", "server.py", "--quiet", "--port", "0", nullptr);
            // Reached only if execl fails. The copy of the process ends here without running the
            // exit handlers it took over.
            std::_Exit(1);
        }
        // Reading blocks until the server has written its line, so the address is known when the
        // constructor returns.
        for (char c; read(ends[0], &c, 1) == 1 && c != '\n';) url += c;
    }
    ~Collector() {
        kill(process_, SIGKILL);
        // Waiting after the kill collects the dead process, which would otherwise stay behind as a
        // zombie.
        waitpid(process_, nullptr, 0);
    }
    std::string url;

private:
    pid_t process_;
};

// The slowest frame while 500 events are put together, sent and deleted: at its best of all batches.
void sendBatch(benchmark::State& state) {
    // Made first, because fork copies only the thread that calls it: the engine and the workers
    // must not be running yet.
    Collector collector;
    Options options = Options::test();
    options.network = true;
    TestEngine engine(options);
    Workers::start(2);
    auto storage = std::make_shared<FileEventStorage>();
    storage->load();
    // A frame passes before each look at the count, and an event is stored again until the storage
    // counts one.
    while (engine.frames(1), storage->storedEventsCount() == 0)
        storage->storeEvent({"first", {{"number", "0"}}, 1}, false);
    auto sender = std::make_shared<EventSender>(collector.url + "/events", storage, 1'000'000, 500);
    sender->start();
    int number = 0, frames = 0;
    double best = 1;
    for (auto _ : state) {
        // Empties the storage before the new batch, so that a count of zero further down means
        // that this batch is gone.
        for (; storage->storedEventsCount() > 0; usleep(1000)) {
            sender->checkSending(true); // again, if nobody has answered
            engine.frames(1);
        }
        std::map<std::string, std::string> arguments;
        for (int n = 0; n < 25; ++n) arguments["argument" + std::to_string(n)] = std::to_string(n * 1000);
        for (int i = 0; i < 500; ++i) {
            // The number keeps rising through all batches, so no two of these events are alike.
            arguments["number"] = std::to_string(++number);
            storage->storeEvent({"something", arguments, 1'700'000'000}, false);
        }
        // The new events have twenty frames to settle before the frames that count.
        engine.frames(20);
        double slowest = 0;
        for (frames = 0; storage->storedEventsCount() > 0; ++frames) {
            double before = mainThreadSeconds();
            // Sending is asked for within the measured time, because its work on the main thread
            // belongs to the frame. The pause after it does not.
            sender->checkSending(true);
            engine.frames(1);
            slowest = std::max(slowest, mainThreadSeconds() - before);
            usleep(2000);
        }
        best = std::min(best, slowest);
    }
    state.counters["slowest_frame_ms"] = best * 1000;
    // Counted anew for each batch, so this is the number for the last one.
    state.counters["frames"] = frames;
    ComponentProvider::clear();
}
BENCHMARK(sendBatch)->Iterations(20)->Unit(benchmark::kMillisecond);

}

}
