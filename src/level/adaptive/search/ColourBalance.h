// Keeps each colour near its chance over a whole level, so that nobody sees the search at work.
#pragma once

#include "level/adaptive/search/SimpleGenerator.h"

namespace game::simulation {

class ColourBalance {
public:
    using Colours = std::array<float, coloredMax + 1>; // blocks of each

    float most = 0.025f; // of all blocks that have come
    float slack = 1.5f;  // blocks: at the start a single one is a large share

    // A block that has entered.
    void count(int code, const SimpleGenerator& generator);
    // How many blocks too far these would take a colour from its chance, if it is farther than now. `expected`: by chance
    // alone.
    float excess(const Colours& blocks, const Colours& expected) const;

private:
    Colours surplus_{};
    float total_ = 0;
};

}
