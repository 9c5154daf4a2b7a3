/*
 * Gives the fields of each live event the keys under which they are described. The keys are text
 * of their own, so renaming a member leaves them as they are, while changing a key changes what
 * the event tells.
 */
#include "live/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(SinglePlayerEventStarted) {
    // Two things share this word: the key "eventName" carries the member `name`, while the static
    // member eventName is the title of the message itself and isn't among the fields.
    d.field("eventName", &SinglePlayerEventStarted::name);
    d.field("startDateTime", &SinglePlayerEventStarted::startDateTime);
    d.field("stopDateTime", &SinglePlayerEventStarted::stopDateTime);
    d.field("startLevel", &SinglePlayerEventStarted::startLevel);
}
DESCRIBE(SinglePlayerEventStopped) {
    d.field("eventName", &SinglePlayerEventStopped::name);
    d.field("stopDateTime", &SinglePlayerEventStopped::stopDateTime);
    // Optional, like endLevel, so it may be without a value.
    d.field("completedOrders", &SinglePlayerEventStopped::completedOrders);
    d.field("endLevel", &SinglePlayerEventStopped::endLevel);
}

DESCRIBE(JuiceBarInGameFinished) {
    d.field("amountUsedBoosters", &JuiceBarInGameFinished::amountUsedBoosters);
    d.field("amountBuyedMoves", &JuiceBarInGameFinished::amountBuyedMoves);
    d.field("inGameResult", &JuiceBarInGameFinished::inGameResult);
    // Described as one string, although its content is structured.
    d.field("collectedData", &JuiceBarInGameFinished::collectedData);
}

DESCRIBE(CocktailRewardEvent) { d.field("product", &CocktailRewardEvent::product); }

DESCRIBE(StreakStage) {
    d.field("eventName", &StreakStage::name);
    // The one key here written with an underscore; the member is newStage.
    d.field("new_stage", &StreakStage::newStage);
}

DESCRIBE(StreakRewardCollected) {
    d.field("eventName", &StreakRewardCollected::name);
    d.field("stage", &StreakRewardCollected::stage);
}

DESCRIBE(PiggyBankLevelComplete) {
    // Filled with the gold from before the level, so coinsAdded isn't yet part of it.
    d.field("progress", &PiggyBankLevelComplete::progress);
    d.field("coinsAdded", &PiggyBankLevelComplete::coinsAdded);
    d.field("coinsLose", &PiggyBankLevelComplete::coinsLose);
    d.field("quantityOfCompletedLevels", &PiggyBankLevelComplete::quantityOfCompletedLevels);
}
DESCRIBE(PiggyBankBuying) {
    d.field("maxProgress", &PiggyBankBuying::maxProgress);
    d.field("minProgress", &PiggyBankBuying::minProgress);
    d.field("amountOfCoins", &PiggyBankBuying::amountOfCoins);
}

}
