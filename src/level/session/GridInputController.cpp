/*
 * Turns touches and keys into events and leaves the swap itself to whoever hears them. A press
 * selects firstCell_ and takes hold of its block; a drag past the limit, a tap on a neighbour or
 * an arrow key with the space bar ends in finish, which raises the pair. Beside this, follow keeps
 * track of the place below the pointer with a finger of its own. While input is locked the
 * selection is dropped, but positions still hear of touches. Until init has been called frames do
 * nothing.
 */
#include "level/session/GridInputController.h"

#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "level/board/GridShuffleOperations.h"
#include "level/params/ShuffleTweenController.h"

namespace game {

DESCRIBE(GridInputController) {
    d.base<Scriptlet>();
    d.field("maxDragCellPosFraction", &GridInputController::maxDragCellPosFraction);
    d.field("doubleTapTime", &GridInputController::doubleTapTime);
    d.field("holdTime", &GridInputController::holdTime);
}

void GridInputController::init(Ref<InGameGrid> grid, Lockable& lock) {
    grid_ = std::move(grid);
    lock_ = &lock;
}

Lock GridInputController::lockCellPosition(const CellPosition& position) {
    // Locks of one position are counted: with two held, releasing one leaves 1 and the place stays
    // locked. At 0 the entry has to be erased, because isLock only asks whether there is one.
    ++cellPositionLockers_[&position];
    return Lock({this, [this, place = &position] {
                     if (--cellPositionLockers_[place] == 0) cellPositionLockers_.erase(place);
                 }});
}

void GridInputController::onFrame() {
    if (!grid_) return;
    // The selected block can vanish or get locked between frames, so the selection is checked
    // before keys and touches rely on it.
    if (firstCell_ && (isLocked() || !validateAsFirstCellPos(*firstCell_))) {
        select(nullptr);
        cancelBlockDragging();
    }
    if (!isLocked() && Time::scale() > 0) readKeys(); // not behind a popup
    for (const Touch& touch : Input::touches()) {
        if (!Camera::main()) continue;
        Vec2 point = Camera::main()->screenToWorld({touch.position.x, touch.position.y, 0}).xy();
        follow(touch, point);
        if (touch.onUi) continue;
        if (touch.phase == Touch::Phase::Began) {
            release(); // a second finger takes over
            finger_ = touch.finger;
            dragStart_ = point;
            isRefused_ = false;
            restsSince_ = Time::unscaled();
            touched_ = under(point);
            if (touched_) touched_->onTouchDown();
            if (isLocked()) continue;
            touched_ ? press(*touched_) : select(nullptr);
        } else if (touch.finger == finger_) {
            if (touched_) touched_->onTouchDrag();
            // drag may finish the swap and clear touched_, after which refuse and rest find
            // nothing to do.
            drag(point - dragStart_);
            refuse(point - dragStart_);
            rest(point - dragStart_);
            if (touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled) release();
        }
    }
}

// A press always enters the place below it, also the one that was touched last.
void GridInputController::follow(const Touch& touch, Vec2 point) {
    // While swaps are locked the finger already followed keeps its role, and a second one can't
    // take the tool from it.
    bool holdsTool = pointer_ >= 0 && swaps_.isLocked();
    if (touch.phase == Touch::Phase::Began && !holdsTool) {
        // hovered_ outlives the release of a finger, so without this a press on the same place
        // would bring no onTouchEnter.
        hover(nullptr);
        pointer_ = touch.finger;
    }
    if (touch.finger != pointer_) return;
    bool isLost = touch.phase == Touch::Phase::Cancelled;
    hover(isLost ? nullptr : under(point));
    if (!isLost && touch.phase != Touch::Phase::Ended) return;
    pointer_ = -1;
    pointerReleased.raise(hovered_);
}

void GridInputController::hover(const Ref<CellPosition>& position) {
    if (position == hovered_) return;
    if (auto last = std::exchange(hovered_, position)) last->onTouchExit();
    if (position) position->onTouchEnter();
}

void GridInputController::readKeys() {
    static constexpr std::pair<Key, IntVector2> ways[] = {
        {Key::Up, {0, 1}}, {Key::Right, {1, 0}}, {Key::Down, {0, -1}}, {Key::Left, {-1, 0}}};
    for (auto& [key, way] : ways)
        if (Input::keyWentDown(key)) return step(way);
    if (!Input::keyWentDown(Key::Space) || !firstCell_) return;
    press(*firstCell_);
    cancelBlockDragging();
}

void GridInputController::step(IntVector2 way) {
    lastTouchTime_ = never_; // it takes two presses to fire a bonus
    auto& sector = grid_->currentSector();
    if (!lastCell_ || !lastCell_->isInActiveSector()) lastCell_ = sector.allCellPositionList().front();
    if (firstCell_) lastCell_ = firstCell_;
    auto next = sector.getCellPositionForced(sector.toLocal(*lastCell_) + way);
    if (firstCell_ && Input::key(Key::Space)) {
        if (!next || !validateAsSecondCellPos(*next)) return;
        lastCell_ = next;
        return finish(*next);
    }
    // The first press only shows where one is.
    if (!firstCell_ && validateAsFirstCellPos(*lastCell_)) return select(lastCell_.get());
    // Places that can't be selected are passed over: from 2 to the right, with 3 locked, the
    // selection goes to 4. When none is left, it stays where it was.
    for (; next; next = sector.getCellPositionForced(sector.toLocal(*next) + way))
        if (validateAsFirstCellPos(*next)) {
            lastCell_ = next;
            return select(next.get());
        }
}

CellPosition* GridInputController::under(Vec2 point) const {
    for (auto& position : grid_->currentSector().allCellPositionList()) {
        Vec2 way = position->node()->position().xy() - point;
        if (std::abs(way.x) <= grid_->cellWidth / 2 && std::abs(way.y) <= grid_->cellHeight / 2)
            return position->hasCell() ? position.get() : nullptr;
    }
    return nullptr;
}

bool GridInputController::validateAsFirstCellPos(const CellPosition& position) const {
    return GridShuffleOperations::validateShuffleCellPosition(position) && !isLock(position);
}

// firstCell_ must be set, as it is read without a check.
bool GridInputController::validateAsSecondCellPos(const CellPosition& position) const {
    return position.isInActiveSector() && &position != firstCell_.get() && !isLock(position) &&
           position.isOrthogonalNeighbourOf(*firstCell_) &&
           (GridShuffleOperations::isShuffleAvailable(*firstCell_, position) ||
            GridShuffleOperations::isPushAvailable(*firstCell_, position));
}

void GridInputController::press(CellPosition& position) {
    // The place has to be still selected. With 10 seconds, taps at 100 and 108 count as a double
    // tap, at 100 and 111 they don't.
    bool isSecondTap = firstCell_ == &position && Time::unscaled() - lastTouchTime_ <= doubleTapTime;
    lastTouchTime_ = Time::unscaled();
    if (isSecondTap && position.block()->isDoubleTapDamaged) {
        select(nullptr);
        return doubleTapUsedEvent.raise(&position);
    }
    if (firstCell_ && validateAsSecondCellPos(position)) return finish(position);
    select(validateAsFirstCellPos(position) ? &position : nullptr);
    // A block that is tweening can be selected but not dragged, or the finger and the tween would
    // both move it.
    if (!firstCell_ || position.block()->isTweening()) return;
    dragTarget_ = position.block();
    dragTarget_->touchBlock = true;
    if (dragTarget_->view) dragTarget_->view->setOnTop(true);
}

void GridInputController::drag(Vec2 way) {
    if (!dragTarget_ || !dragTarget_->touchBlock || !firstCell_) return;
    // Distances are in cells, and a tie goes to the vertical. At a reach of 0.3 a pull of 0.5 to
    // the right shows the block at 0.3 and asks for the neighbour at (1, 0).
    Vec2 cells{way.x / grid_->cellWidth, way.y / grid_->cellHeight};
    float reach = maxDragCellPosFraction;
    if (ShuffleTweenController::instance()->moveForMouse)
        dragTarget_->node()->setLocalPosition({std::clamp(cells.x, -reach, reach) * grid_->cellWidth,
                                               std::clamp(cells.y, -reach, reach) * grid_->cellHeight, 0});
    bool isVertical = std::abs(cells.y) >= std::abs(cells.x);
    if (std::abs(isVertical ? cells.y : cells.x) <= reach) return;
    IntVector2 step = isVertical ? IntVector2{0, cells.y > 0 ? 1 : -1} : IntVector2{cells.x > 0 ? 1 : -1, 0};
    auto other = grid_->globalGetCellPositionForced(IntVector2(*firstCell_) + step);
    if (other && validateAsSecondCellPos(*other))
        finish(*other);
    else
        release();
}

void GridInputController::refuse(Vec2 way) {
    // Heard once for each touch, when nothing got selected and the finger has gone half the reach
    // of a drag: 0.3 / 2 = 0.15 of a cell's width.
    if (isRefused_ || isLocked() || firstCell_ || !touched_ || !touched_->block() || touched_->isLock() ||
        touched_->block()->isCollapsing() || way.length() < maxDragCellPosFraction / 2 * grid_->cellWidth)
        return;
    isRefused_ = true;
    bool isVertical = std::abs(way.y) >= std::abs(way.x);
    pullRefused.raise(touched_,
                      isVertical ? IntVector2{0, way.y > 0 ? 1 : -1} : IntVector2{way.x > 0 ? 1 : -1, 0});
}

void GridInputController::rest(Vec2 way) {
    constexpr float still = 0.15f; // cells
    // 0 lasts until the next press, so a finger that moves away and comes back isn't heard, nor is
    // one that rests on a second time.
    if (way.length() > still * grid_->cellWidth || swaps_.isLocked()) restsSince_ = 0;
    if (!restsSince_ || !touched_ || Time::unscaled() - restsSince_ < holdTime) return;
    restsSince_ = 0;
    held.raise(touched_);
}

// The selection stays, so that a tap on a neighbour may follow.
void GridInputController::release() {
    finger_ = -1;
    cancelBlockDragging();
    if (auto position = std::exchange(touched_, nullptr)) position->onTouchUp();
}

void GridInputController::cancelBlockDragging() {
    auto block = std::exchange(dragTarget_, nullptr);
    if (!block || block->isTweening()) return; // the swap brings it down, too
    if (block->view) block->view->setOnTop(false);
    if (!block->isCollapsing() && block->node()->localPosition() != Vec3())
        Tween::moveLocal(block->node(), {}, 0.08);
}

void GridInputController::select(CellPosition* position) {
    if (firstCell_ == position) return;
    // The old block may be gone by now, but a new position must have one, which callers make sure
    // of by validateAsFirstCellPos.
    if (firstCell_ && firstCell_->block()) firstCell_->block()->onFocusOut();
    firstCell_ = position;
    if (position) position->block()->onFocusIn();
}

void GridInputController::finish(CellPosition& second) {
    // The selection is cleared before the event, and release comes after it: if the swap has
    // begun, the block is tweening and cancelBlockDragging leaves it alone; if it was refused, the
    // block goes back to its place.
    auto first = firstCell_;
    select(nullptr);
    finishSelectionEventHandler.raise(first, &second);
    release();
}

}
