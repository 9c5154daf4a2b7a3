#include "level/session/GridInputController.h"

#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

DESCRIBE(GridInputController) {
    d.base<Scriptlet>();
    d.field("shuffleTreshold", &GridInputController::shuffleTreshold);
}

void GridInputController::Init(Ref<InGameGrid> grid, Lockable& lock) {
    grid_ = std::move(grid);
    lock_ = &lock;
}

void GridInputController::onFrame() {
    if (!grid_) return;
    if (lock_->isLocked()) {
        finger_ = -1;
        return select(nullptr);
    }
    for (const Touch& touch : Input::touches()) {
        if (touch.onUi) continue;
        if (touch.phase == Touch::Phase::Began) {
            finger_ = touch.finger; // a second finger takes over
            press(touch.position);
        } else if (touch.finger == finger_) {
            drag(touch.position);
            if (touch.phase != Touch::Phase::Ended && touch.phase != Touch::Phase::Cancelled) continue;
            if (finger_ >= 0 && wasSelected_) select(nullptr);
            finger_ = -1;
        }
    }
}

CellPosition* GridInputController::under(Vec2 screenPoint) const {
    auto camera = Camera::main();
    if (!camera) return nullptr;
    Vec3 world = camera->screenToWorld({screenPoint.x, screenPoint.y, 0});
    for (auto& position : grid_->currentSector().allCellPositionList()) {
        Vec3 way = position->node()->position() - world;
        if (std::abs(way.x) <= grid_->cellWidth / 2 && std::abs(way.y) <= grid_->cellHeight / 2)
            return position->HasCell() ? position.get() : nullptr;
    }
    return nullptr;
}

void GridInputController::press(Vec2 point) {
    auto* position = under(point);
    Vec3 world = Camera::main()->screenToWorld({point.x, point.y, 0});
    pressedAt_ = {world.x, world.y};
    wasSelected_ = false;
    if (!position || !GridShuffleOperations::ValidateShuffleCellPosition(*position)) {
        finger_ = -1;
        return select(nullptr);
    }
    if (selected_ == position) {
        wasSelected_ = true;
        if (position->block()->blockModel->IsSecondLevelItem()) {
            finger_ = -1;
            select(nullptr);
            doubleTapUsedEvent.raise(position);
        }
    } else if (selected_ && selected_->IsOrthogonalNeighbourOf(*position)) {
        finger_ = -1;
        swap(*position);
    } else {
        select(position);
    }
}

void GridInputController::drag(Vec2 point) {
    if (!selected_ || finger_ < 0) return;
    Vec3 world = Camera::main()->screenToWorld({point.x, point.y, 0});
    Vec2 way = Vec2(world.x, world.y) - pressedAt_;
    bool isVertical = std::abs(way.y) >= std::abs(way.x);
    float length = isVertical ? std::abs(way.y) / grid_->cellHeight : std::abs(way.x) / grid_->cellWidth;
    if (length < shuffleTreshold) return;
    IntVector2 step = isVertical ? IntVector2{0, way.y > 0 ? 1 : -1} : IntVector2{way.x > 0 ? 1 : -1, 0};
    finger_ = -1;
    auto other = grid_->GlobalGetCellPositionForced(IntVector2(*selected_) + step);
    if (other && other->isInActiveSector() && other->HasCell())
        swap(*other);
    else
        select(nullptr);
}

void GridInputController::select(CellPosition* position) {
    if (selected_ == position) return;
    if (selected_ && selected_->block()) selected_->block()->onFocusOut();
    selected_ = position;
    if (position) position->block()->onFocusIn();
}

void GridInputController::swap(CellPosition& other) {
    auto first = selected_;
    select(nullptr);
    if (GridShuffleOperations::IsShuffleAvailable(*first, other))
        finishSelectionEventHandler.raise(first, &other);
}

}
