// Which level the bots play next. Either each level is played so many times, or each player goes through all of them and
// tries a lost one again. Saved between levels, so that a run that breaks off goes on.
//
//   while (auto level = state.beginNextLevel()) { state.passesInfo.push_back(play(*level)); state.save(); }
#pragma once

#include "level/bots/BotPlayerInfo.h"
#include "level/bots/LevelPassInfo.h"

namespace game {

class BotRunningState {
public:
    static constexpr const char* fileName = "bot_state.json";
    enum PassMode { levelMode, playerMode };

    bool isGamePlayAdaptivity = false; // new blocks suit the player
    std::vector<std::shared_ptr<LvlModel>> levelPassQueue;
    int targetLevelPass = 1; // games of each level, in level mode
    std::vector<BotPlayerInfo> players;
    int currentPlayerIndex = 0;
    std::shared_ptr<LvlModel> currentLevel; // null before the first and after the last
    int currentLevelPass = 0;               // from 1
    int passMode = levelMode;
    std::vector<LevelPassInfo> passesInfo; // so far
    int maxPlayerPasses = 0;               // games of each player, in player mode
    int focusGroupID = 0;

    const BotPlayerInfo* currentPlayer() const; // null after the last
    int currentPlayerPasses() const;
    int totalPassesCount() const; // in player mode an estimate
    bool isFinished() const;

    // Null when the run is over. `forcedNext` leaves out what is missing at this level; players don't.
    std::shared_ptr<LvlModel> beginNextLevel(bool forcedNext = false);
    std::shared_ptr<LvlModel> selectNextPlayer();

    // In the player's folder. Levels are found by their names; one that is gone is left out.
    void save() const;
    static bool exists();
    static BotRunningState load(const AbstractGEModelManager& levels);
    JSONClass toJson() const;
    static BotRunningState fromJson(const JSONNode& json, const AbstractGEModelManager& levels);

private:
    std::shared_ptr<LvlModel> begin(std::shared_ptr<LvlModel> level);
    std::shared_ptr<LvlModel> levelAfterCurrent() const;
};

}
