/*
 * Measures the choice of new blocks on shipped levels in two ways. The first benchmark runs the
 * search directly on a snapshot and counts the boards it weighs. The second goes through the
 * running session, where a worker searches, and counts only the main thread's share. Both start
 * from the same helper, which loads the level into a real engine and takes the snapshot and
 * generators from it.
 */
#include "benchmarks/MainThreadClock.h"
#include "engine/Engine.h"
#include "engine/base/Workers.h"
#include "engine/scene/SceneNode.h"
#include "level/adaptive/search/Adaptivity.h"
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/ShippedBoards.h"

#include <benchmark/benchmark.h>
#include <thread>

namespace game {

namespace {

// A shipped level after its first move: some blocks are gone, and new ones have yet to come.
class OpenLevel {
public:
    explicit OpenLevel(int number) : engine(options()) {
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->setInGame(ShippedBoards::read(options().content + "/shipped", number));
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.step(1 / 60.0);
        session->loadBoard(level);
        adaptivity = Adaptivity::create(session, true);
        start = adaptivity->getCurrentGameState().value();
        generators = SimpleGeneratorMapFactory(*session).createSimpleGeneratorMap();
        for (int row : {3, 4, 5})
            for (int column : {2, 3, 4}) {
                // Only coloured blocks among these nine cells are removed, so obstacles stay and
                // the number of gaps depends on the level.
                auto& block = start.board.blockType[row][column];
                if (simulation::isColor(block)) block = simulation::noBlock;
            }
        std::ranges::fill(start.board.winConditionMinTargteProgress, 1.f);
        std::ranges::fill(start.board.winConditionMaxTargteProgress, 1.f);
    }

    // The first member, so it is there before the session is created and goes last, after the
    // references to its objects.
    Engine engine;
    Ref<FMInGameCycleController> session;
    Ref<Adaptivity> adaptivity;
    Snapshot start;
    simulation::GeneratorMap generators;

private:
    static Options options() {
        Options options = Options::test();
        options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
        return options;
    }
};

}

// Boards a second that one core weighs in a search for the next blocks: by the estimate alone, or with the player's next
// swaps.
static void weighRefills(benchmark::State& state) {
    OpenLevel level(int(state.range(0)));
    // A fixed seed makes runs comparable. The generator lives outside the loop, so successive
    // searches still draw different numbers.
    Random random(1);
    int weighed = 0;
    for (auto _ : state) {
        simulation::NextStateChooser chooser(level.start.level, level.generators, AdaptivityVersionModel(4),
                                             true, {true, false}, random);
        // Without the swaps the boards are judged by the estimate alone. This has to come before
        // the search starts.
        if (!state.range(1)) chooser.nextSwaps.reset();
        benchmark::DoNotOptimize(chooser.getTheBestGameState(level.start.board));
        // Searches may weigh different numbers of boards, so the rate is taken from the sum and
        // not from the iterations.
        weighed += chooser.totalStatesConsidered();
    }
    state.SetItemsProcessed(weighed);
}
BENCHMARK(weighRefills)
    ->ArgNames({"level", "swaps"})
    ->Args({20, 0})
    ->Args({20, 1})
    ->Args({63, 0}) // the most obstacles
    ->Args({63, 1})
    ->Unit(benchmark::kMillisecond);

// What a pass costs the main thread: the board and the generators are read, and the answer goes into their queues.
static void passOnTheMainThread(benchmark::State& state) {
    OpenLevel level(int(state.range(0)));
    // Makes gaps in the live board, which the snapshot's gaps don't touch. A cell may hold no
    // block, hence the test before its model is read.
    for (auto& position : level.session->grid()->currentSector().allCellPositionList())
        if (position->globalRow < 3 && position->block() && position->block()->blockModel->isBasicColored())
            position->block()->destroySelf(true);
    Workers::start(1);
    for (auto _ : state) {
        double spent = 0;
        // Adds up the main thread's time over several calls, so that one pass can be measured in
        // pieces with the waiting left out.
        auto measured = [&](auto work) {
            double begin = mainThreadSeconds();
            work();
            spent += mainThreadSeconds() - begin;
        };
        measured([&] { level.adaptivity->doMagic(10); });
        // The search counts as running until its answer has been delivered on this thread, so the
        // loop has to call deliver and can't merely wait.
        while (level.adaptivity->isSearching()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20)); // as a rule once
            measured([] { Workers::deliver(); });
        }
        // The benchmark runs on manual time and takes this sum as the length of the iteration.
        state.SetIterationTime(spent);
    }
    state.counters["searches"] = level.adaptivity->searches;
    Workers::stop();
}
BENCHMARK(passOnTheMainThread)
    ->ArgName("level")
    ->Arg(20)
    ->Arg(63)
    ->Iterations(100)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}
