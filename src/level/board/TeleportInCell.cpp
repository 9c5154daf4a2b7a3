/*
 * Links the entrance of a teleport to its exit and plays the passage of a block's picture. The
 * exit is looked up when the cell gets its model, and teleportSend() then relies on it for each
 * block: shrink towards the entrance, jump, grow out of the exit.
 */
#include "level/board/TeleportInCell.h"

#include "core/log/DebugConsole.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(TeleportOutCell) {
    d.base<Cell>().tag(elementType, "teleport out cell");
    d.field("transformToAppear", &TeleportOutCell::transformToAppear);
}
DESCRIBE(TeleportInCell) {
    d.base<Cell>().tag(elementType, "teleport in cell");
    d.field("transformToHide", &TeleportInCell::transformToHide);
}

namespace {

Vec3 placeOf(const Ref<SceneNode>& point, const Cell& cell) {
    return (point ? point : cell.node())->position();
}

}

void TeleportCell::rotateByGravity() {
    // Indexed by gravityDir, so the order of the angles has to follow the order of that enum.
    static constexpr float angles[] = {0, -90, 180, 90};
    if (view) view->node()->setLocalEuler({0, 0, angles[int(cellPosition->gravityDir)]});
}

void TeleportInCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    auto& exit = static_cast<const TeleportInCellModel&>(*cellModel);
    outCellPos = InGameGrid::live()->globalGetCellPositionForced(exit.teleportOutColumn, exit.teleportOutRow);
    if (!outCellPos)
        DebugConsole::log("Out teleport position is null out c: " + std::to_string(exit.teleportOutColumn) +
                              " r: " + std::to_string(exit.teleportOutRow),
                          LogType::Error);
}

void TeleportInCell::teleportSend(const LifeRef<Block>& block, double time, Action<Ref<Block>> onPort) {
    auto exit = outCellPos->teleportOut;
    Tween::scale(block->node(), 0, time);
    Tween::move(block->node(), placeOf(transformToHide, *this), time).onComplete([=] {
        // Counted halfway, when the picture jumps, not when onPort is called. With a time of 0.2
        // the count rises after 0.2 seconds and onPort follows after 0.4.
        ++exit->portedBlockCount;
        block->node()->setPosition(placeOf(exit->transformToAppear, *exit));
        Tween::scale(block->node(), 1, time);
        Tween::moveLocal(block->node(), {}, time).onComplete([=] {
            // Sets the full size outright, so that onPort gets it even if the scaling tween has
            // its last step still to do.
            block->node()->setLocalScale({1, 1, 1});
            onPort(block);
        });
    });
}

}
