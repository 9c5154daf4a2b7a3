/*
 * A piece that covers a rectangle of the board and leaves once the cells with lives under it are
 * gone. It waits for buildComplete, lists those cells and strikes each off as it is destroyed.
 * When the list is empty it takes itself out of the grid and damages what it covered. Its
 * cellModel must be a BearCellModel, since width() and height() cast without a check.
 */
#include "level/cells/BearCell.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/DamagingManager.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(BearCell) { d.base<Cell>().tag(elementType, "bear cell"); }

int BearCell::width() const {
    return std::min(static_cast<const BearCellModel&>(*cellModel).width, InGameModel::gridWidthMax);
}
int BearCell::height() const {
    return std::min(static_cast<const BearCellModel&>(*cellModel).height, InGameModel::gridHeightMax);
}

void BearCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    observingCells_.clear();
    InGameGrid::live()->buildComplete.add({this, &BearCell::startWatching});
}

bool BearCell::coverCellPos(const CellPosition& position) const {
    IntVector2 way = IntVector2(position) - IntVector2(*cellPosition);
    // cellPosition is the top left corner: from column 4, row 6, a width of 2 and a height of 3
    // cover columns 4 and 5, rows 6 down to 4.
    return way.x >= 0 && way.x < width() && way.y <= 0 && way.y > -height();
}

CellPositions BearCell::coveredCellPositions() const {
    CellPositions covered;
    for (int row = 0; row < height(); ++row)
        for (int column = 0; column < width(); ++column)
            if (auto position = InGameGrid::live()->globalGetCellPositionForced(
                    cellPosition->globalCol + column, cellPosition->globalRow - row))
                covered.push_back(position);
    return covered;
}

CellPositions BearCell::observingCellPositions() const {
    CellPositions positions;
    for (auto& cell : observingCells_)
        if (cell && !std::ranges::count(positions, cell->cellPosition))
            positions.push_back(cell->cellPosition);
    return positions;
}

void BearCell::startWatching() {
    for (auto& position : coveredCellPositions())
        for (auto& cell : position->cells()) {
            if (cell->lifeCount <= 0) continue;
            observingCells_.push_back(cell);
            cell->destroyEventHandler.add({this, [this](const Ref<Cell>& gone) {
                                               std::erase(observingCells_, LifeRef<Cell>(gone));
                                               leaveIfFree();
                                           }});
        }
    // With nothing to watch the piece leaves right away, as no destroy event would come to trigger
    // it.
    leaveIfFree();
}

void BearCell::leaveIfFree() {
    if (!observingCells_.empty()) return;
    destroySelf();
    if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(1.8);
}

void BearCell::destroySelf() {
    destroyEventHandler.raise(this);
    auto covered = coveredCellPositions();
    std::erase(InGameGrid::live()->nonGridCells, Ref<NonGridCell>(this));
    constexpr int most = 100; // some blocks have more lives than a level lasts, or lose none
    for (auto& position : covered) {
        // Brings the block down to its last life, which is left to damageCellPositions() below. If
        // each hit takes one life, a block with 3 gets two hits here.
        auto block = position->block();
        for (int hits = 0; block && block->lifeCount > 1 && hits < most; ++hits)
            block->damage(DamageType::Boost);
    }
    S::di<DamagingManager>()->damageCellPositions(covered, DamageType::Elements, {.makeCarpet = false});
    onReadyToRelease();
}

}
