// Plays a level on its simulated board alone, some hundred games in seconds, and prints how they went.
#pragma once

#include "level/bots/RunStatistics.h"
#include "tools/runs/BotGame.h"
#include "tools/runs/RunArguments.h"

namespace game {

class SimulatedRun {
public:
    explicit SimulatedRun(const RunArguments& arguments) : arguments_(arguments) {}

    bool play(); // false when a game broke off

private:
    // Plain data, so that it can come from another process.
    struct Pass {
        bool isWin = false, isError = false;
        int score = 0, moves = 0, goals = 0;
        std::array<float, BoardWatch::maxGoals> progress{};
        std::array<int, BoardWatch::maxGoals> codes{}, wanted{};
    };
    Pass playOne(int level, int number) const;
    static RunStatistics collect(const std::vector<std::optional<Pass>>& passes);

    const RunArguments& arguments_;
};

}
