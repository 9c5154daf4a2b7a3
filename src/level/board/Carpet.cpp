// Where carpets spread: the part of CellPosition about them.

#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

namespace {

bool hasCarpet(const CellPosition& position) {
    return std::ranges::any_of(
        position.cells(), [](auto& cell) { return cell->cellModel->type == CarpetCellModel::carpetType; });
}

}

// One block with 2 lives left is enough to stop carpets, whatever else the stack holds. Of the two
// kinds named last, neither does so alone, only both together.
bool CellPosition::isCarpetBlocked() const {
    for (auto& block : blockStack())
        if (block->lifeCount > 1 || block->blockModel->stopsCarpets) return true;
    return containsBlock("iceBlock1") && containsBlock("bv_chain1");
}

// A source needs carpet and a target must have none, so a position is never both at once.
bool CellPosition::canUseCarpetFrom() const { return hasCarpet(*this) && !isCarpetBlocked(); }

bool CellPosition::canGenerateCarpetInto() const {
    return hasCell() && !hasCarpet(*this) && !isCarpetBlocked();
}

// True means that carpet was laid by this call; a position that has it already gives false.
bool CellPosition::tryGenerateCarpet(int direction) {
    if (!canGenerateCarpetInto()) return false;
    auto model = InGameGrid::live()->cellBank().getModelByPredicate(
        [](auto& cell) { return cell.type == CarpetCellModel::carpetType; });
    auto cell = model ? S::di<CellFactoryController>()->createCell(model, *this) : nullptr;
    // Covers both a bank without a carpet model and a cell that couldn't be made; the position is
    // still unchanged then.
    if (!cell) return false;
    addCell(cell, 1);
    // Told after the cell has joined the position; the direction matters to the view alone.
    if (cell->view) cell->view->onCarpetCreated(direction);
    return true;
}

}
