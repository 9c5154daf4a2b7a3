#include "level/blocks/special/TNTBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/session/InGameResource.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(TNTBlock) { d.base<Block>().implements<ICountdown>(); }

void TNTBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    explodedEvent.clear();
    step_ = static_cast<const TntBlockModel&>(*blockModel).stepCount;
    if (auto session = S::di<AbstractInGameCycleController>())
        session->finishStepEvent.add({this, &TNTBlock::onFinishStepEvent});
}

void TNTBlock::setStep(int step) {
    step_ = step;
    onBlockDataChanged();
}

void TNTBlock::onFinishStepEvent(UserIntervention intervention) {
    auto session = S::di<AbstractInGameCycleController>();
    if (intervention != UserIntervention::gridModification ||
        session->currentGameResult() != GameResult::unknown)
        return;
    setStep(step_ - 1);
    if (step_ < 1) onExplosion();
}

void TNTBlock::onExplosion() {
    explodedEvent.raise(this);
    auto resource = spentResource();
    if (!resource) return;
    resource->restored.remove({this, &TNTBlock::onRestored});
    resource->restored.add({this, &TNTBlock::onRestored});
    resource->modifyAmount(-resource->amount());
}

void TNTBlock::onRestored() { addTntStep(spentResource()->amount()); }

// The level's fuse, or else the moves.
InGameResource* TNTBlock::spentResource() {
    auto& resources = S::di<AbstractInGameCycleController>()->currentInGameResources();
    auto fuse =
        std::ranges::find_if(resources, [](auto& one) { return !one->isMoves() && !one->isSeconds(); });
    return fuse != resources.end() ? fuse->get() : resources.empty() ? nullptr : resources.front().get();
}

}
