/*
 * Keeps a count that falls by one after a move that leaves the level undecided, and grows when the
 * resource that pays for explosions is increased. Both changes go through setStep, so listeners of
 * the block's data hear of them. An explosion is announced first and then takes all that is left
 * of the resource.
 */
#include "level/blocks/special/TNTBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/goals/InGameResource.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(TNTBlock) { d.base<Block>().implements<ICountdown>().tag(elementType, "tntBlock"); }

void TNTBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    // Block::clearEvents doesn't cover this event, so listeners from the pooled block's former
    // life are dropped here.
    explodedEvent.clear();
    step_ = static_cast<const TntBlockModel&>(*blockModel).stepCount;
    if (auto session = S::di<AbstractInGameCycleController>())
        session->finishStepEvent.add({this, &TNTBlock::onFinishStepEvent});
    if (auto resource = spentResource()) resource->increased.add({this, &TNTBlock::addTntStep});
}

// There is no lower limit: with 0 left, another move gives -1.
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
}

void TNTBlock::explode() {
    explodedEvent.raise(this);
    if (auto resource = spentResource()) resource->modifyAmount(-resource->amount());
}

// The level's fuse, or else the moves.
InGameResource* TNTBlock::spentResource() {
    auto session = S::di<AbstractInGameCycleController>();
    if (!session) return nullptr;
    auto& resources = session->currentInGameResources();
    // Without such a resource the first one in the list pays, and with an empty list none does.
    auto fuse =
        std::ranges::find_if(resources, [](auto& one) { return !one->isMoves() && !one->isSeconds(); });
    return fuse != resources.end() ? fuse->get() : resources.empty() ? nullptr : resources.front().get();
}

}
