/*
 * Counts hits down and, at zero, starts a coroutine that throws blocks from the bucket's position
 * to random plain places. damage does the counting and refills the counter at once, so new hits
 * count while throws are still under way. The coroutine works on copies, as the same hit may
 * destroy the bucket.
 */
#include "level/blocks/special/BucketBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/elements/BlockKinds.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(BucketBlock) {
    d.base<Block>().implements<ICountdown>().tag(elementType, "bucketBlock");
    d.field("StartFlyDelay", &BucketBlock::startFlyDelay);
    d.field("generateView", &BucketBlock::generateView);
}

namespace {

// Null when there is none at the moment.
Ref<CellPosition> findPlace() {
    auto positions = InGameGrid::live()->currentSector().unlockedCellPositionList();
    Random::shared().shuffle(positions);
    for (auto& position : positions) {
        auto& block = position->block();
        // An empty cell counts as plain too, but a coloured block that is tweening or collapsing
        // doesn't.
        bool isPlain = !block || (block->blockModel->isBasicColored() && !block->isTweening() &&
                                  !block->isKindaCollapsing && !block->isCollapsing());
        if (position->hasCell() && isPlain) return position;
    }
    return {};
}

Steplet throwBlocks(Ref<BonusEffects> effects, Vec3 from, std::shared_ptr<const BlockModel> thrown, int count,
                    double delay) {
    auto session = S::di<AbstractInGameCycleController>();
    // A little longer than the wait below, so the board stays busy until the first throw.
    session->confirmActivityFor(delay + 0.1);
    co_yield Seconds{delay};
    // With no place free it tries again every 0.3 seconds, and the count drops only on a throw.
    while (count > 0) {
        if (auto place = findPlace()) {
            effects->carry(from, place, thrown);
            AudioManager::instance()->soundController().play("BushFruitRip");
            --count;
        } else {
            co_yield Seconds{0.3};
        }
    }
}

}

void BucketBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    auto& bucket = static_cast<const BucketBlockModel&>(*blockModel);
    if (!bucket.makes.empty()) generateView = bucket.makes[0];
    int done = bucket.startGenerationCounterValue;
    // Period 3 with 1 done leaves 2 hits; 5 done, beyond the period, leaves 3 instead of a
    // negative number.
    movesToDrop_ = bucket.period < done ? bucket.period : bucket.period - done;
}

bool BucketBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    auto& bucket = static_cast<const BucketBlockModel&>(*blockModel);
    if (--movesToDrop_ <= 0 && cellPosition) {
        // Adds to the counter instead of setting it: from 0 with period 3 it is 3 again. A period
        // of 0 counts as 1.
        movesToDrop_ += std::max(1, bucket.period);
        auto effects = S::di<BonusEffects>();
        auto thrown = InGameGrid::live()->blockBank().getModelByView(generateView);
        int count = bucket.dropCount ? bucket.dropCount : 3;
        if (thrown)
            effects->startSteplet(
                throwBlocks(effects, cellPosition->node()->position(), thrown, count, startFlyDelay));
    }
    AudioManager::instance()->soundController().play("BushFruitChange");
    onBlockDataChanged();
    return Block::damage(type, makeCarpet, isSilent);
}

}
