#include "tools/runs/SimulatedRun.h"

#include "engine/base/Log.h"
#include "level/adaptive/search/GameStateFactory.h"
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"
#include "level/bots/AutoGameRunner.h"
#include "tools/runs/Processes.h"

namespace game {

bool SimulatedRun::play() {
    Log::setFilter(Log::Level::Warning);
    bool isGood = true;
    for (int level = arguments_.levels.first; level <= arguments_.levels.last; ++level) {
        auto run = collect(Processes::run<Pass>(std::max(1, arguments_.bot.games),
                                                [&](int i) { return playOne(level, i); }));
        std::printf("level %d: %d of %d games won, in %g moves, %d broke off\n", level, run.winPasses(),
                    run.totalPasses, run.averageMovesOnWinPasses(), run.errorPasses());
        for (int i = 0; i < int(run.winConditionTargets.size()); ++i)
            std::printf("    %s: those that were lost got %g of %d\n", run.getWinConditionName(i).c_str(),
                        run.getAverageWinConditionProgressOnLosePasses(i),
                        run.winConditionDenominators[size_t(i)]);
        isGood &= run.errorPasses() == 0;
    }
    return isGood;
}

SimulatedRun::Pass SimulatedRun::playOne(int level, int number) const {
    BotGame game{.level = level,
                 .seed = std::max<uint64_t>(1, arguments_.seed) + uint64_t(number),
                 .pack = arguments_.levels.pack};
    BotStage stage(game.seed);
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    stage.engine.step(1 / 60.0);
    game.load(session);
    GameStateFactory factory(session);
    auto start = factory.createGameState();
    auto* moves = InGameResource::movesOf(session->currentInGameResources());
    if (!start || !moves) throw Error("there is no simulated board of level " + std::to_string(level));

    bool isAdaptive = !arguments_.levels.karma.empty() || arguments_.levels.adaptivity;
    AdaptivityVersionModel version(arguments_.levels.adaptivity ? arguments_.levels.adaptivity
                                                                : AdaptivityVersionModel::penaltyOnKarmaOn);
    AutoGameRunner runner(SimpleGeneratorMapFactory(*session).createSimpleGeneratorMap(),
                          factory.getTargetWinConditionProgresses(), *start, moves->amount(), game.seed);
    auto run = runner.runPasses(1, arguments_.bot.chooser == "chance", isAdaptive, version);
    for (auto& error : run.errors()) std::printf("level %d: %s\n", level, error.c_str());
    auto& pass = run.passStatistics[0];
    Pass plain{pass.isWin, pass.isError, pass.score, pass.moves, int(run.winConditionTargets.size())};
    std::ranges::copy(pass.winConditionProgresses, plain.progress.begin());
    std::ranges::copy(run.winConditionTargets, plain.codes.begin());
    std::ranges::copy(run.winConditionDenominators, plain.wanted.begin());
    return plain;
}

RunStatistics SimulatedRun::collect(const std::vector<std::optional<Pass>>& passes) {
    RunStatistics run;
    for (auto& one : passes) {
        Pass pass = one.value_or(Pass{.isError = true});
        if (run.winConditionTargets.empty()) {
            run.winConditionTargets.assign(pass.codes.begin(), pass.codes.begin() + pass.goals);
            run.winConditionDenominators.assign(pass.wanted.begin(), pass.wanted.begin() + pass.goals);
        }
        run.passStatistics.push_back(
            {.isWin = pass.isWin,
             .isError = pass.isError,
             .score = pass.score,
             .moves = pass.moves,
             .winConditionProgresses = {pass.progress.begin(), pass.progress.end()}});
        ++run.totalPasses;
    }
    return run;
}

}
