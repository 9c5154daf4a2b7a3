/*
 * Records a bot's game when it is won or lost, or when an error is logged. The first two go
 * straight to setLevelPassInfo, which builds the record, adds it to the statistics and logs it. An
 * error takes a longer way: onLog posts its text, and onError then records it and leaves for the
 * lobby.
 */
#include "level/bots/BotFinishScenario.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Workers.h"
#include "engine/scene/Time.h"
#include "level/bots/BotStatistics.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

DESCRIBE(BotFinishScenario) {
    d.base<BaseInGameStateObserverElement>();
    d.field("isLoadNextLevelOnException", &BotFinishScenario::isLoadNextLevelOnException);
}

void BotFinishScenario::onCreate() { listen(Log::received, {this, &BotFinishScenario::onLog}); }

LevelPassInfo BotFinishScenario::setLevelPassInfo(const std::string& errorMsg) const {
    LevelPassInfo pass{.level = inGameCycleController->currentLvl(),
                       .isWin = inGameCycleController->currentGameResult() == GameResult::win,
                       .scores = float(inGameCycleController->currentScore()),
                       .errorMsg = errorMsg,
                       .progress = inGameCycleController->progress()};
    // Without a moves resource both numbers keep their defaults.
    if (auto* moves = InGameResource::movesOf(inGameCycleController->currentInGameResources())) {
        pass.resourceTotal = moves->inGameResourceModel->startAmount();
        // Bought ones are among them. The end of a won level spends those that the player had left.
        int all = moves->amount() + moves->totalSpent();
        // With 20 moves at the start and 5 bought, all is 25, and a win at step 10 gives 0.4.
        // Steps are used because totalSpent also holds the moves spent after the win; max avoids a
        // division by 0.
        pass.resourceSpent = float(inGameCycleController->currentStep()) / float(std::max(1, all));
    }
    BotStatistics::add({pass});
    DebugConsole::log(pass.toJson().toString());
    return pass;
}

void BotFinishScenario::loadNextLevel() const {
    inGameCycleController->finishGame();
    // Puts time back to normal speed, so that a faster game doesn't carry over into the lobby.
    Time::setScale(1);
    if (auto scenes = D::i<IGameSceneLoader>()) scenes->loadLobby();
}

// On whatever thread the error happened.
void BotFinishScenario::onLog(const std::string& msg, const std::string& stackTrace, Log::Level type) {
    if (!isLoadNextLevelOnException || type == Log::Level::Log || type == Log::Level::Warning) return;
    // The session is left alone here, because this may be another thread; the text is copied into
    // the task.
    Workers::post({this, [this, error = "msg:" + msg + " stackTrace:" + stackTrace] { onError(error); }});
}

void BotFinishScenario::onError(const std::string& error) {
    // Only the first error gets through, so those that follow from it, or from leaving the level,
    // add no second record.
    if (std::exchange(isBroken_, true) || !inGameCycleController) return;
    setLevelPassInfo(error);
    loadNextLevel();
}

}
