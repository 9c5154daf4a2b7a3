/*
 * Turns a boost or automatic completion into a combo with the first partner that allows one, and
 * falls back to plain damage otherwise.
 */
#include "level/blocks/bonus/MulticolorBlock.h"

#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"

namespace game {

DESCRIBE(MulticolorBlock) { d.base<Block>().tag(elementType, "multicolorBlock"); }

void MulticolorBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    isDoubleTapDamaged = true;
}

bool MulticolorBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    bool isAsked = type & (DamageType::Boost | DamageType::AutoComplete);
    // False tells the caller that this hit did no damage; the combo has taken over.
    if (isAsked && !isSilent && cellPosition && startCombo()) return false;
    return Block::damage(type, makeCarpet, isSilent);
}

bool MulticolorBlock::startCombo() {
    auto partners = InGameGrid::live()->currentSector().getOrthogonalNeighbourCellPositions(*cellPosition);
    auto rarest = BaseShuffleComboFactoryController::plainColour(false);
    // It goes in last, so it is tried only when no neighbour makes a combo.
    if (!rarest.empty()) partners.push_back(rarest.front());
    for (auto& partner : partners)
        if (auto combo = BaseShuffleComboFactoryController::createCombos(cellPosition, partner)) {
            combo->activate();
            return true;
        }
    return false;
}

}
