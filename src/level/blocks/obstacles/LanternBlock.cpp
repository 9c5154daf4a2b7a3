/*
 * Waits without a colour until a match beside it brings one, then keeps that colour.
 * onBeforeDamage notes the colour in myNewLinkBit_ ahead of the damage, and damage makes it final
 * through setDamageLinkBit.
 */
#include "level/blocks/obstacles/LanternBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/DamagingManager.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(LanternBlock) { d.base<Block>().tag(elementType, "lanternBlock"); }

void LanternBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    onLinkBitChangedEvent.clear();
    myNewLinkBit_ = 0;
    isDamagable = DamageOnNearBurstBlockModel::isLinkbitAvailable(isDamageOnNearBurstLinkBit);
    if (!isDamagable) S::di<DamagingManager>()->onBeforeDamage.add({this, &LanternBlock::onBeforeDamage});
}

void LanternBlock::onBeforeDamage(const CellPositions& positions, DamageType type) {
    // Overwritten by each damage while there is no final colour, so one from an earlier match
    // isn't used by mistake.
    myNewLinkBit_ = DamagingManager::colourBeside(positions, type, [this](const CellPosition& position) {
        return cellPosition && cellPosition->isOrthogonalNeighbourOf(position);
    });
}

bool LanternBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    if (lifeCount > 1) {
        // Above one life, blasts and hits without a noted colour do nothing. With one life left
        // neither is checked.
        if (type == DamageType::Elements || !myNewLinkBit_) return false;
        setDamageLinkBit(myNewLinkBit_);
    }
    return Block::damage(type, makeCarpet, isSilent);
}

void LanternBlock::setDamageLinkBit(int colour) {
    // Without the listener myNewLinkBit_ keeps its value, so later hits that get here set the same
    // colour again.
    S::di<DamagingManager>()->onBeforeDamage.remove({this, &LanternBlock::onBeforeDamage});
    isDamagable = true;
    isDamageOnNearBurstLinkBit = colour;
    onLinkBitChangedEvent.raise(colour);
}

}
