/*
 * Measures the match board: whole games played by random swaps, the rake boost while it aims and
 * strikes, the growth of obstacles, and the search for swaps. The boards come either from shipped
 * level numbers or from text that readLevel turns into a model. Benchmarks of frames step the
 * engine once per iteration and report the slowest frame, except framesOfALevel, where an
 * iteration is a whole game. The two that call only a search or a boost's target lookup report a
 * plain mean.
 */
#include "benchmarks/MainThreadClock.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "engine/scene/Scenes.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "level/adaptive/search/Adaptivity.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/LocalBoost.h"
#include "models/ingame/LevelText.h"
#include "presentation/scene/LevelScene.h"

#include <benchmark/benchmark.h>
#include <thread>

namespace game {

namespace {

// The content is looked for beside the program itself, not in the working directory. The link
// /proc/self/exe is resolved first, so this works on Linux only.
Options withContent() {
    Options options = Options::test();
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    return options;
}

// With the strongest pairs, if wanted: a rainbow ball and something else, or two powder crates.
void playBySwaps(FMInGameCycleController& session, bool withPairs) {
    // Called before every frame, so it must do nothing while blocks still fall or the player isn't
    // to move.
    if (!session.isUserInterventionAwaiting() || session.isSomethingHappening()) return;
    auto& swaps = session.availableShuffles();
    if (swaps.empty()) return;
    // The number is used as an index, so the upper bound must be exclusive.
    auto swap = swaps[size_t(Random::shared().range(0, int(swaps.size())))];
    if (withPairs) {
        static constexpr const char* others[] = {"bigTntBombBlockView", "bigBombBlockView",
                                                 "fireworkBlockView", "tntBombBlockView"};
        // Goes through five cases by the step: 0 to 3 pair the ball with one of the others, 4 puts
        // two of the first together. Step 7 gives 2, a ball and a fireworkBlockView.
        size_t pair = size_t(session.currentStep()) % (std::size(others) + 1);
        bool hasBall = pair < std::size(others);
        BonusPlacer::place(*swap.sourceCellPosition, hasBall ? "multicolorBlock" : others[0]);
        BonusPlacer::place(*swap.targetCellPosition, hasBall ? others[pair] : others[0]);
    }
    session.swap(swap.sourceCellPosition, swap.targetCellPosition);
}

// Plays a level, one move after the other. Each frame keeps its best time of several games: they are all the same, but other
// programs disturb now one frame and now another.
struct TimedGame {
    bool isDrawn, hasPairs;
    int level;
    bool adapts; // a worker looks for the next blocks meanwhile
    // Both are overwritten by each game, so the counters show the last one.
    int moves = 0, searches = 0;

    // Builds a new engine for each game, so that all games start alike and frame n of one can be
    // compared with frame n of the next. Each entry of frames is lowered to the new time if that
    // is smaller.
    void play(std::vector<double>& frames) {
        Options options = withContent();
        options.display = isDrawn ? Display::Picture : Display::None;
        Engine engine(options);
        if (adapts) {
            ComponentProvider::registerComponent<AdaptivityVersionController>(
                std::make_shared<AdaptivityVersionController>());
            UserProfileKarmaController::forcedKarma = 10;
        }
        DebugModel::disableHints = true;
        // Must be added before the load, as the level number has to be set when the scene arrives.
        Scenes::loaded.add([&] { Scenes::find<LevelScene>()->levelNumber = level; });
        Scenes::load("Level");
        for (int i = 0; i < 400; ++i) engine.step(1 / 60.0);
        // One worker if it adapts, otherwise none.
        Workers::start(adapts);
        auto& session = *Scenes::find<LevelScene>()->session();
        // May be empty, hence the checks below.
        auto search = session.grid()->node()->get<Adaptivity>();
        for (double& best : frames) {
            playBySwaps(session, hasPairs);
            // Taken after the swap, so the swap's own call isn't counted. It is the time of the
            // main thread, so a search on the worker doesn't count either.
            double begin = mainThreadSeconds();
            engine.step(1 / 60.0);
            best = std::min(best, mainThreadSeconds() - begin);
            // The frames run faster than in a real game. The pause gives the worker about the time
            // it would have there, and comes after the measurement.
            if (search && search->isSearching()) std::this_thread::sleep_for(std::chrono::milliseconds(15));
        }
        moves = session.currentStep();
        if (search) searches = search->searches;
        // This is static and would otherwise stay in force for the next benchmark, which may not
        // adapt.
        UserProfileKarmaController::forcedKarma.reset();
        ComponentProvider::clear();
    }
};

// The slowest frame tells whether it plays smoothly.
void framesOfALevel(benchmark::State& state) {
    TimedGame game{bool(state.range(0)), bool(state.range(1)), int(state.range(2)), bool(state.range(3))};
    // 1200 frames are 20 seconds of play. Each starts at one second, which the first game is
    // expected to beat.
    std::vector<double> frames(1200, 1);
    for (auto _ : state) {
        game.play(frames);
        // The mean of the best times so far. It can only fall from game to game, and the library
        // reports the average over the four games.
        state.SetIterationTime(std::accumulate(frames.begin(), frames.end(), 0.) / double(frames.size()));
    }
    state.counters["slowest_ms"] = std::ranges::max(frames) * 1000;
    state.counters["moves"] = game.moves;
    state.counters["searches"] = game.searches;
}
BENCHMARK(framesOfALevel)
    ->ArgNames({"drawn", "pairs", "level", "adapts"})
    ->Args({0, 0, 30, 0})
    ->Args({1, 0, 30, 0})
    ->Args({1, 1, 30, 0})
    ->Args({0, 0, 63, 0}) // the most obstacles
    ->Args({1, 0, 63, 0})
    ->Args({1, 0, 63, 1})
    ->Args({0, 0, 90, 0}) // the most kinds of them
    ->Args({1, 0, 90, 0})
    ->Iterations(4)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// Puts the common head before the text, so the caller gives only an optional legend and the board.
// With 9999 moves and a goal of 9999 blocks the game doesn't end during a measurement.
std::shared_ptr<LvlModel> readLevel(const std::string& text) {
    std::vector<LevelText::Problem> errors;
    auto level = std::make_shared<LvlModel>(1, "1");
    level->setInGame(LevelText::read(
        "name: Full\nmoves: 9999\ngoals: redBlock 9999\ncolours: red green blue yellow purple\n" + text,
        errors));
    return level;
}

// A board of the largest size, without pictures. `lowest` are its lowest rows.
Ref<FMInGameCycleController> startFullBoard(Engine& engine, const std::string& lowest = "",
                                            const std::string& more = "") {
    std::string row = "  o o o o o o o o o o o o\n", board;
    // Counts the given rows by their line ends and fills up above them, so the board always has
    // maxHeight rows. Three lowest rows mean three plain rows fewer.
    for (auto i = std::ranges::count(lowest, '\n'); i < GridSector::maxHeight; ++i) board += row;
    auto level = readLevel(more + "board:\n" + board + lowest);
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    engine.step(1 / 60.0);
    session->loadBoard(level);
    return session;
}

// A full board of two and three layers in its scene, at rest. The rake is free.
Ref<FMInGameCycleController> openLayeredBoard(Engine& engine) {
    std::string blocks, ground;
    // Even rows hold plain blocks and odd rows chained ones. With ice beneath all of them, that
    // makes two and three layers in turn.
    for (int row = 0; row < GridSector::maxHeight; ++row) {
        blocks += row % 2 ? "  c c c c c c c c c c c c\n" : "  o o o o o o o o o o o o\n";
        ground += "  i i i i i i i i i i i i\n";
    }
    auto level = readLevel("legend: c = bv_chain1 + randomBlock, i = bv_ice3\nboard:\n" + blocks +
                           "ground:\n" + ground);
    DebugModel::disableHints = true;
    Scenes::loaded.add([&] { Scenes::find<LevelScene>()->play(level); });
    Scenes::load("Level");
    for (int i = 0; i < 400; ++i) engine.step(1 / 60.0);
    return Scenes::find<LevelScene>()->session();
}

Options drawn() {
    Options options = withContent();
    options.display = Display::Picture;
    return options;
}

// The rake is pulled over it, to another place in every frame.
void aimAtTheBoard(benchmark::State& state) {
    Engine engine(drawn());
    auto session = openLayeredBoard(engine);
    auto boosts = session->node()->allInChildren<BoostSwitcher>().at(0);
    // Taken in hand once, before the loop. The finger is never let go here, so the rake isn't used
    // and the board stays as it is.
    boosts->tryActivateBoost(boosts->boostFor("boostCross"));
    auto& places = session->grid()->currentSector().allCellPositionList();
    double slowest = 0;
    size_t next = 0;
    for (auto _ : state) {
        auto begin = std::clock();
        places[next++ % places.size()]->onTouchEnter();
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    ComponentProvider::clear();
}
BENCHMARK(aimAtTheBoard)->Iterations(600)->Unit(benchmark::kMillisecond);

// It is taken in hand and used, again and again, with all that falls and bursts after it.
void rakeTheBoard(benchmark::State& state) {
    Engine engine(drawn());
    auto session = openLayeredBoard(engine);
    auto boosts = session->node()->allInChildren<BoostSwitcher>().at(0);
    auto rake = boosts->boostFor("boostCross").as<LocalBoost>();
    auto& places = session->grid()->currentSector().allCellPositionList();
    double slowest = 0;
    // Steps of 17 spread the strikes over the board: places 67, 84, 101 and so on, starting over
    // at the end. Each place gets its turn unless their number is a multiple of 17.
    size_t next = 50;
    int uses = 0;
    // Shows in the results that the rake really struck; otherwise the figures would be those of an
    // idle board.
    rake->usedOn.add({rake, [&](const CellPositions&) { ++uses; }});
    for (auto _ : state) {
        auto begin = std::clock();
        // An active rake is let go over the cell it last touched. Otherwise it is taken up and put
        // on the next place, and where activateBoost refuses, the frame simply runs on.
        if (rake->isActive())
            session->gridInputController()->pointerReleased.raise(rake->lastCellPos());
        else if (boosts->activateBoost(rake))
            places[(next += 17) % places.size()]->onTouchEnter();
        engine.step(1 / 60.0);
        slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
    state.counters["uses"] = uses;
    ComponentProvider::clear();
}
BENCHMARK(rakeTheBoard)->Iterations(1000)->Unit(benchmark::kMillisecond);

// Only asks which cells would be hit. Nothing is struck, so all iterations see the same board.
void whatTheRakeHits(benchmark::State& state) {
    Engine engine(withContent());
    auto session = openLayeredBoard(engine);
    auto rake =
        session->node()->allInChildren<BoostSwitcher>().at(0)->boostFor("boostCross").as<LocalBoost>();
    auto& places = session->grid()->currentSector().allCellPositionList();
    size_t next = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(rake->getTargetCellPositions(*places[next++ % places.size()]));
    ComponentProvider::clear();
}
BENCHMARK(whatTheRakeHits)->Unit(benchmark::kMicrosecond);

// Ink, vines and ice spread after each move. The slowest frame tells how long the slowest of them takes, with all that a
// board at rest does besides.
void growthAfterAMove(benchmark::State& state) {
    Engine engine(withContent());
    // The lowest three rows hold four plagued blocks on the left, four with ivy on the right and
    // one ice generator of two by two cells between them. The legend names the generator's four
    // corners a to d.
    auto session =
        startFullBoard(engine,
                       "  i i o o o o o o v v o o\n  i i o o a b o o v v o o\n"
                       "  o o o o c d o o o o o o\n",
                       "legend: i = bv_plague + randomBlock, v = ivyBlockView + randomBlock, "
                       "a = iceGeneratorTopLeft + iceGeneratorBlockView, b = iceGeneratorTopRight, "
                       "c = iceGeneratorBottomLeft, d = iceGeneratorBottomRight\n");
    session->startGame();
    session->resume();
    for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    bool isMixed = false; // that isn't growth
    session->gridShuffled.add({session, [&] { isMixed = true; }});
    double slowest = 0;
    for (auto _ : state) {
        // Ends the move without a swap, so the obstacles grow as soon as the board is at rest and
        // no match disturbs them first.
        if (session->isUserInterventionAwaiting() && !session->isSomethingHappening())
            session->finishStep(UserIntervention::gridModification);
        auto begin = std::clock();
        engine.step(1 / 60.0);
        // A frame in which the grid was shuffled is left out of the slowest time, though not out
        // of the mean. The exchange clears the mark for the next frame.
        if (!std::exchange(isMixed, false))
            slowest = std::max(slowest, double(std::clock() - begin) / CLOCKS_PER_SEC);
    }
    state.counters["slowest_ms"] = slowest * 1000;
}
BENCHMARK(growthAfterAMove)->Iterations(2000)->Unit(benchmark::kMicrosecond);

void allSwaps(benchmark::State& state) {
    Engine engine(withContent());
    auto session = startFullBoard(engine);
    // Built once, as only the search is to be timed; a new SwapSearch is made in each iteration.
    BlockChainDamager matches(session->grid(), FMInGameCycleController::figureModels());
    for (auto _ : state) {
        InGameGrid::notifyGridOfChange(); // what an earlier search knew doesn't help
        benchmark::DoNotOptimize(SwapSearch(matches, session->grid()->currentSector()).all());
    }
}
BENCHMARK(allSwaps)->Unit(benchmark::kMicrosecond);

}

}
