/*
 * Counts finished moves for blocks that produce something and calls applyCounterAction when a
 * period ends. A subclass supplies that action. Moves don't count while the block has no position
 * or is outside the active sector.
 */
#include "level/blocks/obstacles/GeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(GeneratorBlock) { d.base<Block>().implements<ICountdown>(); }

void GeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    // The cast is unchecked, so the model of every subclass has to be a CrabGeneratorBlockModel.
    auto& generator = static_cast<const CrabGeneratorBlockModel&>(*blockModel);
    moves_ = {generator.period, generator.startGenerationCounterValue};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &GeneratorBlock::onMove});
}

void GeneratorBlock::onMove() {
    if (!cellPosition || !cellPosition->isInActiveSector()) return;
    if (moves_.next()) applyCounterAction();
    onBlockDataChanged();
}

}
