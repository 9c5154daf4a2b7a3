#include "level/blocks/special/BucketBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/session/AbstractInGameCycleController.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(BucketBlock) {
    d.base<Block>().implements<ICountdown>();
    d.field("StartFlyDelay", &BucketBlock::StartFlyDelay);
    d.field("generateView", &BucketBlock::generateView);
}

namespace {

// Null when there is none at the moment.
Ref<CellPosition> findPlace() {
    auto positions = InGameGrid::Live()->currentSector().UnlockedCellPositionList();
    Random::shared().shuffle(positions);
    for (auto& position : positions) {
        auto& block = position->block();
        bool isPlain = !block || (block->blockModel->IsBasicColored() && !block->isTweening() &&
                                  !block->IsKindaCollapsing && !block->isCollapsing());
        if (position->HasCell() && isPlain) return position;
    }
    return {};
}

Steplet throwBlocks(Ref<BonusEffects> effects, Vec3 from, std::shared_ptr<const BlockModel> thrown, int count,
                    double delay) {
    auto session = S::DI<AbstractInGameCycleController>();
    session->ConfirmActivityFor(delay + 0.1);
    co_yield Seconds{delay};
    while (count > 0) {
        if (auto place = findPlace()) {
            effects->Carry(from, place, thrown);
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
    int done = bucket.StartGenerationCounterValue;
    movesToDrop_ = bucket.Period < done ? bucket.Period : bucket.Period - done;
}

bool BucketBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    auto& bucket = static_cast<const BucketBlockModel&>(*blockModel);
    if (--movesToDrop_ <= 0 && cellPosition) {
        movesToDrop_ += std::max(1, bucket.Period);
        auto effects = S::DI<BonusEffects>();
        auto thrown = InGameGrid::Live()->BlockBank().GetModelByView(generateView);
        int count = bucket.DropCount ? bucket.DropCount : 3;
        if (thrown)
            effects->startSteplet(
                throwBlocks(effects, cellPosition->node()->position(), thrown, count, StartFlyDelay));
    }
    OnBlockDataChanged();
    return Block::damage(type, makeCarpet, isSilent);
}

}
