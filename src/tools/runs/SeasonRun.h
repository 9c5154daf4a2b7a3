// Lets players go through the levels in their order, each level until it is won, with karma and without, and prints how
// often they got stuck. With a folder, a run that breaks off goes on.
#pragma once

#include "tools/runs/BotGame.h"
#include "tools/runs/RunArguments.h"

namespace game {

class SeasonRun {
public:
    SeasonRun(const RunArguments& arguments, int players) : arguments_(arguments), players_(players) {}

    bool play(); // false when a game was faulty

private:
    static constexpr int maxLevels = 500;

    struct Kind { // of players
        const char* name;
        float randomChance;
        bool hasKarma;
    };
    // Plain data, so that it can come from another process.
    struct Season {
        std::array<int, maxLevels> tries{}; // at each level
        // In how many rows of so many results karma was where it should be.
        int losses = 0, helped = 0, wins = 0, resisted = 0;
        bool isFaulty = false;
    };
    Season playSeason(const Kind& kind, int player) const;
    void print(const Kind& kind, const std::vector<Season>& seasons) const;

    const RunArguments& arguments_;
    int players_;
};

}
