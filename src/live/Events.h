// What live events tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct SinglePlayerEventStarted {
    static constexpr const char* eventName = "StartNewSinglePlayerEvent";
    std::string name;
    int startDateTime = 0, stopDateTime = 0; // Unix times
    static void describe(Describe<SinglePlayerEventStarted>&);
};

struct SinglePlayerEventStopped {
    static constexpr const char* eventName = "StopSinglePlayerEvent";
    std::string name;
    int stopDateTime = 0;
    static void describe(Describe<SinglePlayerEventStopped>&);
};

struct StreakStage {
    static constexpr const char* eventName = "StreakStage";
    std::string name;
    int newStage = 0;
    static void describe(Describe<StreakStage>&);
};

struct PiggyBankLevelComplete {
    static constexpr const char* eventName = "PiggyBankLevelComplete";
    int progress = 0; // gold in it before
    int coinsAdded = 0, coinsLose = 0;
    int quantityOfCompletedLevels = 0;
    static void describe(Describe<PiggyBankLevelComplete>&);
};

struct PiggyBankBuying {
    static constexpr const char* eventName = "PiggyBankBuying";
    int maxProgress = 0, minProgress = 0, amountOfCoins = 0;
    static void describe(Describe<PiggyBankBuying>&);
};

}
