#include "level/blocks/bonus/BonusPlacer.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/generation/BlockSetter.h"
#include "level/session/build/BlockFactoryController.h"

namespace game {

CellPositions BonusPlacer::Places(const InGameGrid& grid) {
    CellPositions plain;
    for (auto& position : grid.currentSector().allCellPositionList())
        if (position->block() && !position->IsLock() && position->block()->blockModel->IsBasicColored())
            plain.push_back(position);
    Random::shared().shuffle(plain);
    return plain;
}

void BonusPlacer::Place(CellPosition& position, const std::string& view) {
    auto model = InGameGrid::Live()->BlockBank().GetModelByView(view);
    Ref<Block> bonus = S::DI<BlockFactoryController>()->createBlock(model);
    BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks({bonus}, position);
    bonus->OnGenerated();
}

}
