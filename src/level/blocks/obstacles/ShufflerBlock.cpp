/*
 * Counts finished moves and, when the counter comes round, starts a coroutine that swaps netted
 * blocks with the ones above them. The subscription made in setBlockModel drives onMove, and
 * onMove starts blow, which waits for its turn before it looks at the grid. Input and the swapped
 * cells stay locked until the coroutine ends.
 */
#include "level/blocks/obstacles/ShufflerBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(ShufflerBlock) { d.base<Block>().implements<ICountdown>().tag(elementType, "shufflerBlock"); }

namespace {

// Of what the nets of the level catch.
GridOperationsHelper::Ids caughtIds(const InGameGrid& grid) {
    GridOperationsHelper::Ids ids;
    for (auto& cell : grid.level().cellBank)
        if (auto net = std::dynamic_pointer_cast<BlockCatchCellModel>(cell)) ids.insert(net->targetBlock);
    return ids;
}

}

void ShufflerBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    auto& shuffler = static_cast<const ShufflerBlockModel&>(*blockModel);
    // A start value of 0 or less is raised to 1, so the counter begins with at least one move to
    // go.
    moves_ = {shuffler.period, std::max(1, shuffler.startShuffleCounterValue)};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &ShufflerBlock::onMove});
}

void ShufflerBlock::onMove() {
    if (!cellPosition || !cellPosition->isInActiveSector()) return;
    if (moves_.next()) startSteplet(blow());
    onBlockDataChanged();
}

Steplet ShufflerBlock::blow() {
    auto session = S::di<AbstractInGameCycleController>();
    Lock input = session->lockInput();
    co_yield session->turn();
    // The level may have been decided while this waited for its turn.
    if (session->currentGameResult() != GameResult::unknown) co_return;
    auto& sector = session->grid()->currentSector();
    auto caught = caughtIds(*session->grid()), light = supportedMovableBlocks.ids(*session->grid());
    std::vector<Lock> locks;
    std::set<int> lifted; // columns
    // Starts one below the top row and goes down: with height 9, row 7 swaps with row 8 first. A
    // lifted block lands in a row already passed, so one breath can't lift it twice.
    for (int row = sector.height() - 2; row >= 0; --row)
        for (int column = 0; column < sector.width(); ++column) {
            auto from = sector.getCellPositionForced(column, row),
                 to = sector.getCellPositionForced(column, row + 1);
            if (!from || !to || !to->block() || !light.contains(to->block()->blockModel->id) ||
                GridOperationsHelper::getCellPositionBlocksByIds(*from, caught, true).empty())
                continue;
            locks.push_back(from->lock());
            locks.push_back(to->lock());
            session->grid()->shuffleBlocks(*from, *to, breath);
            lifted.insert(from->globalCol);
        }
    for (auto& position : sector.unlockedCellPositionList()) // the whole column bends
        if (lifted.contains(position->globalCol)) position->playWindAnimation();
    session->confirmActivityFor(breath);
    co_yield Seconds{breath};
}

}
