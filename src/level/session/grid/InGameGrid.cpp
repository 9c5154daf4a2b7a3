/*
 * Holds the positions of the board, finds them by column and row, and moves blocks between them,
 * with one sector active at a time. SetCellPositions has to come before lookups, and SetSectors
 * before currentSector is used. Positions and cells report their changes to live_ through the
 * static NotifyGridOfChange. To go on to the next sector, switchSector waits for quiet, brings the
 * whole board into view and activates the sector; arriveInSector then hides the rest and resumes
 * the session.
 */
#include "level/session/grid/InGameGrid.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/AbstractInGameCycleController.h"
#include "level/session/grid/TeleportInCell.h"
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

Ref<InGameGrid> InGameGrid::Live() { return live_; }

void InGameGrid::NotifyGridOfChange() {
    if (!live_) return;
    ++live_->changes_;
    live_->GridChanged.raise();
}

void InGameGrid::onCreate() { live_ = this; }

void InGameGrid::onDestroy() {
    // A newer grid may have taken over already, and must stay live.
    if (live_ == this) live_ = nullptr;
}

void InGameGrid::SetLevel(std::shared_ptr<const InGameModel> level) {
    level_ = std::move(level);
    blockBank_ = makeBlockModelBank(*level_);
}

void InGameGrid::SetCellPositions(CellPositions positions) {
    positions_ = std::move(positions);
    int height = 0;
    for (auto& position : positions_) {
        globalWidth_ = std::max(globalWidth_, position->globalCol + 1);
        height = std::max(height, position->globalRow + 1);
    }
    // Row by row, with null for gaps: at a width of 9, column 3 of row 2 is entry 3 + 2 * 9 = 21.
    byPlace_.assign(size_t(globalWidth_ * height), nullptr);
    for (auto& position : positions_)
        byPlace_[size_t(position->globalCol + position->globalRow * globalWidth_)] = position.get();
}

Ref<CellPosition> InGameGrid::GlobalGetCellPositionForced(int column, int row) const {
    // At a width of 0 the column test fails first, so the division is not reached.
    bool isInside =
        column >= 0 && column < globalWidth_ && row >= 0 && row < int(byPlace_.size()) / globalWidth_;
    return isInside ? byPlace_[size_t(column + row * globalWidth_)] : nullptr;
}

void InGameGrid::SetSectors(std::vector<GridSector> sectors) {
    sectors_ = std::move(sectors);
    ActivateSector(0);
}

void InGameGrid::BuileCompleteTrigger() {
    isBuildComplete_ = true;
    for (auto& position : positions_) position->SetBlockViews();
    BuildComplete.raise();
}

void InGameGrid::ActivateSector(int index) {
    if (index < 0 || index >= int(sectors_.size()))
        return DebugConsole::Log("Sector ind out of range: " + std::to_string(index), LogType::Error);
    current_ = index;
    // Positions outside the sector keep -1.
    for (auto& position : positions_) position->currentSectorLocalCol = position->currentSectorLocalRow = -1;
    // Counted afresh, since OnLockChanged follows only the locks of the active sector.
    locked_ = 0;
    for (auto& position : currentSector().allCellPositionList()) {
        IntVector2 local = currentSector().ToLocal(*position);
        position->currentSectorLocalCol = local.x;
        position->currentSectorLocalRow = local.y;
        locked_ += position->IsLock();
    }
    sectors_[size_t(index)].AssignDirections();
    NotifyGridOfChange();
}

void InGameGrid::OnLockChanged(const CellPosition& position, bool isLocked) {
    NotifyGridOfChange();
    if (!position.isInActiveSector()) return;
    locked_ += isLocked ? 1 : -1;
    if (!locked_) allCellPositionsUnlockedEvent.raise();
}

void InGameGrid::GoToNextSector() {
    if (!HasNextSector())
        return DebugConsole::Log("There is no next sector ind: " + std::to_string(current_ + 1),
                                 LogType::Error);
    if (switching_.isRunning())
        return DebugConsole::Log("Switch sector ready awaiting steplet is not null", LogType::Error);
    GridSectorIsGoingToChange.raise();
    switching_ = startSteplet(switchSector());
}

Steplet InGameGrid::switchSector() {
    // The pause after the wait lasts until arriveInSector; without a session the switch goes ahead
    // at once.
    auto session = S::DI<AbstractInGameCycleController>();
    while (session && (session->IsSomethingHappening() || session->CanSomethingHappen())) co_yield nullptr;
    if (session) session->pause();
    // The hidden positions are brought back before the sector changes, so the camera travels over
    // the whole board.
    ShrinkVisibility();
    ActivateSector(current_ + 1);
    AudioManager::Instance()->SoundController().Play("GridSectorChanged");
    if (auto camera = S::DI<ILevelCamera>())
        camera->FocusSmoothly(currentSector().sectorRect(), {this, &InGameGrid::arriveInSector});
    else
        arriveInSector();
}

void InGameGrid::arriveInSector() {
    ExpandVisibility();
    GridSectorChanged.raise();
    if (auto session = S::DI<AbstractInGameCycleController>()) {
        session->ConfirmActivityFor(0); // so that the new sector is looked at
        session->resume();
    }
}

namespace {

void setInSight(const CellPositions& positions, bool isInSight) {
    // Positions are shifted out of sight and back by the same amount, so each shift needs exactly
    // one return: (2, 3, 0) goes to (9002, 9003, 9000). hidden_ keeps that account.
    constexpr Vec3 farAway{9000, 9000, 9000};
    for (auto& position : positions) {
        Vec3 place = position->node()->localPosition();
        position->node()->setLocalPosition(isInSight ? place - farAway : place + farAway);
    }
}

}

void InGameGrid::ExpandVisibility() {
    if (sectors_.empty()) return;
    // Brings back what an earlier call moved away; otherwise those positions would be shifted
    // twice.
    ShrinkVisibility();
    std::ranges::copy_if(positions_, std::back_inserter(hidden_),
                         [](auto& position) { return !position->isInActiveSector(); });
    setInSight(hidden_, false);
    for (auto& cell : nonGridCells) {
        // One covered position in the active sector is enough to show the cell.
        auto covered = cell->CoveredCellPositions();
        if (std::ranges::any_of(covered, [](auto& position) { return position->isInActiveSector(); }))
            cell->ShowInCurrentSector();
        else
            cell->HideFromCurrentSector();
    }
    VisibilityChanged.raise();
}

void InGameGrid::ShrinkVisibility() {
    // The list is emptied in the same step, so a second call moves nothing.
    setInSight(std::exchange(hidden_, {}), true);
    VisibilityChanged.raise();
}

bool InGameGrid::moveBlock(CellPosition& from, CellPosition& to, double animDuration) {
    if (!from.block() || !to.HasCell()) return false;
    // The source is emptied first and the whole stack goes along. A block that stood in the target
    // isn't handed back, so the target should be free.
    to.SetBlock(from.SetBlock(nullptr), animDuration);
    return true;
}

bool InGameGrid::teleportBlock(CellPosition& from, CellPosition& to, double time, Action<Ref<Block>> onPort) {
    if (!from.block() || !to.HasCell() || !from.teleportIn || !to.teleportOut) return false;
    auto block = from.block();
    block->SetIsCollapsing(true);
    moveBlock(from, to);
    // The block belongs to the target from here on, but is put back at the entry's place, from
    // where TeleportSend takes over.
    block->node()->setPosition(from.node()->position());
    from.teleportIn->TeleportSend(block, time, std::move(onPort));
    return true;
}

bool InGameGrid::shuffleBlocks(CellPosition& first, CellPosition& second, double animDuration,
                               bool reverseShuffle) {
    if (!first.HasCell() || !second.HasCell()) return false;
    // SetBlock hands back what it replaces, so the second's block can go to the first. Either may
    // be null, which makes this a plain move.
    auto other = second.SetBlock(first.block(), animDuration, CellPosition::Pass::Over);
    first.SetBlock(other, animDuration, CellPosition::Pass::Under);
    auto& sound = reverseShuffle ? reverseShuffleSoundEvent : shuffleSoundEvent;
    if (!sound.empty()) AudioManager::Instance()->SoundController().Play(sound);
    return true;
}

int InGameGrid::GetFlyingCount(int id) const {
    auto found = flyingBlocks_.find(id);
    return found == flyingBlocks_.end() ? 0 : found->second;
}

}
