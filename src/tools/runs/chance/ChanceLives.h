// Short lives of a phone that a child gets hold of, many at a time. Each begins with another player, date and event, and has one to
// three starts of the game. What is found is told with the life's seed, and with all that it takes to see it.
#pragma once

#include "tools/runs/chance/ChanceVisit.h"

#include <filesystem>

namespace game {

class ChanceLives {
public:
    ChanceLives(const RunArguments& arguments, int count);

    bool live(); // false when something is wrong with the game

private:
    bool live(uint64_t seed) const;

    const RunArguments& arguments_;
    const int count_;
    const uint64_t seed_;
    const std::filesystem::path folder_;
};

}
