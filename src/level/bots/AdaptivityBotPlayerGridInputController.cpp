/*
 * Takes the bot's moves from Adaptivity, which answers through an event. One call of
 * computeShuffle starts the computation and returns nothing, onMove stores the result in answer_,
 * and a later call hands it out. The flag isComputing_ keeps a second request from starting
 * meanwhile.
 */
#include "level/bots/AdaptivityBotPlayerGridInputController.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(AdaptivityBotPlayerGridInputController) { d.base<BotPlayerGridInputController>(); }

void AdaptivityBotPlayerGridInputController::init(Ref<FMInGameCycleController> session) {
    BotPlayerGridInputController::init(session);
    adaptivity_ = Adaptivity::create(session, false);
    adaptivity_->bestPlayerMoveComputed.add({this, &AdaptivityBotPlayerGridInputController::onMove});
}

std::optional<ShuffleDescription> AdaptivityBotPlayerGridInputController::computeShuffle() {
    if (inGameCycleController->currentInGameState() != InGameState::resumed || isComputing_) return {};
    if (answer_) {
        auto answer = std::exchange(answer_, {});
        // The board may have changed since the move was computed. A late answer is dropped, and a
        // new one is requested in this same call.
        bool isLate = somethingLockedNear(*answer->sourceCellPosition) ||
                      somethingLockedNear(*answer->targetCellPosition);
        if (!isLate) return answer;
    }
    // Set before the request: if onMove came within that call, setting it afterwards would block
    // all further requests.
    isComputing_ = true;
    adaptivity_->computeBestPlayerMove(randomStepChance);
    return {};
}

void AdaptivityBotPlayerGridInputController::onMove(std::optional<simulation::Move> move) {
    // Cleared even when there is no move, so that the next computeShuffle can ask again.
    isComputing_ = false;
    if (!move) return DebugConsole::log("No moves possible", LogType::Warning);
    auto& sector = inGameCycleController->grid()->currentSector();
    auto source = sector.getCellPosition(move->c1, move->r1),
         target = sector.getCellPosition(move->c2, move->r2);
    if (source && target) answer_ = {source, target, {}, false};
}

bool AdaptivityBotPlayerGridInputController::somethingLockedNear(const CellPosition& position) const {
    return std::ranges::any_of(
        inGameCycleController->grid()->currentSector().allCellPositionList(), [&](auto& other) {
            IntVector2 way = IntVector2(*other) - IntVector2(position);
            // Counts steps along rows and columns, and includes the place itself at 0. With a
            // radius of 2, an offset of (1, 1) is near and (2, 1) is not.
            return std::abs(way.x) + std::abs(way.y) <= nearbyLockRadius &&
                   (other->isLock() || (other->block() && other->block()->isCollapsing()));
        });
}

}
