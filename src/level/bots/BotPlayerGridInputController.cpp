/*
 * Keeps the session for the bots built on this class and can check the board at the start of each
 * step. Subclasses that override init must call this one, or they have no session to read.
 */
#include "level/bots/BotPlayerGridInputController.h"

namespace game {

DESCRIBE(BotPlayerGridInputController) {
    d.base<Scriptlet>();
    d.field("isThrowExceptionOnHoleyGrid", &BotPlayerGridInputController::isThrowExceptionOnHoleyGrid);
    d.field("RandomStepChance", &BotPlayerGridInputController::randomStepChance);
}

void BotPlayerGridInputController::init(Ref<FMInGameCycleController> session) {
    inGameCycleController = std::move(session);
    inGameCycleController->startStep.add({this, &BotPlayerGridInputController::onStartStep});
}

void BotPlayerGridInputController::onStartStep() {
    if (!isThrowExceptionOnHoleyGrid) return;
    // Only the current sector is checked, and places without a cell may be empty.
    for (auto& position : inGameCycleController->grid()->currentSector().allCellPositionList())
        if (position->hasCell() && !position->block()) throw Error("Holey grid");
}

}
