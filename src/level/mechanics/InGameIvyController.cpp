/*
 * Grows vines in two stages: coverGround() lays a vine cell, and a later act() may wrap the block
 * there with coverBlock(). act() first gathers the places that can take their next stage, then
 * picks from that list. Torn vines call spare() in two ways: as blocks through vines_, and as
 * cells through a handler on each, which build() sets for those present and those created later.
 */
#include "level/mechanics/InGameIvyController.h"

#include "level/board/CellFactoryController.h"
#include "level/board/GridOperationsHelper.h"
#include "level/board/Pick.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(InGameIvyController) { d.base<GridBuilderExtension>().tag("place", "9"); }

namespace {

bool isIvy(const Cell& cell) { return dynamic_cast<const IvyCellModel*>(cell.cellModel.get()); }

bool hasGround(const CellPosition& position) {
    return std::ranges::any_of(position.cells(), [](auto& cell) { return isIvy(*cell); });
}

bool hasBlock(const CellPosition& position) {
    return std::ranges::any_of(position.blockStack(),
                               [](auto& block) { return bool(block.template as<IvyBlock>()); });
}

// A place without a block isn't open, so bare ground isn't overgrown.
bool isOpenToVine(const CellPosition& position) {
    return position.block() && std::ranges::none_of(position.blockStack(), [](auto& block) {
               return block->blockModel->isClosedTo(Spread::vine);
           });
}

}

void InGameIvyController::build(const InGameModel& level) {
    RestRule::build(level);
    vines_.follow(this);
    vines_.hurt.add({this, [this] { spare(); }});
    auto watch = [this](const Ref<Cell>& cell) {
        if (isIvy(*cell)) cell->destroyEventHandler.add({this, [this] { spare(); }});
    };
    for (auto& position : grid()->globalCellPositionList()) // the ground is there already
        for (auto& cell : position->cells()) watch(cell);
    // This also catches the cells that coverGround() creates, so they count when torn.
    S::di<CellFactoryController>()->onCellCreateEvent.add({this, watch});
}

bool InGameIvyController::isAwake() const {
    return std::ranges::any_of(grid()->currentSector().allCellPositionList(),
                               [](auto& position) { return hasGround(*position) || hasBlock(*position); });
}

double InGameIvyController::act() {
    auto& sector = grid()->currentSector();
    CellPositions places;
    for (auto& position : sector.unlockedCellPositionList()) {
        if (hasBlock(*position)) continue;
        bool isNear =
            std::ranges::any_of(sector.getOrthogonalNeighbourCellPositions(*position), [&](auto& near) {
                return (hasGround(*near) || hasBlock(*near)) && !position->blockedByWall(*near);
            });
        // On vine ground a block is enough; elsewhere it takes a vine beside it, with no wall
        // between, and a stack that lets vines in.
        if (hasGround(*position) ? bool(position->block()) : isNear && isOpenToVine(*position))
            places.push_back(position);
    }
    // Noted before the loop, which may empty the list: with one place it grows once, and 0.35 is
    // still returned.
    bool grows = !places.empty();
    for (int i = 0; i < actionsPerMove && !places.empty(); ++i) {
        auto place = pick(places);
        // Taken out, so that the second growth goes elsewhere. The list isn't gathered anew, so
        // places reached only through the first have to wait.
        std::erase(places, place);
        hasGround(*place) ? coverBlock(*place) : coverGround(*place);
    }
    return grows ? 0.35 : 0;
}

void InGameIvyController::coverGround(CellPosition& place) {
    auto model = grid()->cellBank().getModelByPredicate(
        [](const CellModel& one) { return dynamic_cast<const IvyCellModel*>(&one); });
    place.addCell(S::di<CellFactoryController>()->createCell(model, place), 1); // below what lies on top
}

void InGameIvyController::coverBlock(CellPosition& place) {
    auto model = grid()->blockBank().getModelByPredicate(
        [](const BlockModel& one) { return dynamic_cast<const IvyBlockModel*>(&one); });
    auto vine = S::di<BlockFactoryController>()->createBlock(model);
    GridOperationsHelper::insertBlock(place, vine);
    vine->onGenerated();
}

}
