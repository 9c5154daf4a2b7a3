/*
 * Resolves views to model ids, skipping views the bank has no model for. Each call of has() does
 * this anew.
 */
#include "level/board/KindSet.h"

namespace game {

GridOperationsHelper::Ids KindSet::ids(const InGameGrid& grid) const {
    std::vector<std::shared_ptr<BlockModel>> models;
    for (const std::string& view : views)
        if (auto model = grid.blockBank().getModelByView(view)) models.push_back(model);
    // Repeats the mask once per model, as getBlocksByMask requires.
    return GridOperationsHelper::getBlocksByMask(grid.blockBank(), models, {models.size(), mask});
}

bool KindSet::has(const CellPosition& position) const {
    auto& block = position.block();
    return block && ids(*InGameGrid::live()).contains(block->blockModel->id);
}

}
