/*
 * Throws one cube for each hit until the stock, set from lifeCount, is used up. IceCubes does the
 * throwing and gets just a starting point, so a cube doesn't depend on this block any more.
 */
#include "level/blocks/obstacles/DamageableIceGeneratorBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/obstacles/IceCubes.h"

namespace game {

DESCRIBE(DamageableIceGeneratorBlock) {
    d.base<CompositeBlock>().implements<ICountdown>().tag(elementType, "damageableIceGeneratorBlock");
}

void DamageableIceGeneratorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    CompositeBlock::setBlockModel(std::move(model));
    cubes_ = lifeCount;
}

bool DamageableIceGeneratorBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    // Comes before the base class takes the hit, because that may destroy the block and throwCube
    // needs its position.
    throwCube();
    return CompositeBlock::damage(type, makeCarpet, isSilent);
}

void DamageableIceGeneratorBlock::throwCube() {
    if (cubes_ < 1 || !cellPosition) return;
    --cubes_;
    onBlockDataChanged();
    auto grid = InGameGrid::live();
    // With cells of 100 by 100 this adds (50, -50), which leads to the middle of the four
    // positions.
    Vec3 middle{grid->cellWidth / 2, -grid->cellHeight / 2, 0};
    S::di<IceCubes>()->throwFrom(cellPosition->node()->position() + middle);
}

}
