/*
 * Sums, for each colour, the blocks that came minus the chances they had, and measures a planned
 * refill against that sum.
 */
#include "level/adaptive/search/ColourBalance.h"

namespace game::simulation {

void ColourBalance::count(int code, const SimpleGenerator& generator) {
    ++total_;
    if (isColor(code)) ++surplus_[size_t(code)];
    for (auto& block : generator.possibleBlocks())
        if (isColor(block.code)) surplus_[block.code] -= block.probability;
}

float ColourBalance::excess(const Colours& blocks, const Colours& expected) const {
    // With 100 blocks counted and 20 coloured ones planned the limit is 1.5 + 0.025 * 120 = 4.5
    // blocks.
    float limit = slack + most * (total_ + std::accumulate(blocks.begin(), blocks.end(), 0.f)), worst = 0;
    for (size_t colour = coloredMin; colour <= coloredMax; ++colour) {
        float after = std::abs(surplus_[colour] + blocks[colour] - expected[colour]);
        if (after > std::abs(surplus_[colour])) worst = std::max(worst, after - limit);
    }
    return worst;
}

}
