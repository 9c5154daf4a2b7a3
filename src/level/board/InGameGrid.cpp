/*
 * Holds a level's board and carries the play from sector to sector. setCellPositions must come
 * before setSectors, which at once activates sector 0 and writes local coordinates into the
 * positions. Moves of blocks go through CellPosition::setBlock, while onLockChanged keeps the
 * count of locks in the played sector. goToNextSector starts a steplet that waits for the turn,
 * changes the sector and sends the camera there; on arrival the other sectors are hidden and the
 * session resumes.
 */
#include "level/board/InGameGrid.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/TeleportInCell.h"
#include "level/views/ILevelCamera.h"
#include "models/ingame/LevelBanks.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(InGameGrid) {
    d.base<Scriptlet>();
    d.field("cellPositionBlueprint", &InGameGrid::cellPositionBlueprint);
    d.field("cellWidth", &InGameGrid::cellWidth);
    d.field("cellHeight", &InGameGrid::cellHeight);
    d.field("shuffleSoundEvent", &InGameGrid::shuffleSoundEvent);
    d.field("reverseShuffleSoundEvent", &InGameGrid::reverseShuffleSoundEvent);
}

Ref<InGameGrid> InGameGrid::live() { return live_; }

void InGameGrid::notifyGridOfChange() {
    // Without a live grid the news is dropped. The count rises before the event, so listeners read
    // the new value.
    if (!live_) return;
    ++live_->changes_;
    live_->gridChanged.raise();
}

void InGameGrid::onCreate() { live_ = this; }

void InGameGrid::onDestroy() {
    // If a newer grid has already registered, the old one must not unset it.
    if (live_ == this) live_ = nullptr;
}

void InGameGrid::setLevel(std::shared_ptr<const InGameModel> level) {
    level_ = std::move(level);
    blockBank_ = makeBlockModelBank(*level_);
    cellBank_ = makeCellModelBank(*level_);
    ruleBank_ = std::make_shared<ModelBank<GenerationRulesModel>>(level_->generationRulesModels);
}

void InGameGrid::setCellPositions(CellPositions positions) {
    positions_ = std::move(positions);
    int height = 0;
    for (auto& position : positions_) {
        globalWidth_ = std::max(globalWidth_, position->globalCol + 1);
        height = std::max(height, position->globalRow + 1);
    }
    byPlace_.assign(size_t(globalWidth_ * height), nullptr);
    for (auto& position : positions_)
        byPlace_[size_t(position->globalCol + position->globalRow * globalWidth_)] = position.get();
}

Ref<CellPosition> InGameGrid::globalGetCellPositionForced(int column, int row) const {
    // Without positions globalWidth_ is 0 and the column test fails first, which keeps the row
    // test from dividing by zero.
    bool isInside =
        column >= 0 && column < globalWidth_ && row >= 0 && row < int(byPlace_.size()) / globalWidth_;
    return isInside ? byPlace_[size_t(column + row * globalWidth_)] : nullptr;
}

void InGameGrid::setSectors(std::vector<GridSector> sectors) {
    sectors_ = std::move(sectors);
    activateSector(0);
}

void InGameGrid::buileCompleteTrigger() {
    isBuildComplete_ = true;
    for (auto& position : positions_) position->setBlockViews();
    buildComplete.raise();
}

void InGameGrid::activateSector(int index) {
    if (index < 0 || index >= int(sectors_.size()))
        return DebugConsole::log("Sector ind out of range: " + std::to_string(index), LogType::Error);
    current_ = index;
    // Cleared on the whole grid first, so that positions outside the new sector don't keep
    // coordinates from the previous one.
    for (auto& position : positions_) position->currentSectorLocalCol = position->currentSectorLocalRow = -1;
    // Counted afresh, because onLockChanged follows just the played sector. A sector that has no
    // locks raises no allCellPositionsUnlockedEvent here.
    locked_ = 0;
    for (auto& position : currentSector().allCellPositionList()) {
        IntVector2 local = currentSector().toLocal(*position);
        position->currentSectorLocalCol = local.x;
        position->currentSectorLocalRow = local.y;
        locked_ += position->isLock();
    }
    assignDirections();
    notifyGridOfChange();
}

void InGameGrid::onLockChanged(const CellPosition& position, bool isLocked) {
    notifyGridOfChange();
    if (!position.isInActiveSector()) return;
    // Each change must be reported exactly once, or the count drifts and the event comes at the
    // wrong time or not at all.
    locked_ += isLocked ? 1 : -1;
    if (!locked_) allCellPositionsUnlockedEvent.raise();
}

void InGameGrid::goToNextSector() {
    if (!hasNextSector())
        return DebugConsole::log("There is no next sector ind: " + std::to_string(current_ + 1),
                                 LogType::Error);
    if (switching_.isRunning())
        return DebugConsole::log("Switch sector ready awaiting steplet is not null", LogType::Error);
    gridSectorIsGoingToChange.raise();
    switching_ = startSteplet(switchSector());
}

// Nobody moves on a board that is about to go.
Steplet InGameGrid::switchSector() {
    auto session = S::di<AbstractInGameCycleController>();
    Lock hands = session ? session->lockInput() : Lock();
    if (session) co_yield session->turn();
    if (session) session->pause();
    // Hidden positions must be back in place before sectorRect is read below, or the camera would
    // be sent to where they were put away.
    shrinkVisibility();
    activateSector(current_ + 1);
    AudioManager::instance()->soundController().play("GridSectorChanged");
    if (auto camera = S::di<ILevelCamera>())
        camera->focusSmoothly(currentSector().sectorRect(), {this, &InGameGrid::arriveInSector});
    else
        arriveInSector();
}

void InGameGrid::arriveInSector() {
    expandVisibility();
    gridSectorChanged.raise();
    if (auto session = S::di<AbstractInGameCycleController>()) {
        session->confirmActivityFor(0); // so that the new sector is looked at
        session->resume();
    }
}

namespace {

void setInSight(const CellPositions& positions, bool isInSight) {
    constexpr Vec3 farAway{9000, 9000, 9000};
    for (auto& position : positions) {
        Vec3 place = position->node()->localPosition();
        position->node()->setLocalPosition(isInSight ? place - farAway : place + farAway);
    }
}

}

void InGameGrid::expandVisibility() {
    if (sectors_.empty()) return;
    // Starts with nothing hidden: the list is appended to and then moved as a whole, so leftovers
    // would be moved out a second time.
    shrinkVisibility();
    std::ranges::copy_if(positions_, std::back_inserter(hidden_),
                         [](auto& position) { return !position->isInActiveSector(); });
    setInSight(hidden_, false);
    for (auto& cell : nonGridCells) {
        auto covered = cell->coveredCellPositions();
        if (std::ranges::any_of(covered, [](auto& position) { return position->isInActiveSector(); }))
            cell->showInCurrentSector();
        else
            cell->hideFromCurrentSector();
    }
    visibilityChanged.raise();
}

void InGameGrid::shrinkVisibility() {
    // The list is emptied before the event, so isInSight is true for every sector when listeners
    // ask.
    setInSight(std::exchange(hidden_, {}), true);
    visibilityChanged.raise();
}

bool InGameGrid::moveBlock(CellPosition& from, CellPosition& to, double animDuration) {
    if (!from.block() || !to.hasCell()) return false;
    // Setting null empties the source and hands over its block. What the target gives back is
    // dropped, so the caller doesn't learn of a block that stood there.
    to.setBlock(from.setBlock(nullptr), animDuration);
    return true;
}

bool InGameGrid::teleportBlock(CellPosition& from, CellPosition& to, double time, Action<Ref<Block>> onPort) {
    if (!from.block() || !to.hasCell() || !from.teleportIn || !to.teleportOut) return false;
    auto block = from.block();
    // While it counts as collapsing, validateShuffleCellPosition refuses it.
    block->setIsCollapsing(true);
    moveBlock(from, to);
    // On the board the block already belongs to the target; its node goes back to the entrance,
    // where teleportSend takes over.
    block->node()->setPosition(from.node()->position());
    from.teleportIn->teleportSend(block, time, std::move(onPort));
    return true;
}

bool InGameGrid::shuffleBlocks(CellPosition& first, CellPosition& second, double animDuration,
                               bool reverseShuffle) {
    if (!first.hasCell() || !second.hasCell()) return false;
    // The second position takes the block and returns the one it had. If that is null, the first
    // ends up empty, and the swap is a push.
    auto other = second.setBlock(first.block(), animDuration, CellPosition::Pass::Over);
    first.setBlock(other, animDuration, CellPosition::Pass::Under);
    auto& sound = reverseShuffle ? reverseShuffleSoundEvent : shuffleSoundEvent;
    if (!sound.empty()) AudioManager::instance()->soundController().play(sound);
    return true;
}

int InGameGrid::getFlyingCount(int id) const {
    // An id without an entry counts as 0, and asking doesn't add one.
    auto found = flyingBlocks_.find(id);
    return found == flyingBlocks_.end() ? 0 : found->second;
}

}
