/*
 * Keeps a counter that rises to fullPeriod, where the bite changes the player's moves by
 * deltaStep. startStep drives it and damage resets it; gotDamage_ carries a hit over to the next
 * step.
 */
#include "level/blocks/special/SharkBlock.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellPosition.h"
#include "level/goals/InGameResource.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(SharkBlock) { d.base<Block>().implements<ICountdown>().tag(elementType, "sharpBlock"); }

int SharkBlock::fullPeriod() const {
    auto& model = static_cast<const SharkBlockModel&>(*blockModel);
    return model.period + model.stunDuration;
}

void SharkBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    auto& shark = static_cast<const SharkBlockModel&>(*blockModel);
    // Starts past the stun part: with period 3, stun 2 and nothing added, the counter is 2 of 5
    // and the countdown shows 3.
    counter_ = shark.stunDuration + shark.startStepAddingCounterValue;
    gotDamage_ = true;
    lastStep_ = -1;
    bites.clear();
    if (auto session = S::di<AbstractInGameCycleController>())
        session->startStep.add({this, &SharkBlock::onStartStepEvent});
}

bool SharkBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    // Goes back to before the stun part, so in the same example the countdown shows 5, against 3
    // after a bite.
    counter_ = 0;
    gotDamage_ = true;
    onBlockDataChanged();
    return Block::damage(type, makeCarpet, isSilent);
}

// The board also comes to rest without a move.
void SharkBlock::onStartStepEvent() {
    auto session = S::di<AbstractInGameCycleController>();
    bool isWatching = cellPosition && cellPosition->isInActiveSector();
    // A startStep that repeats the last step number ends here, before it can use up gotDamage_.
    if (!isWatching || std::exchange(lastStep_, session->currentStep()) == session->currentStep()) return;
    // The first step after a hit or a new model isn't counted.
    if (std::exchange(gotDamage_, false)) return;
    if (++counter_ >= fullPeriod()) {
        auto& shark = static_cast<const SharkBlockModel&>(*blockModel);
        counter_ = shark.stunDuration;
        bites.raise(this);
        session->confirmActivityFor(0.4); // the player may have no move left
        if (auto* moves = InGameResource::movesOf(session->currentInGameResources()))
            moves->modifyAmount(shark.deltaStep);
        else
            DebugConsole::log("shark: targetResource == null");
    }
    onBlockDataChanged();
}

}
