/*
 * Puts a cell of the kind cellView onto a nearby position, again and again, after a number of
 * moves or a span of time. setBlockModel picks one of the two clocks, onMove or goByTime, and both
 * end in generate, provided the block is free at that moment. destination looks for a place in
 * widening rings around the block.
 */
#include "level/blocks/obstacles/CellGeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellFactoryController.h"
#include "level/board/InGameGrid.h"
#include "level/board/Pick.h"

namespace game {

DESCRIBE(CellGeneratorBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "cell generator block");
    d.field("cellView", &CellGeneratorBlock::cellView);
    d.field("stepTGeneration", &CellGeneratorBlock::stepTGeneration);
    d.field("timeTGeneration", &CellGeneratorBlock::timeTGeneration);
    d.field("isGenerationInEmptyCellPos", &CellGeneratorBlock::isGenerationInEmptyCellPos);
}

void CellGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    moves_ = {stepTGeneration, 1};
    auto session = S::di<AbstractInGameCycleController>();
    // Moves take precedence when both values are positive; with neither, or without a session, it
    // generates nothing.
    if (session && stepTGeneration > 0)
        session->moveFinished.add({this, &CellGeneratorBlock::onMove});
    else if (session && timeTGeneration > 0)
        startSteplet(goByTime());
}

bool CellGeneratorBlock::isFree() const {
    return cellPosition && cellPosition->isInActiveSector() && !cellPosition->isLock();
}

void CellGeneratorBlock::onMove() {
    // A move made while the block is locked or outside the active sector isn't counted, so the
    // countdown stands still.
    if (!isFree()) return;
    bool isTime = moves_.next();
    onBlockDataChanged();
    if (isTime) generate();
}

// As long as it stands there. Its clock stops with the level's.
Steplet CellGeneratorBlock::goByTime() {
    auto session = S::di<AbstractInGameCycleController>();
    for (double waited = 0;;) {
        co_yield nullptr;
        // The time waited so far is kept through a pause, and goes on from there.
        if (session->currentInGameState() != InGameState::resumed ||
            session->currentGameResult() != GameResult::unknown)
            continue;
        waited += Time::delta();
        if (waited < timeTGeneration) continue;
        // Reset before asking whether it is free: with 5 s, a turn missed because of a lock comes
        // again only after another 5 s.
        waited = 0;
        if (isFree()) generate();
    }
}

void CellGeneratorBlock::generate() {
    auto grid = InGameGrid::live();
    auto place = destination();
    auto model =
        grid->cellBank().getModelByPredicate([this](const CellModel& one) { return one.view == cellView; });
    if (!place || !model) return;
    // Has to be asked before addCell, after which the place has ground in any case.
    bool isNewGround = !place->hasCell();
    place->addCell(S::di<CellFactoryController>()->createCell(model, *place));
    // New ground changes the ways along which blocks can fall, so they are worked out again.
    if (isNewGround) grid->assignDirections();
}

Ref<CellPosition> CellGeneratorBlock::destination() const {
    auto& sector = InGameGrid::live()->currentSector();
    // Two positions in a sector of 9 by 7 are at most 8 apart by the larger offset, so radii below
    // 9 reach them all.
    for (int radius = 1; radius < std::max(sector.width(), sector.height()); ++radius) {
        CellPositions ring;
        for (auto& position : sector.allCellPositionList()) {
            IntVector2 way = IntVector2(*position) - IntVector2(*cellPosition);
            // The larger offset names the ring: (2, -1) lies in ring 2. Ground that already has
            // such a cell is passed over, and places without ground count only if
            // isGenerationInEmptyCellPos allows it.
            if (std::max(std::abs(way.x), std::abs(way.y)) == radius &&
                (position->hasCell() ? !position->containsCell(cellView) : isGenerationInEmptyCellPos))
                ring.push_back(position);
        }
        // The nearest ring with a fitting place wins, and farther ones aren't looked at.
        if (!ring.empty()) return pick(ring);
    }
    // Null when no ring has one; generate then does nothing this time.
    return {};
}

}
