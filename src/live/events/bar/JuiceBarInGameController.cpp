/*
 * Adds statistics to the counting of a level: boosters and restorations are counted from
 * activation on, and one message with the result goes out when the level is won or lost.
 */
#include "live/events/bar/JuiceBarInGameController.h"

#include "live/Events.h"

namespace game {

DESCRIBE(JuiceBarInGameController) { d.base<CollectEventInGameController>(); }

void JuiceBarInGameController::onActivateEvent() {
    CollectEventInGameController::onActivateEvent();
    amountUsedBoosters_ = amountBuyedMoves_ = 0;
    listen<InGameResourceRestored>({this, &JuiceBarInGameController::onRestored});
    listen<BoostUsed>({this, &JuiceBarInGameController::onBoostUsed});
}

void JuiceBarInGameController::winLevel(const LevelWon& event) {
    // A copy, taken before the base class handles the win, so the message holds the amounts from
    // before that. After a loss they are read afterwards.
    auto collected = eventController()->temporaryCollectedData;
    CollectEventInGameController::winLevel(event);
    tell("win", collected);
}

void JuiceBarInGameController::loseLevel(const LevelLost& event) {
    CollectEventInGameController::loseLevel(event);
    tell("lose", eventController()->temporaryCollectedData);
}

void JuiceBarInGameController::tell(const std::string& inGameResult,
                                    const std::map<std::string, int>& collected) const {
    JSONClass data;
    // Amounts travel as text under the name of their view.
    for (auto& [view, amount] : collected) data.add(view, Text::toText(amount));
    notify(JuiceBarInGameFinished{amountUsedBoosters_, amountBuyedMoves_, inGameResult, data.toString()});
}

}
