/*
 * Decides step by step which level is played next and keeps the whole run as JSON. beginNextLevel
 * reads what the last call left in currentLevel, the counters and passesInfo, so each result must
 * be added before the next call. In level mode a counter decides when to move on; in player mode
 * the recorded games of the current player do. save and load carry all of this over a restart.
 */
#include "level/bots/BotRunningState.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/json/JSON.h"
#include "data/entities/AbstractGEModelManager.h"

namespace game {

const BotPlayerInfo* BotRunningState::currentPlayer() const {
    return currentPlayerIndex >= 0 && currentPlayerIndex < int(players.size())
               ? &players[size_t(currentPlayerIndex)]
               : nullptr;
}

// Counts by the player's id, so ids must differ and each result must carry the right playerID.
int BotRunningState::currentPlayerPasses() const {
    auto* player = currentPlayer();
    return player ? int(std::ranges::count(passesInfo, player->id, &LevelPassInfo::playerID)) : 0;
}

int BotRunningState::totalPassesCount() const {
    int levels = int(levelPassQueue.size());
    // 10 levels with 3 games each make 30. With 4 players it takes two games for each level: 2 *
    // 10 * 4 = 80.
    return passMode == levelMode ? levels * targetLevelPass : 2 * levels * int(players.size());
}

// In level mode this also holds before the first level has begun.
bool BotRunningState::isFinished() const { return passMode == levelMode ? !currentLevel : !currentPlayer(); }

// A null level is allowed, and is how a run in level mode ends.
std::shared_ptr<LvlModel> BotRunningState::begin(std::shared_ptr<LvlModel> level) {
    currentLevelPass = 1;
    return currentLevel = std::move(level);
}

std::shared_ptr<LvlModel> BotRunningState::levelAfterCurrent() const {
    auto current = std::ranges::find(levelPassQueue, currentLevel);
    // The second half also steps forward, and runs only if the level was found. With A, B, C in
    // the queue, B gives C, and C gives null. The search stops at the first match, so a level
    // should be queued once.
    bool isLast = current == levelPassQueue.end() || ++current == levelPassQueue.end();
    return isLast ? nullptr : *current;
}

std::shared_ptr<LvlModel> BotRunningState::beginNextLevel(bool forcedNext) {
    if (levelPassQueue.empty()) return nullptr;
    // A null currentLevel means a fresh start, so in level mode the caller has to stop at the
    // first null; another call would begin again at the front.
    if (!currentLevel) {
        currentPlayerIndex = 0;
        return begin(levelPassQueue.front());
    }
    if (passMode == levelMode) {
        // The count is 1 after begin. With a target of 3, two calls raise it to 3 and give the
        // same level, and the third moves on.
        if (forcedNext || currentLevelPass >= targetLevelPass) return begin(levelAfterCurrent());
        ++currentLevelPass;
        return currentLevel;
    }
    if (!currentPlayer()) return nullptr;
    // Comes before the look at the last result: a player who has used up all games is replaced
    // even after a win.
    if (currentPlayerPasses() >= maxPlayerPasses) return selectNextPlayer();
    // The last game must be this player's own, or a win of the player before would carry this one
    // past a level.
    bool isWon =
        !passesInfo.empty() && passesInfo.back().isWin && passesInfo.back().playerID == currentPlayer()->id;
    if (!isWon) return currentLevel;
    auto next = levelAfterCurrent();
    return next ? begin(next) : selectNextPlayer();
}

std::shared_ptr<LvlModel> BotRunningState::selectNextPlayer() {
    // Steps past the last player at the end; currentPlayer is then null, which is what isFinished
    // looks for.
    ++currentPlayerIndex;
    return currentPlayer() && !levelPassQueue.empty() ? begin(levelPassQueue.front()) : nullptr;
}

void BotRunningState::save() const {
    FileWriter::writeNow(FileUtils::getSandBoxPathToFile(fileName), toJson().toString());
}

bool BotRunningState::exists() { return FileUtils::exist(fileName, FileUtils::StorageType::sandbox); }

BotRunningState BotRunningState::load(const AbstractGEModelManager& levels) {
    auto text = FileWriter::read(FileUtils::getSandBoxPathToFile(fileName));
    return fromJson(JSON::parse(text.value_or("")), levels);
}

namespace {

template<class List> JSONArray allToJson(const List& list) {
    JSONArray array;
    for (auto& one : list) array.add(one.toJson());
    return array;
}

}

// Levels are written by name alone. Several numbers and the flag go out as text, and fromJson
// turns them back.
JSONClass BotRunningState::toJson() const {
    JSONClass json;
    json["adaptivity"] = isGamePlayAdaptivity ? "True" : "False";
    json["num_passes"] = std::to_string(targetLevelPass);
    json["current_level"] = currentLevel ? currentLevel->name() : "";
    json["current_pass"] = std::to_string(currentLevelPass);
    JSONArray levels;
    for (auto& level : levelPassQueue) levels.add(level->name());
    json["levels"] = levels;
    json["passes"] = allToJson(passesInfo);
    json["players"] = allToJson(players);
    json["currentPlayer"] = currentPlayerIndex;
    json["passMode"] = passMode;
    json["maxPlayerPasses"] = maxPlayerPasses;
    json["focusGroup"] = focusGroupID;
    return json;
}

BotRunningState BotRunningState::fromJson(const JSONNode& json, const AbstractGEModelManager& levels) {
    BotRunningState state;
    state.isGamePlayAdaptivity = json["adaptivity"].asBool();
    state.targetLevelPass = json["num_passes"].asInt();
    // levelAfterCurrent compares pointers, so the manager has to give the same object here and for
    // the queue. If the level is gone, this is null and beginNextLevel starts from the front.
    state.currentLevel = levels.getModel<LvlModel>(json["current_level"].value());
    state.currentLevelPass = json["current_pass"].asInt();
    for (auto& name : json["levels"].childs())
        if (auto level = levels.getModel<LvlModel>(name.value())) state.levelPassQueue.push_back(level);
    for (auto& pass : json["passes"].childs())
        state.passesInfo.push_back(LevelPassInfo::fromJson(pass, levels));
    for (auto& player : json["players"].childs()) state.players.emplace_back(player);
    state.currentPlayerIndex = json["currentPlayer"].asInt();
    state.passMode = json["passMode"].asInt();
    state.maxPlayerPasses = json["maxPlayerPasses"].asInt();
    state.focusGroupID = json["focusGroup"].asInt();
    return state;
}

}
