// What happens in a level; core/eventbus/GameEvents.h says how it is told. The scenarios of a level raise how it begins
// and ends.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

struct SessionEvent {
    int lvlId = 0, lastLvlNumber = 0;
    static void describe(Describe<SessionEvent>&);
};

struct SessionStarted : SessionEvent {
    static constexpr const char* eventName = "enterInIngame";
};

struct SessionResumed : SessionEvent { // for the first time: the player may move
    static constexpr const char* eventName = "firstInGameResume";
    std::shared_ptr<LvlModel> lvl;
    static void describe(Describe<SessionResumed>&);
};

struct StepFinished : SessionEvent { // a move or a boost
    static constexpr const char* eventName = "nextStep";
    std::shared_ptr<LvlModel> lvl;
    int count = 0; // of those before
    static void describe(Describe<StepFinished>&);
};

struct InGameResourceRestored { // moves, seconds or a fuse had run out
    static constexpr const char* eventName = "InGameResourceRestored";
    std::string name;
    static void describe(Describe<InGameResourceRestored>&);
};

struct BoostUsed {
    static constexpr const char* eventName = "BoostSwitcher.boostUsing";
    std::string boostName, lvlTitle = {};
    bool isPreInGameBoost = false, isAutoActivatedBoost = false;
    int amount = 0; // of its resource; 0 while that is unlimited
    static void describe(Describe<BoostUsed>&);
};

struct BoostClicked { // the player wants it, and may have none
    static constexpr const char* eventName = "BoostSwitcher.boostClick";
    std::string boostName, lvlTitle = {};
    bool isPreInGameBoost = false, isAutoActivatedBoost = false;
    static void describe(Describe<BoostClicked>&);
};

struct BlobEvent { // of a bubble over the board
    std::string lvlTitle, blobType, blobName, controllerType, controllerName;
    static void describe(Describe<BlobEvent>&);
};

struct BlobDisplayed : BlobEvent {
    static constexpr const char* eventName = "InGameBlob.show";
};

struct BlobHidden : BlobEvent {
    static constexpr const char* eventName = "InGameBlob.hide";
};

struct LevelEvent {
    std::string lvlTitle, episodeName;
    int currentScore = 0, difficulty = 0; // this game has no score
    bool isMainSeason = false;
    std::optional<int> questStars = {}; // that the player has
    std::optional<bool> doNotTrack = {};
    static void describe(Describe<LevelEvent>&);
};

struct LevelStarted : LevelEvent { // with the first move
    static constexpr const char* eventName = "StartScenario.startLvl";
    std::string episodeTitle;
    static void describe(Describe<LevelStarted>&);
};

struct LevelWon : LevelEvent {
    static constexpr const char* eventName = "WinScenario.win";
    bool isFirstLevelComplete = false;
    std::optional<int> currentStarCount = {};
    std::optional<int> movesLeft = {}; // when the goals were met; seconds against the clock
    static void describe(Describe<LevelWon>&);
};

struct LevelLost : LevelEvent {
    static constexpr const char* eventName = "LoseScenario.lose";
    double progress = 0;                   // the share of the goals
    std::vector<std::string> reasons = {}; // the resources that have run out
    static void describe(Describe<LevelLost>&);
};

struct LevelLeft : LevelLost { // before its end
    static constexpr const char* eventName = "LoseScenario.prematureExit";
};

}
