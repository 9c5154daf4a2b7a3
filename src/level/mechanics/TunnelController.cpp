/*
 * Walks a character along way_, whose places share their index with marks_, the steps left from
 * each. build() checks and stores the way, appear() sets him on its first place, and from then on
 * tryStep() starts a step() and each finished step() calls tryStep() again. A change of the board
 * only raises isChanged_, which onLateFrame() turns into one tryStep(). isStepping_ keeps it to a
 * single step at a time.
 */
#include "level/mechanics/TunnelController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/generation/BlockSetter.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(TunnelController) { d.base<GridBuilderExtension>().tag("place", "12"); }

void TunnelController::build(const InGameModel& level) {
    if (!level.tunnel.isInited()) return;
    if (!level.tunnel.isValid())
        return DebugConsole::log("Tunnel is not valid, fix it in editor", LogType::Error);
    // find() may have stored part of the way before it failed; cleared, it counts as none.
    if (!find(level.tunnel)) return way_.clear();
    for (auto& position : way_) position->isIgnored = level.tunnel.forbidFallIntoTunnel;
    S::di<AbstractInGameCycleController>()->currentInGameStateChangeEventHandler.add(
        {this, [this](InGameState, InGameState state) {
             if (state == InGameState::resumed && !character_) appear();
         }});
    grid()->gridChanged.add({this, [this] { isChanged_ = true; }});
}

bool TunnelController::find(const InGameTunnelModel& tunnel) {
    std::vector<IntVector2> places{{tunnel.startCol, tunnel.startRow}};
    places.insert(places.end(), tunnel.path.begin(), tunnel.path.end());
    places.push_back({tunnel.finishCol, tunnel.finishRow});
    for (IntVector2 place : places) {
        auto position = grid()->currentSector().getCellPositionForced(place);
        if (!position || !position->hasCell()) {
            DebugConsole::log("the way home leads over " + place.toString() + ", where there is no ground",
                              LogType::Error);
            return false;
        }
        way_.push_back(position);
    }
    marks_ = tunnel.getPathMarks();
    // Zero means that no neighbour has been found yet. The start gets one more than the smallest
    // mark beside it: with 3, 2, 1 on the path and the start beside the 3, the marks become 4, 3,
    // 2, 1, 0.
    int start = 0; // beside the finish it is one step
    for (size_t i = 0; i < marks_.size(); ++i)
        if (way_[0]->isOrthogonalNeighbourOf(*way_[i + 1]))
            start = start ? std::min(start, marks_[i]) : marks_[i];
    marks_.insert(marks_.begin(), way_[0]->isOrthogonalNeighbourOf(*way_.back()) ? 1 : start + 1);
    marks_.push_back(0);
    return true;
}

int TunnelController::distanceFrom(const CellPosition& position) const {
    auto found = std::ranges::find(way_, Ref<CellPosition>(&const_cast<CellPosition&>(position)));
    return found == way_.end() ? -1 : marks_[size_t(found - way_.begin())];
}

int TunnelController::characterDistance() const {
    return character_ ? distanceFrom(*character_->cellPosition) : actualStartMark();
}

CellPositions TunnelController::nextPositions() const {
    CellPositions next;
    // A mark that no place has is skipped, and of equal ones the first place is taken. At home the
    // loop doesn't run.
    for (int mark = characterDistance() - 1; mark >= 0; --mark)
        if (auto found = std::ranges::find(marks_, mark); found != marks_.end())
            next.push_back(way_[size_t(found - marks_.begin())]);
    return next;
}

void TunnelController::appear() {
    auto block = S::di<BlockFactoryController>()->createBlock(std::make_shared<CharacterBlockModel>());
    if (!block) return DebugConsole::log("there is nobody to walk home", LogType::Error);
    BlockSetter{.removeOldBlocks = true}.setBlocks({block}, *way_.front());
    character_ = block.as<CharacterBlock>();
    character_->onGenerated();
    tryStep();
}

bool TunnelController::canCharacterMove(const CellPosition& target) const {
    int mark = distanceFrom(target);
    // Any smaller mark will do, so where the way runs back beside itself he may cut from 5
    // straight to 2.
    return mark >= 0 && mark < characterDistance() && !target.block() && !target.isLock();
}

// Not at once: the board also changes while the player leaves.
void TunnelController::onLateFrame() {
    if (std::exchange(isChanged_, false)) tryStep();
}

void TunnelController::tryStep() {
    if (!character_ || isStepping_) return;
    for (auto& next : grid()->currentSector().getOrthogonalNeighbourCellPositions(*character_->cellPosition))
        if (canCharacterMove(*next)) {
            // Set before the step starts, as that waits first and the board may change again
            // meanwhile.
            isStepping_ = true;
            startSteplet(step(next));
            return;
        }
}

Steplet TunnelController::step(Ref<CellPosition> target) {
    co_yield nullptr; // a swap that matches nothing may bring its block back
    // Checked again after the wait. If it fails, the flag must fall, or no later change could move
    // him.
    if (!canCharacterMove(*target)) {
        isStepping_ = false;
        co_return;
    }
    auto from = character_->cellPosition;
    Lock locks[] = {from->lock(), target->lock()};
    S::di<AbstractInGameCycleController>()->confirmActivityFor(CharacterBlock::stepping);
    grid()->moveBlock(*from, *target);
    character_->stepStarted.raise(from, target);
    // Raised after moveBlock(), so that listeners who ask characterDistance() get the new one.
    characterMoved.raise(character_);
    co_yield Seconds{CharacterBlock::stepping};
    if (characterDistance() == 0) character_->cameHome.raise();
    // Released by hand, since the coroutine's frame, and the locks with it, outlasts the tryStep()
    // below.
    for (Lock& lock : locks) lock.release();
    isStepping_ = false;
    tryStep();
}

}
