/*
 * Looks for an arrangement in which no match is ready and at least one swap exists, by random
 * tries up to a fixed limit. The constructor records which blocks may move and where each stood;
 * mix() deals out the blocks of that record anew, while recolour() replaces plain blocks with new
 * ones. Both leave their last try on the board, even when they return false. fly() belongs after
 * mix(), since it leads the nodes from the recorded places to the new ones.
 */
#include "level/matching/GridMixer.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/GridShuffleOperations.h"
#include "level/generation/BlockSetter.h"
#include "level/matching/SwapSearch.h"
#include "level/params/ShuffleAnimationController.h"

namespace game {

namespace {

constexpr int maxTries = 100;

// Obstacles that have a colour keep their places.
bool isMovable(const CellPosition& position) {
    return GridShuffleOperations::validateShuffleCellPosition(position) && position.block()->linkBit() &&
           !position.block()->blockModel->staysInMix;
}

// Searches the whole stack, so a plain block under a cover is found too; the result is empty when
// there is none.
LifeRef<Block> plainBlock(const CellPosition& position) {
    auto stack = position.blockStack();
    auto found = std::ranges::find_if(stack, [](auto& block) { return block->blockModel->isBasicColored(); });
    return found == stack.end() ? LifeRef<Block>() : *found;
}

}

GridMixer::GridMixer(const InGameGrid& grid, BlockChainDamager& matches, CellPositions part)
    : grid_(grid), matches_(matches), part_(std::move(part)) {
    for (auto& position : part_)
        if (isMovable(*position) &&
            !std::ranges::count(grid.level().reshuffleIgnoredPositions, IntVector2(*position))) {
            places_.push_back(position);
            before_.push_back({position->block(), position->node()->position()});
        }
}

bool GridMixer::isPlayable() const {
    return matches_.findBlockChains().empty() && SwapSearch(matches_, grid_.currentSector(), part_).any();
}

bool GridMixer::mix() {
    std::vector<size_t> order(places_.size());
    std::iota(order.begin(), order.end(), 0);
    for (int tries = 0; tries < maxTries; ++tries) {
        // Emptied before any is filled, or a block would stand in two places during the refill.
        for (auto& position : places_) position->setBlock(nullptr);
        // Each goes to the place of the next, so none stays.
        Random::shared().shuffle(order);
        // With the order {2, 0, 1}, block 2 goes to place 0, block 0 to place 1 and block 1 to
        // place 2. The blocks come from before_, so "none stays" refers to the places at
        // construction, not to the previous try.
        for (size_t i = 0; i < order.size(); ++i)
            places_[order[(i + 1) % order.size()]]->setBlock(before_[order[i]].first);
        if (isPlayable()) return true;
    }
    return false;
}

bool GridMixer::recolour() {
    std::vector<std::shared_ptr<BlockModel>> colours;
    for (auto& model : grid_.level().blockBank)
        if (model->isBasicColored()) colours.push_back(grid_.blockBank().getModelById(model->id));
    CellPositions plain;
    for (auto& position : part_)
        if (plainBlock(*position)) plain.push_back(position);
    if (colours.empty() || plain.empty()) return false;
    auto factory = S::di<BlockFactoryController>();
    for (int tries = 0; tries < maxTries; ++tries) {
        for (auto& position : plain) {
            plainBlock(*position)->destroySelf(true);
            auto& colour = colours[size_t(Random::shared().range(0, int(colours.size())))];
            BlockSetter::addBlockUnderBottom({factory->createBlock(colour)}, *position);
        }
        if (isPlayable()) return true;
    }
    return false;
}

double GridMixer::fly() {
    double seconds = 0;
    Vec2 centre;
    for (auto& position : part_) centre += position->node()->position().xy() / float(part_.size());
    for (auto& [block, place] : before_) {
        // The block already belongs to its new position, so its node is put back first and then
        // animated to that position.
        block->node()->setPosition(place);
        seconds = std::max(seconds, ShuffleAnimationController::instance()->applyShuffleRotateAnimation(
                                        block->node(), block->cellPosition->node()->position().xy(), centre));
    }
    return seconds;
}

}
