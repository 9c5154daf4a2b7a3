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
    step_ = static_cast<const TntBlockModel&>(*blockModel).StepCount;
    if (auto session = S::DI<AbstractInGameCycleController>())
        session->FinishStepEvent.add({this, &TNTBlock::OnFinishStepEvent});
}

void TNTBlock::SetStep(int step) {
    step_ = step;
    OnBlockDataChanged();
}

void TNTBlock::OnFinishStepEvent(UserIntervention intervention) {
    auto session = S::DI<AbstractInGameCycleController>();
    if (intervention != UserIntervention::gridModification ||
        session->CurrentGameResult() != GameResult::unknown)
        return;
    SetStep(step_ - 1);
    if (step_ < 1) OnExplosion();
}

void TNTBlock::OnExplosion() {
    explodedEvent.raise(this);
    auto resource = spentResource();
    if (!resource) return;
    resource->Restored.remove({this, &TNTBlock::onRestored});
    resource->Restored.add({this, &TNTBlock::onRestored});
    resource->ModifyAmount(-resource->Amount());
}

void TNTBlock::onRestored() { AddTntStep(spentResource()->Amount()); }

// The level's fuse, or else the moves.
InGameResource* TNTBlock::spentResource() {
    auto& resources = S::DI<AbstractInGameCycleController>()->CurrentInGameResources();
    auto fuse =
        std::ranges::find_if(resources, [](auto& one) { return !one->IsMoves() && !one->IsSeconds(); });
    return fuse != resources.end() ? fuse->get() : resources.empty() ? nullptr : resources.front().get();
}

}
