/*
 * Finds plain blocks that can give way to a bonus, and puts a bonus there by the name of its view.
 * Both place and put go through modelOf and throw out the old blocks silently; place also calls
 * onGenerated.
 */
#include "level/blocks/bonus/BonusPlacer.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/board/BlockFactoryController.h"
#include "level/generation/BlockSetter.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

CellPositions BonusPlacer::places(const InGameGrid& grid) {
    CellPositions plain;
    for (auto& position : grid.currentSector().allCellPositionList())
        if (position->block() && !position->isLock() && position->block()->blockModel->isBasicColored())
            plain.push_back(position);
    Random::shared().shuffle(plain);
    return plain;
}

// The level's own bank is asked before the common collection. An empty view gives null without an
// entry in the log.
std::shared_ptr<BlockModel> BonusPlacer::modelOf(const std::string& view) {
    if (view.empty()) return nullptr;
    auto model = InGameGrid::live()->blockBank().getModelByView(view);
    if (!model)
        model = std::dynamic_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view));
    if (!model) DebugConsole::log("there is no block " + view, LogType::Error);
    return model;
}

Ref<Block> BonusPlacer::place(CellPosition& position, const std::string& view) {
    auto bonus = put(position, view);
    bonus->onGenerated();
    return bonus;
}

Ref<Block> BonusPlacer::put(CellPosition& position, const std::string& view) {
    Ref<Block> bonus = S::di<BlockFactoryController>()->createBlock(modelOf(view));
    BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks({bonus}, position);
    return bonus;
}

}
