/*
 * Averages the chances of the generators once, then compares them with the shares of the counted
 * blocks on a board and returns a squared distance.
 */
#include "level/adaptive/search/DistributionPenalty.h"

namespace game::simulation {

int DistributionPenalty::slotOf(int code) {
    return isColor(code) ? code - coloredMin : code == bomb1Block ? 7 : code == pearl ? 8 : -1;
}

DistributionPenalty::DistributionPenalty(const GeneratorMap& generators, bool isFixed) : isFixed_(isFixed) {
    int count = 0;
    for (auto& generator : generators.cells) {
        if (!generator) continue;
        ++count;
        auto& blocks = generator->possibleBlocks();
        for (size_t i = 0; i < blocks.size(); ++i)
            if (int slot = slotOf(blocks[i].code); slot >= 0)
                chances_[size_t(slot)] += generator->blockTypeProbability(isFixed ? blocks[i].code : int(i));
    }
    // An average over the generators; max keeps a level without any from dividing by zero.
    for (float& chance : chances_) chance /= float(std::max(1, count));
}

DistributionPenalty::Shares DistributionPenalty::sharesOn(const GameState& board) const {
    Shares shares{};
    int count = 0;
    for (int code : board.blockType.cells) {
        int slot = slotOf(code);
        // The fixed formula leaves out blocks that no generator drops, so they don't thin the
        // shares of the others.
        if (slot < 0 || (isFixed_ && chances_[size_t(slot)] <= 0)) continue;
        ++shares[size_t(slot)];
        ++count;
    }
    if (!count) return chances_; // nothing strays
    for (float& share : shares) share /= float(count);
    return shares;
}

float DistributionPenalty::computeV1(const GameState& board) const {
    float farthest = 0;
    Shares shares = sharesOn(board);
    for (size_t i = 0; i < shares.size(); ++i)
        farthest = std::max(farthest, std::abs(shares[i] - chances_[i]));
    // A farthest colour with a share of 0.5 and a chance of 0.2 gives 0.1 * 0.09 = 0.009.
    return 0.1f * farthest * farthest;
}

float DistributionPenalty::computeV2(const GameState& board) const {
    float sum = 0;
    Shares shares = sharesOn(board);
    // Two colours with chances of 0.5 and shares of 0.7 and 0.3 give 0.04 + 0.04 = 0.08.
    for (size_t i = 0; i < shares.size(); ++i)
        if (chances_[i] > 0) sum += (shares[i] - chances_[i]) * (shares[i] - chances_[i]);
    return sum;
}

}
