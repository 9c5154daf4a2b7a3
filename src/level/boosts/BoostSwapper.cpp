/*
 * Lets the player choose two neighbours and exchanges their blocks. Touches lead to select(),
 * which either remembers a first place or, given a fitting neighbour of it, starts the swap.
 * exchange() then holds both places locked, reports the use and slides the blocks.
 */
#include "level/boosts/BoostSwapper.h"

#include "level/board/GridShuffleOperations.h"

namespace game {

DESCRIBE(BoostSwapper) {
    d.base<LocalBoost>();
    d.field("grip", &BoostSwapper::grip);
    d.field("animDuration", &BoostSwapper::animDuration);
}

CellPositions BoostSwapper::getTargetCellPositions(CellPosition& from) const {
    CellPositions targets = InGameGrid::live()->currentSector().getOrthogonalNeighbourCellPositions(from);
    std::erase_if(targets, [&](auto& one) { return !GridShuffleOperations::isShuffleAvailable(from, *one); });
    // The place itself is added only if it has a partner, so an empty list means that it can't be
    // chosen; select() relies on this.
    if (!targets.empty()) targets.insert(targets.begin(), &from);
    return targets;
}

CellPositions BoostSwapper::helpTargets() const {
    return selected_ ? getTargetCellPositions(*selected_) : LocalBoost::helpTargets();
}

void BoostSwapper::onDeactivate() {
    selected_ = nullptr;
    LocalBoost::onDeactivate();
}

void BoostSwapper::onTouchEnter(CellPosition& position) {
    // While the glove is being pulled, the places it passes are not chosen; onTouchUp() chooses
    // the one where it is dropped.
    if (!isPulled) select(position);
}

void BoostSwapper::onTouchUp(CellPosition& position) {
    if (std::exchange(isPulled, false)) select(position);
    // Dropped where nothing can be swapped, the glove is put away. After a swap it is inactive
    // already, and this does nothing.
    if (!selected_) deactivate();
}

void BoostSwapper::select(CellPosition& position) {
    // A place without a partner leaves the earlier choice as it is.
    if (selected_ == &position || getTargetCellPositions(position).empty()) return;
    if (selected_ && selected_->isOrthogonalNeighbourOf(position) &&
        GridShuffleOperations::isShuffleAvailable(*selected_, position))
        return swapWith(position);
    // Too far from the first place, or not to be swapped with it: it becomes the new first place.
    selected_ = &position;
    helpChanged.raise();
}

void BoostSwapper::swapWith(CellPosition& second) {
    // A copy, because selected_ is cleared as soon as the use is reported and the boost
    // deactivated.
    auto first = selected_;
    usedOn.raise({first, &second});
    swapStarted.raise(first, &second);
    startSteplet(exchange(first, &second));
}

// It counts as used once it holds both.
Steplet BoostSwapper::exchange(Ref<CellPosition> first, Ref<CellPosition> second) {
    std::vector<Lock> locks = lockAll({first, second});
    LifeRef<Block> blocks[] = {first->block(), second->block()};
    for (auto& block : blocks) block->onShuffleStarted();
    onUsing();
    co_yield Seconds{grip};
    session()->grid()->shuffleBlocks(*first, *second, animDuration);
    // With the grip before, this makes 0.12 + 0.25 + 0.12 = 0.49 seconds, the same as
    // boostUsingDuration().
    co_yield Seconds{animDuration + grip};
    // A block may have gone during the slide.
    for (auto& block : blocks)
        if (block) block->onShuffleEnded();
    locks.clear();
    onActionComplete();
}

}
