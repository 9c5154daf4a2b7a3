// Where carpets spread: the part of CellPosition about them.

#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellFactoryController.h"
#include "level/board/InGameGrid.h"

namespace game {

namespace {

// Blocks under which no carpet comes or goes.
const std::set<std::string_view> blockingBlockViews{"bv_box1",
                                                    "bv_box2",
                                                    "bv_box3",
                                                    "bv_box4",
                                                    "bv_box5",
                                                    "bv_plague",
                                                    "jellyBlockView",
                                                    "pearl",
                                                    "pearl2",
                                                    "rockBlockView1",
                                                    "rockBlockView2",
                                                    "rockBlockView3",
                                                    "basketBottomLeft",
                                                    "basketBottomRight",
                                                    "basketTopRight",
                                                    "basketTopLeft",
                                                    "statueBlockView1",
                                                    "statueBlockView2",
                                                    "statueBlockView3",
                                                    "surpriseBlockView",
                                                    "bigFireworkTopLeft",
                                                    "bigFireworkTopRight",
                                                    "bigFireworkBottomLeft",
                                                    "bigFireworkBottomRight",
                                                    "orange_box_1",
                                                    "orange_box_2",
                                                    "orange_box_3",
                                                    "purple_box_1",
                                                    "purple_box_2",
                                                    "purple_box_3",
                                                    "yellow_box_1",
                                                    "yellow_box_2",
                                                    "yellow_box_3",
                                                    "green_box_1",
                                                    "green_box_2",
                                                    "green_box_3",
                                                    "red_box_1",
                                                    "red_box_2",
                                                    "red_box_3",
                                                    "blue_box_1",
                                                    "blue_box_2",
                                                    "blue_box_3",
                                                    "appleBasketView",
                                                    "fireflyJar",
                                                    "earthBlockView"};

bool hasCarpet(const CellPosition& position) {
    return std::ranges::any_of(
        position.cells(), [](auto& cell) { return cell->cellModel->type == CarpetCellModel::carpetType; });
}

}

bool CellPosition::isCarpetBlocked() const {
    for (auto& block : blockStack())
        if (block->lifeCount > 1 || blockingBlockViews.contains(block->blockModel->view)) return true;
    return containsBlock("iceBlock1") && containsBlock("bv_chain1");
}

bool CellPosition::canUseCarpetFrom() const { return hasCarpet(*this) && !isCarpetBlocked(); }

bool CellPosition::canGenerateCarpetInto() const {
    return hasCell() && !hasCarpet(*this) && !isCarpetBlocked();
}

bool CellPosition::tryGenerateCarpet(int direction) {
    if (!canGenerateCarpetInto()) return false;
    auto model = InGameGrid::live()->level().getCellModel<CarpetCellModel>();
    auto cell = model ? S::di<CellFactoryController>()->createCell(model, *this) : nullptr;
    if (!cell) return false;
    addCell(cell, 1);
    if (cell->view) cell->view->onCarpetCreated(direction);
    return true;
}

}
