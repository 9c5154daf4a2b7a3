#include "level/blocks/obstacles/DamageableIceGeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(DamageableIceGeneratorBlock) {
    d.base<CompositeBlock>().implements<ICountdown>().tag(elementType, "damageableIceGeneratorBlock");
}

void DamageableIceGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    CompositeBlock::setBlockModel(std::move(model));
    cubes_ = lifeCount;
}

bool DamageableIceGeneratorBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    throwCube();
    return CompositeBlock::damage(type, makeCarpet, isSilent);
}

void DamageableIceGeneratorBlock::throwCube() {
    if (cubes_ < 1 || !cellPosition) return;
    --cubes_;
    onBlockDataChanged();
    auto grid = InGameGrid::live();
    auto ice = grid->blockBank().getModelByPredicate(
        [](const BlockModel& one) { return one.view == "iceBlock1" && one.lifeCount == 1; });
    auto places = grid->currentSector().unlockedCellPositionList();
    auto target = std::ranges::find_if(places, [](auto& place) {
        auto& block = place->block();
        return block && !block->decoratedBlock() && !block->isCollapsing() &&
               !block->blockModel->isClosedTo(Spread::iceCube);
    });
    Vec3 middle{grid->cellWidth / 2, -grid->cellHeight / 2, 0};
    if (target != places.end() && ice)
        S::di<BonusEffects>()->carry(cellPosition->node()->position() + middle, *target, ice,
                                     BonusEffects::Landing::covers);
}

}
