#include "level/blocks/special/SharkBlock.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/AbstractInGameCycleController.h"
#include "level/session/InGameResource.h"
#include "level/session/grid/CellPosition.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(SharkBlock) { d.base<Block>().implements<ICountdown>(); }

int SharkBlock::FullPeriod() const {
    auto& model = static_cast<const SharkBlockModel&>(*blockModel);
    return model.Period + model.StunDuration;
}

void SharkBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    auto& shark = static_cast<const SharkBlockModel&>(*blockModel);
    counter_ = shark.StunDuration + shark.StartStepAddingCounterValue;
    gotDamage_ = true;
    lastStep_ = -1;
    Bites.clear();
    if (auto session = S::DI<AbstractInGameCycleController>())
        session->StartStep.add({this, &SharkBlock::OnStartStepEvent});
}

bool SharkBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    counter_ = 0;
    gotDamage_ = true;
    OnBlockDataChanged();
    return Block::damage(type, makeCarpet, isSilent);
}

// The board also comes to rest without a move.
void SharkBlock::OnStartStepEvent() {
    auto session = S::DI<AbstractInGameCycleController>();
    bool isWatching = cellPosition && cellPosition->isInActiveSector();
    if (!isWatching || std::exchange(lastStep_, session->CurrentStep()) == session->CurrentStep()) return;
    if (std::exchange(gotDamage_, false)) return;
    if (++counter_ >= FullPeriod()) {
        auto& shark = static_cast<const SharkBlockModel&>(*blockModel);
        counter_ = shark.StunDuration;
        Bites.raise(this);
        session->ConfirmActivityFor(0.4); // the player may have no move left
        auto& resources = session->CurrentInGameResources();
        auto moves = std::ranges::find_if(resources, [](auto& resource) { return resource->IsMoves(); });
        if (moves != resources.end())
            (*moves)->ModifyAmount(shark.DeltaStep);
        else
            DebugConsole::Log("shark: targetResource == null");
    }
    OnBlockDataChanged();
}

}
