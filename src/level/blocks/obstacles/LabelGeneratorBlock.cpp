/*
 * Throws a generatedView block over a random supported block whenever its period ends. onMove
 * first makes sure that the block is in play and that a goal still asks for the label, then counts
 * the move and picks a target. BonusEffects carries the label there and lays it on top.
 */
#include "level/blocks/obstacles/LabelGeneratorBlock.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/Pick.h"
#include "level/goals/WinCondition.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(LabelGeneratorBlock) {
    d.base<Block>().tag(elementType, "labelGeneratorBlock");
    d.field("generatedView", &LabelGeneratorBlock::generatedView);
}

void LabelGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    moves_ = {static_cast<const LabelGeneratorBlockModel&>(*blockModel).period, 1};
    if (auto session = S::di<AbstractInGameCycleController>())
        session->moveFinished.add({this, &LabelGeneratorBlock::onMove});
}

void LabelGeneratorBlock::onMove() {
    // A period below 1 in the model turns the throwing off.
    if (!cellPosition || !cellPosition->isInActiveSector() || moves_.period < 1) return;
    auto session = S::di<AbstractInGameCycleController>();
    // Goals about cells don't count, even if they would match the view.
    if (std::ranges::none_of(session->currentWinConditions(), [&](auto& goal) {
            return !goal->isCell() && goal->isMatchedTarget(generatedView);
        }))
        return DebugConsole::log("can not find block win condition!", LogType::Warning);
    // Counted after the checks above, so a move without a matching goal doesn't bring the next
    // throw nearer.
    if (!moves_.next()) return;
    auto grid = session->grid();
    auto ids = supportedBlocks.ids(*grid);
    auto places = GridOperationsHelper::getCellPositionsByBlocksIds(*grid, ids, false);
    std::erase_if(places, [](auto& place) { return place->block()->isCollapsing(); });
    // The period is used up though nothing was thrown; the next attempt comes when the counter
    // runs out again.
    if (places.empty()) return;
    S::di<BonusEffects>()->carry(cellPosition->node()->position(), pick(places),
                                 grid->blockBank().getModelByView(generatedView),
                                 BonusEffects::Landing::covers);
    onBlockDataChanged();
}

}
