/*
 * Picks one place per act() and puts a new ice block there. Candidates come from ring(), the
 * places beside the machines' parts; only when none of these can freeze does placesBeyond() follow
 * the ice outwards. A hurt block that isIce() accepts calls spare(), while hasRested_ carries the
 * pause from one act() to the next.
 */
#include "level/mechanics/InGameIceBlockGeneratorController.h"

#include "level/board/GridOperationsHelper.h"
#include "level/board/Pick.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(InGameIceBlockGeneratorController) { d.base<GridBuilderExtension>().tag("place", "10"); }

namespace {

bool isIce(const Block& block) { return block.blockModel->view.starts_with("iceBlock"); }

bool isFrozen(const CellPosition& position) { return position.block() && isIce(*position.block()); }

// Plain blocks and bonuses, whatever a rocket box holds, but not what vines have reached.
bool canFreeze(const CellPosition& position) {
    bool isGreen = std::ranges::any_of(position.cells(), [](auto& cell) {
        return dynamic_cast<const IvyCellModel*>(cell->cellModel.get());
    });
    if (!position.block() || isGreen) return false;
    // The first block that decides ends the search: a box accepts the whole stack, even if
    // something unsuitable comes after it.
    for (auto& block : position.blockStack()) {
        if (dynamic_cast<const FireworksBoxBlockModel*>(block->blockModel.get())) return true;
        if (!block->blockModel->isBasicColored() && !block->blockModel->isSecondLevelItem()) return false;
    }
    return true;
}

void addOnce(CellPositions& list, const Ref<CellPosition>& position) {
    if (!std::ranges::count(list, position)) list.push_back(position);
}

}

void InGameIceBlockGeneratorController::build(const InGameModel& level) {
    RestRule::build(level);
    machines_.follow(this);
    ice_.follow(this, isIce);
    ice_.hurt.add({this, [this] { spare(); }});
}

double InGameIceBlockGeneratorController::act() {
    // hasRested_ is set only when no ice is left: the first such call sets it and stops, the next
    // finds it set and goes on. It falls back to false once new ice stands, not when a check below
    // gives up.
    if (ice_.here().empty() && !std::exchange(hasRested_, true)) return 0;
    auto free = grid()->currentSector().unlockedCellPositionList();
    // With five such places left one more is frozen, with four none.
    if (std::ranges::count_if(free, [](auto& one) { return canFreeze(*one); }) < amountFreeCells) return 0;
    // The ring is kept whole, since placesBeyond() starts from its frozen places.
    auto around = ring(), places = around;
    std::erase_if(places, [](auto& place) { return !canFreeze(*place); });
    if (places.empty()) places = placesBeyond(around);
    auto model = grid()->blockBank().getModelByPredicate(
        [](const BlockModel& one) { return one.view == "iceBlock1" && one.lifeCount == 1; });
    if (places.empty() || !model) return 0;
    auto ice = S::di<BlockFactoryController>()->createBlock(model);
    GridOperationsHelper::insertBlock(*pick(places), ice);
    ice->onGenerated();
    hasRested_ = false;
    for (auto& machine : machines_.here()) machine->freezes.raise();
    return 0.35;
}

CellPositions InGameIceBlockGeneratorController::ring() const {
    CellPositions around;
    for (auto& machine : machines_.here())
        for (auto& part : machine->compositionBlocks())
            for (auto& near :
                 grid()->currentSector().getOrthogonalNeighbourCellPositions(*part.block->cellPosition))
                addOnce(around, near);
    return around;
}

// Beside the ice that is joined to the ring.
CellPositions InGameIceBlockGeneratorController::placesBeyond(const CellPositions& ring) const {
    CellPositions heap = ring, places;
    std::erase_if(heap, [](auto& position) { return !isFrozen(*position); });
    // The heap grows while it is walked, hence the index. addOnce() lets it end: two frozen
    // neighbours would otherwise add each other for ever.
    for (size_t i = 0; i < heap.size(); ++i)
        for (auto& near : grid()->currentSector().getOrthogonalNeighbourCellPositions(*heap[i]))
            if (!heap[i]->blockedByWall(*near)) {
                if (isFrozen(*near)) addOnce(heap, near);
                if (canFreeze(*near)) places.push_back(near);
            }
    return places;
}

}
