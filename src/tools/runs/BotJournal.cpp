/*
 * Hands out the levels of a run one by one and collects how their games ended. nextLevel opens a
 * level, note appends its results, and the following nextLevel saves them before it moves on;
 * saved_ tells how many results are already in the statistics. With a data folder the constructor
 * takes up a stored state if there is one.
 */
#include "tools/runs/BotJournal.h"

#include "core/files/FileUtils.h"
#include "data/gem/BaseGEModelManager.h"
#include "engine/device/Device.h"
#include "level/bots/BotStatistics.h"
#include "tools/runs/RunFolder.h"

namespace game {

std::shared_ptr<AbstractGEModelManager> BotJournal::catalogue(const RunArguments& arguments) {
    GEModels levels;
    // Both ends belong to the range; a first beyond the last gives an empty catalogue.
    for (int level = arguments.levels.first; level <= arguments.levels.last; ++level)
        levels.push_back(std::make_shared<LvlModel>(level, std::to_string(level)));
    auto catalogue = std::make_shared<BaseGEModelManager>(std::vector{&Type::of<LvlModel>()});
    catalogue->addOrUpdateModels(Type::of<LvlModel>(), levels, true);
    return catalogue;
}

BotJournal::BotJournal(const RunArguments& arguments)
    : isKept_(!arguments.data.empty()), levels_(catalogue(arguments)) {
    state_.levelPassQueue = levels_->getModels<LvlModel>();
    state_.targetLevelPass = std::max(1, arguments.bot.games);
    state_.isGamePlayAdaptivity = !arguments.levels.karma.empty() || arguments.levels.adaptivity;
    if (!isKept_) return;
    // Set before the file calls below, so that they work in the folder of this run.
    Device::facts().dataFolder = arguments.data;
    if (!RunFolder::isOf(arguments.data, arguments.command)) {
        FileUtils::deleteFile(BotRunningState::fileName, FileUtils::StorageType::sandbox);
        auto games = FileUtils::getSandBoxPathToFile(BotStatistics::statisticsName);
        std::error_code isMissing;
        // With the error code rename doesn't throw when there are no earlier games to move.
        std::filesystem::rename(games, games.string() + ".old", isMissing);
        RunFolder::claim(arguments.data, arguments.command);
    }
    if (!BotRunningState::exists()) return;
    // The stored state replaces everything set above, the level queue included. Its games count as
    // saved, or they would be added a second time.
    state_ = BotRunningState::load(*levels_);
    saved_ = state_.passesInfo.size();
}

std::optional<int> BotJournal::nextLevel() {
    if (isKept_ && state_.currentLevel && saved_ < state_.passesInfo.size()) save();
    auto level = state_.beginNextLevel(true);
    if (level) return level->id;
    if (isKept_) {
        BotStatistics::draw(state_.passesInfo);
        // Without this the next start would take up a run that has ended.
        FileUtils::deleteFile(BotRunningState::fileName, FileUtils::StorageType::sandbox);
    }
    return {};
}

void BotJournal::note(const std::vector<BotGame::Result>& games) {
    for (auto& game : games) {
        // 18 of 24 moves give 0.75. Against the clock movesTotal is 0, and the check avoids
        // dividing by it.
        float spent = game.movesTotal ? float(game.moves) / float(game.movesTotal) : 0;
        state_.passesInfo.push_back({.level = state_.currentLevel,
                                     .isWin = game.isWon,
                                     .errorMsg = game.isFaulty ? "the game was faulty" : "",
                                     .progress = game.progress,
                                     .resourceSpent = spent,
                                     .resourceTotal = game.movesTotal});
    }
}

void BotJournal::save() {
    // The games of a level come in one batch, so its passes are marked as done before the state is
    // written.
    state_.currentLevelPass = state_.targetLevelPass;
    // Only what is new goes out: with 10 saved and 15 noted, the last 5.
    BotStatistics::add({state_.passesInfo.begin() + std::ptrdiff_t(saved_), state_.passesInfo.end()});
    saved_ = state_.passesInfo.size();
    state_.save();
}

}
