// Plays a level many times on its simulated board alone. What comes out is rough, but it comes soon.
#pragma once

#include "level/adaptive/search/IGameStateFactory.h"
#include "level/adaptive/search/NextStateChooser.h"
#include "level/bots/RunStatistics.h"

namespace game {

class AutoGameRunner {
public:
    static constexpr int maxAdaptiveCollapses = 3, maxCollapses = 20; // refills after one move

    // The ends of a band, by the share of the moves that have been made.
    using Band = std::pair<std::function<float(float)>, std::function<float(float)>>;

    // Without bands any progress of the goals is right.
    AutoGameRunner(simulation::GeneratorMap generators, std::vector<Band> progresses, Snapshot start,
                   int numMoves, uint64_t seed = 1);

    // `stupidChance`: of a swap by chance. A game that can't be played counts as an error, and the others go on.
    RunStatistics runPasses(int totalPasses, float stupidChance, bool enableAdaptivity,
                            const AdaptivityVersionModel& version);
    // Gives the moves that were made, and the last board.
    int runPass(float stupidChance, bool enableAdaptivity, const AdaptivityVersionModel& version,
                simulation::GameState& lastState);

private:
    struct Pass;

    void setBands(simulation::GameState& board, float share) const;

    const simulation::GeneratorMap generatorCells_;
    const std::vector<Band> winConditionTargetProgresses_;
    const Snapshot start_;
    const int numMoves_;
    Random random_;
};

}
