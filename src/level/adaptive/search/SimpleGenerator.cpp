/*
 * Draws the block that a generator drops, and perhaps a decorator for it, by chance and by what
 * the board already holds. The constructor scales the chances to a sum of 1, which `draw` relies
 * on. `generateBlock` calls `draw` again while the forbidden code comes, up to its limit of
 * attempts, and then adds the first decorator whose chance hits.
 */
#include "level/adaptive/search/SimpleGenerator.h"

namespace game::simulation {

SimpleGenerator::SimpleGenerator(std::vector<Block> blocks, std::vector<Decorator> decorators)
    : blocks_(std::move(blocks)), decorators_(std::move(decorators)) {
    // Written as a negation so that a chance that is NaN goes too; it would spoil the sum.
    std::erase_if(blocks_, [](auto& block) { return !(block.probability > 0); });
    float sum = 0;
    for (auto& block : blocks_) sum += block.probability;
    for (auto& block : blocks_) block.probability /= sum;
}

float SimpleGenerator::blockTypeProbability(int code) const {
    float sum = 0;
    for (auto& block : blocks_) sum += block.code == code ? block.probability : 0;
    return sum;
}

int SimpleGenerator::getMaxOfType(int code) const {
    auto block = std::ranges::find(blocks_, code, &Block::code);
    return block == blocks_.end() ? noLimit : block->maxOnGrid;
}

// Among those that haven't reached their limit; when all have, the first one comes nevertheless.
const SimpleGenerator::Block* SimpleGenerator::draw(const CellTable<uint8_t>& board,
                                                    engine::Random& random) const {
    auto isOver = [&](const Block& block) {
        return block.maxOnGrid != noLimit && std::ranges::count(board.cells, block.code) >= block.maxOnGrid;
    };
    float sum = 1;
    uint64_t over = 0; // by place in the list
    for (;;) {
        // With chances 0.5, 0.3 and 0.2, a pick of 0.6 falls to the second block. If that one is
        // at its limit, it is left out and the next pick is made from 0.7.
        float pick = random.value() * sum;
        const Block* last = nullptr;
        for (size_t i = 0; i < blocks_.size(); ++i) {
            if (over >> i & 1) continue;
            // Kept for the case that rounding leaves the pick at 0 or above after the final block.
            last = &blocks_[i];
            if ((pick -= last->probability) < 0) break;
        }
        if (!last) return nullptr;
        if (!isOver(*last)) return last;
        over |= uint64_t(1) << (last - blocks_.data());
        sum -= last->probability;
    }
}

SimpleGenerator::Drop SimpleGenerator::generateBlock(const CellTable<uint8_t>& board, engine::Random& random,
                                                     uint8_t forbidden) const {
    if (blocks_.empty()) return {};
    const Block* block = draw(board, random);
    for (int attempts = 0; block && block->code == forbidden && attempts < maxAttempts; ++attempts)
        block = draw(board, random);
    bool isPlain = !block;
    if (isPlain) block = &blocks_.front();
    Drop drop{block->code, block->covers, block->modelId};
    // With chances 0.1 and 0.2, the second decorator comes on 0.9 * 0.2 = 0.18 of the drops.
    for (auto& decorator : decorators_) {
        if (isPlain || random.value() >= decorator.probability) continue;
        drop.covers |= decorator.covers;
        drop.decorator = decorator.modelId;
        break;
    }
    return drop;
}

}
