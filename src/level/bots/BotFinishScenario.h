// Notes how a bot's game ended, won, lost or broken off by an error, in "bot_stat.csv".
#pragma once

#include "engine/base/Log.h"
#include "level/bots/LevelPassInfo.h"
#include "level/session/BaseInGameStateObserverElement.h"

namespace game {

class BotFinishScenario : public BaseInGameStateObserverElement {
public:
    bool isLoadNextLevelOnException = true;

    LevelPassInfo setLevelPassInfo(const std::string& errorMsg) const; // of the game as it stands
    void loadNextLevel() const;                                        // by way of the lobby

    void onCreate() override;
    static void describe(Describe<BotFinishScenario>&);

protected:
    void onGameWin() override { setLevelPassInfo(""); }
    void onGameLoss() override { setLevelPassInfo(""); }

private:
    void onLog(const std::string& msg, const std::string& stackTrace, engine::Log::Level type);
    void onError(const std::string& error);

    bool isBroken_ = false;
};

}
