// What live events tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

// A live event begins for the player. Like the other structs here it is plain data: fill in the
// members, and describe() pairs them with their keys.
struct SinglePlayerEventStarted {
    // The title of the message, the same for each instance; which live event is meant stands in
    // `name`.
    static constexpr const char* eventName = "StartNewSinglePlayerEvent";
    std::string name;
    int startDateTime = 0, stopDateTime = 0; // Unix times
    // Empty until set, so an unknown level differs from level 0.
    std::optional<int> startLevel = {};      // of the player
    static void describe(Describe<SinglePlayerEventStarted>&);
};

// The counterpart of SinglePlayerEventStarted; the same `name` in both ties them together.
struct SinglePlayerEventStopped {
    static constexpr const char* eventName = "StopSinglePlayerEvent";
    std::string name;
    int stopDateTime = 0;
    // Empty means not told, which is not the same as no orders completed.
    std::optional<int> completedOrders = {}, endLevel = {};
    static void describe(Describe<SinglePlayerEventStopped>&);
};

// A level was played while the juice bar was open.
struct JuiceBarInGameFinished {
    // Begins with a small letter, unlike the other titles here, so mind the case when comparing.
    static constexpr const char* eventName = "juiceBarInGameFinished";
    int amountUsedBoosters = 0, amountBuyedMoves = 0;
    std::string inGameResult;  // win, lose
    // JSON kept as text, with the counts in quotes too.
    std::string collectedData; // {"redBlock": "35"}
    static void describe(Describe<JuiceBarInGameFinished>&);
};

struct CocktailRewardEvent {
    static constexpr const char* eventName = "CocktailRewardEvent";
    std::string product;
    static void describe(Describe<CocktailRewardEvent>&);
};

// A streak has come to another stage; StreakRewardCollected tells of the use of its reward.
struct StreakStage {
    static constexpr const char* eventName = "StreakStage";
    std::string name;
    // Described under the key "new_stage".
    int newStage = 0;
    static void describe(Describe<StreakStage>&);
};

struct StreakRewardCollected { // a level begins with what the streak brings
    static constexpr const char* eventName = "StreakRewardCollected";
    std::string name;
    int stage = 0;
    static void describe(Describe<StreakRewardCollected>&);
};

struct PiggyBankLevelComplete {
    static constexpr const char* eventName = "PiggyBankLevelComplete";
    // With 100 in it and 20 added, this stays 100 and coinsAdded is 20.
    int progress = 0; // gold in it before
    int coinsAdded = 0, coinsLose = 0;
    int quantityOfCompletedLevels = 0;
    static void describe(Describe<PiggyBankLevelComplete>&);
};

// Tells of a purchase, with the bounds of the progress beside the coins.
struct PiggyBankBuying {
    static constexpr const char* eventName = "PiggyBankBuying";
    int maxProgress = 0, minProgress = 0, amountOfCoins = 0;
    static void describe(Describe<PiggyBankBuying>&);
};

}
