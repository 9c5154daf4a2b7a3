#include "level/blocks/special/TNTBlock.h"

#include "core/registry/SceneComponentProvider.h"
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
    auto& resources = S::DI<AbstractInGameCycleController>()->CurrentInGameResources();
    if (resources.empty()) return;
    auto resource = resources.front().get(); // lives as long as the session
    resource->Restored.remove({this, &TNTBlock::onRestored});
    resource->Restored.add({this, &TNTBlock::onRestored});
    resource->ModifyAmount(-resource->Amount());
}

void TNTBlock::onRestored() {
    AddTntStep(S::DI<AbstractInGameCycleController>()->CurrentInGameResources().front()->Amount());
}

}
