/*
 * Collects hits on its parts by colour and sets off a blast when it is down to its last life.
 * DamagingManager first announces a damage, which stores the colour in damagingLinkBit_; the parts
 * then report the damage type, and onDamageType lights a piece by that stored colour. The last hit
 * starts the explode coroutine, which destroys the block itself.
 */
#include "level/blocks/special/BigFireworkBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/DamagingManager.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(BigFireworkBlock) { d.base<CompositeBlock>().tag(elementType, "bigFireworkBlock"); }

namespace {

// Its cells are free when the blast begins.
Steplet explode(Ref<BonusEffects> effects, LifeRef<BigFireworkBlock> firework) {
    auto centre = firework->cellPosition;
    CellPositions places{centre};
    for (auto& part : firework->compositionBlocks())
        if (part.block) places.push_back(part.block->cellPosition);
    // The places are listed beforehand because destroySelf empties the parts; the locks hold these
    // cells until the block is gone.
    auto stay = lockAll(places);
    co_yield Seconds{BigFireworkBlock::burningTime};
    std::string look = firework->blockModel->blast;
    firework->destroySelf();
    stay.clear();
    bool laysMat = std::ranges::any_of(places, [](auto& place) { return place->canUseCarpetFrom(); });
    Steplet blast = effects->blast(centre, {.radius = -1, .look = look, .laysMat = laysMat});
    co_yield blast;
}

}

void BigFireworkBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    CompositeBlock::setBlockModel(std::move(model));
    pieces_.clear();
    for (int linkBit : static_cast<const BigFireworkBlockModel&>(*blockModel).peaceCollors)
        pieces_.push_back({linkBit, false});
    S::di<DamagingManager>()->onBeforeDamage.add({this, &BigFireworkBlock::onBeforeDamageListener});
}

void BigFireworkBlock::onInitializationCompleteTrigger() {
    for (auto& part : compositionBlocks()) {
        // Parts take no damage of their own. They report its type, and the firework pays with its
        // own lives.
        part.block->isDamagable = false;
        part.block->damageTypeEventHandler.add({this, &BigFireworkBlock::onDamageType});
    }
    CompositeBlock::onInitializationCompleteTrigger();
}

bool BigFireworkBlock::isLinkBitAvailable(int linkBit) const {
    return std::ranges::any_of(pieces_,
                               [&](auto& peace) { return peace.linkBit == linkBit && !peace.isActive; });
}

void BigFireworkBlock::onBeforeDamageListener(const CellPositions& positions, DamageType type) {
    damagingLinkBit_ = DamagingManager::colourBeside(positions, type, [this](const CellPosition& position) {
        return std::ranges::any_of(compositionBlocks(), [&](auto& part) {
            return part.block && part.block->cellPosition->isOrthogonalNeighbourOf(position);
        });
    });
}

void BigFireworkBlock::onDamageType(const Ref<Block>&, DamageType type) {
    if (!(type & (DamageType::Match3 | DamageType::Combo)) || !isLinkBitAvailable(damagingLinkBit_)) return;
    // This finds a piece for certain, as the check above has the same condition. Two pieces of one
    // colour need two hits.
    std::ranges::find_if(pieces_, [this](auto& peace) {
        return peace.linkBit == damagingLinkBit_ && !peace.isActive;
    })->isActive = true;
    onBlockDataChanged();
    // Calls the base directly, since this class's own damage refuses all hits. Lives decide, not
    // pieces: with 3 lives the first two lit pieces take one each and the third starts the
    // burning, so both counts have to agree.
    if (lifeCount > 1)
        Block::damage(DamageType::Elements);
    else if (auto effects = S::di<BonusEffects>())
        effects->startSteplet(explode(effects, this));
}

}
