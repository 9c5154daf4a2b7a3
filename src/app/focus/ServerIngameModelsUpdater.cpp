/*
 * Fetches newer boards for the levels of the player's focus group and puts them into the catalogue
 * and its database. work() runs for good: each pass of loadAll() asks for the server's list if
 * there is none, sorts what is needed into a queue and gives the entries to load() one after
 * another. A failed request or save ends the pass with false, and work() drops the list and
 * pauses. Otherwise it sleeps until a finished level or restartLoading() sets a flag. List, queue,
 * refusals and flags are members that these routines share.
 */
#include "app/focus/ServerIngameModelsUpdater.h"

#include "app/focus/FocusGroupController.h"
#include "app/focus/QuietMoment.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/HardTaskManager.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "core/util/Guid.h"
#include "data/entities/AbstractGEManager.h"
#include "data/gem/DatabaseVersions.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "data/sqlite/DBFileNames.h"
#include "data/sqlite/SqliteDatabaseManager.h"
#include "engine/base/Awaited.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/InGameGEModelManager.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"
#include "models/ingame/LevelMender.h"
#include "net/AsyncServerRequest.h"
#include "net/InGameFocusGroupUpdatingServerApi.h"

namespace game {

namespace {

constexpr int otherSeason = 5; // its weight

int focusGroup() { return UserProfileController::profile().focusGroup().levelsFocusGroup; }
std::string condition() { return "focusGroup_" + std::to_string(focusGroup()); }

bool isOfMainSeason(const LvlModel& level) {
    auto episode = level.episode();
    auto season = episode ? episode->season() : nullptr;
    return season && season->isMain();
}

// The number is the last available level's name. A name that isn't a number gives 0, and then no
// numbered level counts as already passed.
int currentLevel() {
    auto level = RuxaLevelManager::instance()->getLastAvailableLevel();
    return level ? Text::parse<int>(level->name()).value_or(0)
                 : UserProfileController::profile().maximalWonLevel();
}

struct ReadBoard {
    std::shared_ptr<InGameModel> board; // null: it can't be read
    std::string fault;                  // the first one, or none
};

// Has three outcomes: no board and a fault, a board with its first fault, which load() may have
// mended, or a board with an empty fault. Exceptions become faults here, so the waiting routine
// gets an answer in any case.
ReadBoard readBoard(const std::string& text, bool isMainSeason) {
    try {
        auto board = JSON::isWhole(text) ? InGameModelJsonStrategy::read(JSONNode::parse(text)) : nullptr;
        if (!board) return {nullptr, "it can't be read"};
        auto faults = InGameModelValidator::validateModel(*board, isMainSeason).errors;
        return {board, faults.empty() ? "" : faults[0].toString()};
    } catch (const std::exception& error) {
        return {nullptr, error.what()};
    }
}

}

DESCRIBE(ServerIngameModelsUpdater) { d.implements<IStartService>().creates<IStartService>(); }

void ServerIngameModelsUpdater::make() {
    ComponentProvider::registerComponent<ServerIngameModelsUpdater>(shared_from_this());
    api_ = serverApi<InGameFocusGroupUpdatingServerApi>();
    if (!api_) return;
    // Just the flag: the list stays, and the next pass picks from it anew for the player's new
    // position.
    UserProfileController::profile().levelDataAdded.add({this, [this] { isLevelFinished_ = true; }});
    D::i<FocusGroupController>()->focusGroupChanged().add({this, &ServerIngameModelsUpdater::restartLoading});
    work_ = StepletRunner::immortalInstance()->runSteplet(work());
}

// Without the list the next pass has to ask the server again. The flag ends the running queue
// after the entry in hand, or wakes work() from its sleep.
void ServerIngameModelsUpdater::restartLoading() {
    levels_ = nullptr;
    shouldRestart_ = true;
}

// The queue is sorted by season weight, so the first entry above 0 means that the main season is
// through. With weights 0, 0, 5 that is so from index 2 on; an empty queue counts as loaded.
bool ServerIngameModelsUpdater::isMainSeasonLoaded() const {
    return loadingIndex_ >= loadingQueueSize() || loadingQueue_[loadingIndex_].seasonWeight > 0;
}

Steplet ServerIngameModelsUpdater::work() {
    auto isReady = [] {
        return D::i<FocusGroupController>()->isLoaded() && UserProfileController::profile().modelLoaded() &&
               RuxaLevelManager::instance() && RuxaLevelManager::instance()->isLoaded();
    };
    while (!isReady()) co_yield nullptr;
    // Fetched after the wait, when the catalogue's levels are loaded. The other methods use it
    // without a check.
    modelManager_ =
        std::dynamic_pointer_cast<InGameGEModelManager>(D::i<AbstractGEManager>()->getModelManager());
    for (;;) {
        // Cleared before the pass and not after it, so a level finished during the pass brings on
        // another one at once.
        shouldRestart_ = isLevelFinished_ = false;
        isLoading_ = true;
        Steplet pass = loadAll();
        co_yield pass;
        isLoading_ = false;
        // The pass is kept in a variable because its last yielded value tells how it went. After a
        // failure the list is asked for anew, too.
        if (!pass.current().as<bool>()) {
            levels_ = nullptr;
            co_yield RealSeconds{restartLoadingInterval};
            continue;
        }
        while (!shouldRestart_ && !isLevelFinished_) co_yield nullptr;
    }
}

Steplet ServerIngameModelsUpdater::loadAll() {
    if (levels_ == nullptr) {
        AsyncServerRequest list(
            [&](const ServerApiCallbacks& callbacks) { api_->getAdaptationsList(focusGroup(), callbacks); });
        co_yield list;
        if (list.hasError()) {
            co_yield false;
            co_return;
        }
        levels_ = list.response();
    }
    fillLoadingQueue();
    // A restart leaves the rest of the queue alone but still ends with true, so work() begins
    // again without the pause for failures.
    for (loadingIndex_ = 0; loadingIndex_ < loadingQueueSize() && !shouldRestart_; ++loadingIndex_) {
        Steplet one = load(loadingQueue_[loadingIndex_]);
        co_yield one;
        if (one.current().as<bool>()) continue;
        co_yield false;
        co_return;
    }
    // Boards are removed only after a queue that was worked through to its end. A pass that found
    // nothing newer removes and tells nothing.
    if (!loadingQueue_.empty() && !shouldRestart_) {
        removeUnusedBoards();
        onSuccessfullyLoaded.raise();
    }
    co_yield true;
}

void ServerIngameModelsUpdater::fillLoadingQueue() {
    loadingQueue_.clear();
    int first = currentLevel();
    // Both ends are included: at level 40 an amount of 10 takes 40 to 50, and -1 takes everything
    // from 40 on.
    int preloadAmount =
        D::i<GameParameters>()->data()["ingameUpdater"].getInt("preloadAmount", -1); // -1: all
    for (auto& entry : levels_.isArray() ? levels_.childs() : std::vector<JSONNode>()) {
        std::string name = entry["name"].value(), date = entry["updated_at"].value();
        auto level = modelManager_->getModel<LvlModel>(name);
        auto updatedAt = parseDateTime(date);
        if (!updatedAt) DebugConsole::log("Can't parse date(" + date + ") for levelname " + name);
        // An entry whose level the catalogue lacks, or whose date can't be read, is passed over;
        // the others still count.
        if (!level || !updatedAt) continue;
        SelectorInfo info{isOfMainSeason(*level) ? 0 : otherSeason, Text::parse<int>(name).value_or(0), name,
                          int(TimeUtils::dateTime2UnixTimeStamp(*updatedAt))};
        bool isNear =
            info.levelNumber >= first && (preloadAmount < 0 || info.levelNumber <= first + preloadAmount);
        auto selector = findSelector(level->id);
        // An equal time isn't newer, so a board that was taken isn't fetched a second time.
        bool isNewer = !selector || selector->updatedAtTS < info.updatedAt;
        // Names that aren't numbers have no distance to the player and count as near. A refusal is
        // kept with its date, so a later version of the same level is tried again.
        if ((isNear || info.levelNumber == 0) && isNewer && !refused_.contains(info))
            loadingQueue_.push_back(info);
    }
    // Compares weight, then number, then name: level 41 of the main season (0, 41) comes before
    // level 1 of another (5, 1).
    std::ranges::sort(loadingQueue_);
}

// Level and condition must both match: a selector of another focus group for the same level isn't
// found.
std::shared_ptr<InGameSelectorModel> ServerIngameModelsUpdater::findSelector(int levelId) const {
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>())
        if (selector->levelId == levelId && selector->conditionStr() == condition()) return selector;
    return nullptr;
}

Steplet ServerIngameModelsUpdater::load(SelectorInfo info) {
    AsyncServerRequest request([&](const ServerApiCallbacks& callbacks) {
        api_->getInGame(focusGroup(), info.levelName, callbacks);
    });
    co_yield request;
    if (request.hasError()) {
        co_yield false;
        co_return;
    }
    auto level = modelManager_->getModel<LvlModel>(info.levelName);
    Awaited<ReadBoard> answer;
    // The task gets copies of the text and the season flag, so it needs nothing of this routine
    // while it works.
    HardTaskManager::runHardTask([text = request.response()["ingame_data"].value(),
                                  isMain = info.seasonWeight == 0] { return readBoard(text, isMain); },
                                 answer);
    co_yield answer;
    auto& [board, fault] = *answer;
    // Here a selector with any condition counts, unlike in findSelector(): a level that has some
    // board can do without a faulty one.
    bool isOnlyOne = level && std::ranges::none_of(modelManager_->getModels<InGameSelectorModel>(),
                                                   [&](auto& other) { return other->levelId == level->id; });
    // The order matters: mending changes the board, and is tried only for a faulty one whose level
    // has no other.
    bool isTaken = level && board && (fault.empty() || (isOnlyOne && LevelMender::mend(*board)));
    if (!isTaken) {
        DebugConsole::log("The server's level " + info.levelName + " isn't taken: " + fault,
                          LogType::Warning);
        // A refusal counts as done. The true lets the queue go on, and the set keeps this version
        // from being fetched again.
        refused_.insert(info);
        co_yield true;
        co_return;
    }
    // All that changes the catalogue comes after this wait. The selector is looked up behind it,
    // since the catalogue may have changed meanwhile.
    co_yield QuietMoment();

    auto selector = findSelector(level->id);
    if (!selector) {
        int id = 0;
        // One above the highest id in use: 3 and 8 give 9, and with no selectors the first gets 1.
        for (auto& other : modelManager_->getModels<InGameSelectorModel>()) id = std::max(id, other->id);
        selector = std::make_shared<InGameSelectorModel>(id + 1, "Name: " + info.levelName + "_" + newGuid());
    }
    // Board and selector are tied by this id and name; removeUnusedBoards() deletes boards whose
    // name no selector has.
    board->id = selector->id;
    board->name = selector->name();
    board->seasonId = level->episode() ? level->episode()->seasonId() : 0;
    ModelMap boards;
    boards.add(std::vector{board});
    Awaited<bool> isSaved;
    GEModulesFactory::createSelectorModelProvider(DatabaseVersions::instance()->adaptivityLvlsVersion)
        ->beginSaveModels(boards, isSaved);
    co_yield isSaved;
    // The selector hasn't been touched yet. With its old time, or without a selector at all, the
    // next pass finds the level newer again and repeats it.
    if (!*isSaved) {
        co_yield false;
        co_return;
    }

    selector->levelId = level->id;
    selector->setConditionStr(condition());
    // From here on fillLoadingQueue() takes the level as up to date, so it is set only when the
    // board is saved.
    selector->updatedAtTS = info.updatedAt;
    selector->setLobbyDataString(request.response()["lobby_data"].value());
    // The selector must be in the catalogue before the levels are linked to it.
    modelManager_->addOrUpdateModels(Type::of<InGameSelectorModel>(), {selector}, false);
    modelManager_->linkInGameSelectorAndLvls();
    modelManager_->saveModels(Type::of<InGameSelectorModel>(), {selector});
    if (level->inGame()) RuxaLevelManager::instance()->loadInGame(level); // what the lobby tells of it
    co_yield true;
}

// Of the seasons that the catalogue knows.
void ServerIngameModelsUpdater::removeUnusedBoards() {
    std::vector<Value> seasons, names;
    for (auto& season : modelManager_->getModels<SeasonModel>()) seasons.push_back(season->id);
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>()) names.push_back(selector->name());
    // One question mark for each value: three values give "(?,?,?)".
    auto places = [](const std::vector<Value>& values) {
        return "(" + Text::join(std::vector<std::string>(values.size(), "?"), ",") + ")";
    };
    std::string sql =
        "delete from inGameModels where seasonId in " + places(seasons) + " and name not in " + places(names);
    // The values are bound in the order of the question marks, so the seasons have to stand before
    // the names.
    seasons.insert(seasons.end(), names.begin(), names.end());
    SqliteDatabaseManager::getDatabase(DBFileNames::adaptivityLevels)
        ->beginExecuteNonQuery({{sql, seasons}}, {});
}

}
