// What the screens around a level tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "data/Events.h"
#include "level/Events.h"

namespace game {

struct LevelPaid : ResourceEvent {
    static constexpr const char* eventName = "StartScenario.startMods";
    LevelPaid(std::string resource = "", int change = 0)
        : ResourceEvent(std::move(resource), change, "startedGame") {}
};

struct LevelRewarded : ResourceEvent {
    static constexpr const char* eventName = "WinScenario.WinRewards";
    LevelRewarded(std::string resource = "", int change = 0)
        : ResourceEvent(std::move(resource), change, "winReward") {}
};

struct AwardTaken {
    static constexpr const char* eventName = "NewAward.GetAward";
    std::string awardProductName;
    int64_t popupOpenID = 0; // when the popup that gave it was opened, in Unix time
    static void describe(Describe<AwardTaken>&);
};

struct FreeBoosterTaken : ResourceEvent {
    static constexpr const char* eventName = "fortuneReward";
    FreeBoosterTaken(std::string resource = "", int change = 0)
        : ResourceEvent(std::move(resource), change, "freeResource") {}
};

struct WonLevelClosed : LevelEvent {
    static constexpr const char* eventName = "WinScenario.clickOnNextLvlBtn";
};

struct ProceededToNextLevel { // from the popup of the win
    static constexpr const char* eventName = "ProceededToNextLevel";
};

struct OfferDeclined : LevelEvent { // to go on with a lost level
    static constexpr const char* eventName = "LoseScenario.clickOnCloseBtnOnPreLosePopup";
};

struct LostLevelReplayed : LevelEvent {
    static constexpr const char* eventName = "LoseScenario.clickOnReplayBtn";
};

struct LostLevelClosed : LevelEvent {
    static constexpr const char* eventName = "LoseScenario.clickOnExitBtn";
};

}
