/*
 * Gives the model's moves to the player when the block is destroyed during play. onDestroy raises
 * sent and starts deliver, which waits for the flight and then adds the moves to the win steps or
 * to the moves resource.
 */
#include "level/blocks/obstacles/MovesChangeBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/InGameResource.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(MovesChangeBlock) { d.base<Block>().tag(elementType, "movesChangeBlock"); }

namespace {

// Takes the number by value and stands outside the class, so it can finish after the block is
// gone.
Steplet deliver(Ref<AbstractInGameCycleController> session, int moves) {
    constexpr double seconds = MovesChangeBlock::pauseBeforeFly + MovesChangeBlock::flight;
    // The pause and the flight make 1.1 seconds, and activity is confirmed for 1.2, so it still
    // lasts when the moves are added.
    session->confirmActivityFor(seconds + 0.1); // the last move may be spent
    co_yield Seconds{seconds};
    // Read after the wait, because the result may have become preWin during the flight.
    if (session->currentGameResult() == GameResult::preWin)
        session->setWinStepCount(session->winStepCount() + moves);
    else if (auto* resource = InGameResource::movesOf(session->currentInGameResources()))
        resource->modifyAmount(moves);
}

}

int MovesChangeBlock::movesChange() const {
    return static_cast<const MovesChangeBlockModel&>(*blockModel).movesChange;
}

void MovesChangeBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    sent.clear();
}

void MovesChangeBlock::onDestroy(bool isSilent) {
    auto session = S::di<AbstractInGameCycleController>();
    auto result = session->currentGameResult();
    if (session->currentInGameState() == InGameState::resumed && // not while the board is built
        (result == GameResult::unknown || result == GameResult::preWin)) {
        sent.raise();
        // Runs on BonusEffects, because this block is being destroyed and can't carry the wait.
        S::di<BonusEffects>()->startSteplet(deliver(session, movesChange()));
    }
    Block::onDestroy(isSilent);
}

}
