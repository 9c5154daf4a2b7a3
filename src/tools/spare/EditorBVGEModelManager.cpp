/*
 * Holds the seasons, episodes, levels and selectors of the editor and keeps their links whole
 * while they are added, removed, renamed and copied. A selector belongs to a level, a level to an
 * episode, an episode to a season, and the order inside comes from links to the previous episode
 * or level. Removing marks a model and closes the gap in the chain, but the model stays in its
 * list until it is forgotten, so listings go through present(). Boards are loaded on demand by
 * providers, which answer through callbacks.
 */
#include "tools/spare/EditorBVGEModelManager.h"

#include "core/log/DebugConsole.h"
#include "core/util/Guid.h"
#include "data/providers/AbstractModelProvider.h"
#include "models/ingame/InGameModel.h"

namespace game::editor {

using GEMStatus = GEModel::GEMStatus;

namespace {

// Removed and hidden models stay in the lists, so whoever wants what the user still has must ask
// this.
bool isPresent(const GEModel& model) {
    return model.status() != GEMStatus::Removed && model.status() != GEMStatus::Hidden;
}

// The root and all that follows it.
template<class Model, class Next> std::vector<Model> walk(const Model& root, Next next) {
    // A chain comes out in its order. Where A is followed by B and C, the result is A, B, C, then
    // what follows C, and last what follows B, as open is a stack.
    std::vector<Model> found{root}, open{root};
    while (!open.empty()) {
        Model one = open.back();
        open.pop_back();
        for (const Model& other : next(one)) {
            // Without this a loop of links would never end, and a model reached by two ways would
            // be listed twice.
            if (std::ranges::find(found, other) != found.end()) continue;
            found.push_back(other);
            open.push_back(other);
        }
    }
    return found;
}

// The second list must not be the first one itself: insert may not take a range of its own vector.
void append(auto& list, const auto& more) { list.insert(list.end(), more.begin(), more.end()); }

// An episode without a season counts as not main, so its levels get its name as a prefix.
bool isMain(const EpisodeModel& episode) { return episode.season() && episode.season()->isMain(); }

}

// Erases from a copy, so that the manager's own list keeps the removed models.
template<class T> EditorBVGEModelManager::List<T> EditorBVGEModelManager::present() const {
    auto list = getModels<T>();
    std::erase_if(list, [](auto& model) { return !isPresent(*model); });
    return list;
}

// The first fitting one in list order wins. Removed ones are passed over, so a new model with the
// name or id of a removed one is found.
template<class Fits>
std::shared_ptr<GEModel> EditorBVGEModelManager::find(const Type& modelType, Fits fits) const {
    auto list = models().find(&modelType);
    if (list == models().end()) return nullptr;
    for (auto& model : list->second)
        if (fits(*model) && isPresent(*model)) return model;
    return nullptr;
}

std::shared_ptr<GEModel> EditorBVGEModelManager::getModelById(const Type& modelType, int modelId) const {
    return find(modelType, [&](const GEModel& model) { return model.id == modelId; });
}
std::shared_ptr<GEModel> EditorBVGEModelManager::getModelByName(const Type& modelType,
                                                                const std::string& name) const {
    return find(modelType, [&](const GEModel& model) { return model.name() == name; });
}

// The remembered owners belong to the models that go now, so they have to go with them.
void EditorBVGEModelManager::resetGEModels() {
    formerOwners_.clear();
    InGameGEModelManager::resetGEModels();
}

// The status Created also tells setStoredId that the id of this model may still change.
void EditorBVGEModelManager::addModel(const Type& modelType, const std::shared_ptr<GEModel>& newModel) {
    listOf(modelType).push_back(newModel);
    newModel->setStatus(GEMStatus::Created);
}

// Only marks the model. What it owns keeps its own status, but its owner is written down first, so
// that ownerOf can still name it if the link is lost later. Both chains are closed because the
// removal of an episode or a season takes levels out of the middle, too.
void EditorBVGEModelManager::removeModel(const std::shared_ptr<GEModel>& model) {
    for (const Type* type :
         {&Type::of<EpisodeModel>(), &Type::of<LvlModel>(), &Type::of<InGameSelectorModel>()})
        for (auto& other : getModels(*type))
            if (linkedOwnerOf(*other) == model) formerOwners_[other] = model;
    closeChain<EpisodeModel>(model, &EpisodeModel::previousEpisode, &EpisodeModel::setPreviousEpisode);
    closeChain<LvlModel>(model, &LvlModel::prevLvl, &LvlModel::setPrevLvl);
    model->setStatus(GEMStatus::Removed);
}

// Gives each model that stays a previous one that stays as well. With levels 1, 2, 3, 4 in a row
// and an episode removed that holds 2 and 3, level 4 gets 1 as its previous; if 1 goes too, it
// gets none.
template<class T> void EditorBVGEModelManager::closeChain(const std::shared_ptr<GEModel>& gone,
                                                          std::shared_ptr<T> (T::*previousOf)() const,
                                                          void (T::*setPrevious)(const std::shared_ptr<T>&)) {
    // A model goes if it is the removed one or belongs to it through its owners, at whatever
    // height. Null doesn't go, which also ends the search backwards below.
    auto goes = [&](std::shared_ptr<GEModel> model) {
        while (model && model != gone) model = ownerOf(model);
        return bool(model);
    };
    for (auto& one : present<T>()) {
        auto previous = ((*one).*previousOf)();
        // Those that go themselves keep their links as they were.
        if (!goes(previous) || goes(one)) continue;
        while (goes(previous)) previous = ((*previous).*previousOf)();
        ((*one).*setPrevious)(previous);
    }
}

// Takes the model out of its list for good, and with it what it owns: for an episode its levels
// and their selectors. Owned models that are marked Removed stay in their lists. The parameter is
// a copy, so the model lives on through the erase even if the list held it last.
void EditorBVGEModelManager::forgetModel(std::shared_ptr<GEModel> model) {
    for (const Type* type :
         {&Type::of<EpisodeModel>(), &Type::of<LvlModel>(), &Type::of<InGameSelectorModel>()})
        for (auto& other : getModels(*type))
            if (ownerOf(other) == model && other->status() != GEMStatus::Removed) forgetModel(other);
    std::erase(listOf(Type::of(*model)), model);
    formerOwners_.erase(model);
}

// Gives the model the id under which it is stored. Another model of the type that is merely
// Created must make way: if 12 is wanted and such a one has it, that one moves to 13 or higher.
// The call is recursive, so the next owner of that number makes way in turn, and boards and
// selectors follow each time.
void EditorBVGEModelManager::setStoredId(const std::shared_ptr<GEModel>& model, int id) {
    const Type& type = Type::of(*model);
    for (auto& other : getModels(type))
        if (other != model && other->id == id && other->status() == GEMStatus::Created)
            setStoredId(other, std::max(id + 1, getNewModelId(type)));
    model->id = id;
    // The board repeats id and name of its level, so they change together.
    if (auto* level = dynamic_cast<LvlModel*>(model.get()); level && level->inGame()) {
        level->inGame()->id = id;
        level->inGame()->name = level->name();
    }
    // Goes by the link and not by levelId, since two levels may have shared the old number until
    // now.
    for (auto& selector : getModels<InGameSelectorModel>())
        if (selector->level.lock() == model) selector->levelId = id;
}

// A season has no owner, nor has a selector whose level no longer exists, as it holds the level
// weakly. The null ends the walk up the owners.
std::shared_ptr<GEModel> EditorBVGEModelManager::linkedOwnerOf(const GEModel& model) const {
    if (auto* episode = dynamic_cast<const EpisodeModel*>(&model)) return episode->season();
    if (auto* level = dynamic_cast<const LvlModel*>(&model)) return level->episode();
    auto* selector = dynamic_cast<const InGameSelectorModel*>(&model);
    return selector ? selector->level.lock() : nullptr;
}

// The living link goes first, so a model that was moved elsewhere after a removal counts for its
// new owner. The remembered one helps only where the link is empty.
std::shared_ptr<GEModel> EditorBVGEModelManager::ownerOf(const std::shared_ptr<GEModel>& model) const {
    if (auto owner = linkedOwnerOf(*model)) return owner;
    auto former = formerOwners_.find(model);
    return former == formerOwners_.end() ? nullptr : former->second;
}

// The list includes removed and hidden models, so their ids are taken into account as well. The
// result is never below 1.
int EditorBVGEModelManager::getNewModelId(const Type& modelType) const {
    return std::max(1, BaseModel::getNewModelId(getModels(modelType)));
}

// By its name the game finds a season, so each has its own: the number of those before it, and a 1.
std::string EditorBVGEModelManager::seasonName(bool isMain, int number) {
    // The number 2 gives season21, and 0 gives season01. For the main season the number has no
    // effect.
    return isMain ? "main_season" : "season" + std::to_string(number) + "1";
}

// Starts at the count of all seasons, removed ones included, and goes up while the name is taken:
// with two seasons, one of them named season21, the new one becomes season31.
std::string EditorBVGEModelManager::getNewSeasonName(bool isMain) const {
    auto seasons = getModels<SeasonModel>();
    int number = int(seasons.size());
    while (!isMain && std::ranges::any_of(
                          seasons, [&](auto& season) { return season->name() == seasonName(false, number); }))
        ++number;
    return seasonName(isMain, number);
}

// Indexes count from 0 and names from 1: index 0 gives episode1 in the main season and
// season21_episode1 in season21.
std::string EditorBVGEModelManager::getNewEpisodeName(const SeasonModel& season, int episodeIndex) const {
    return (season.isMain() ? "episode" : season.name() + "_episode") + std::to_string(episodeIndex + 1);
}

// Index 0 gives fish1 in the main season, else for example season21_episode1_fish1.
std::string EditorBVGEModelManager::getNewBonusLevelName(const EpisodeModel& episode,
                                                         int episodeIndex) const {
    return (isMain(episode) ? "fish" : episode.name() + "_fish") + std::to_string(episodeIndex + 1);
}

// Index 15 gives plain 16 in the main season, else for example season21_episode2_16.
std::string EditorBVGEModelManager::getNewLevelName(const EpisodeModel& episode, int lvlIndex) const {
    return (isMain(episode) ? "" : episode.name() + "_") + std::to_string(lvlIndex + 1);
}

// Keeps the order of the list, not that of the chain. Without a season the result is empty.
EditorBVGEModelManager::List<EpisodeModel> EditorBVGEModelManager::getSeasonEpisodes(
    const Season& season) const {
    auto episodes = present<EpisodeModel>();
    std::erase_if(episodes, [&](auto& episode) { return !season || !season->equal(episode->season()); });
    return episodes;
}

// Begins with the episode that has no previous one and then looks for the one that follows the
// last found. A list of C after B, A, and B after A comes out as A, B, C. An episode that the
// chain doesn't reach is left out, such as a second one without a previous. Each found one leaves
// the list, so the search ends.
EditorBVGEModelManager::List<EpisodeModel> EditorBVGEModelManager::getSortedSeasonEpisodes(
    const Season& season) const {
    List<EpisodeModel> left = getSeasonEpisodes(season), sorted;
    for (Episode previous;;) {
        auto next = std::ranges::find(left, previous, &EpisodeModel::previousEpisode);
        if (next == left.end()) return sorted;
        previous = *next;
        sorted.push_back(previous);
        left.erase(next);
    }
}

// Compares ids, whereas the sorting above compares the links themselves. The episode must not be
// null.
EditorBVGEModelManager::Episode EditorBVGEModelManager::getNextEpisode(const Episode& episode) const {
    for (auto& other : present<EpisodeModel>())
        if (other->previousEpisodeId() == episode->id) return other;
    return nullptr;
}

EditorBVGEModelManager::List<SeasonModel> EditorBVGEModelManager::getNextSeasons(const Season&) const {
    return present<SeasonModel>();
}

EditorBVGEModelManager::List<SeasonModel> EditorBVGEModelManager::calcSeasonTree(
    const Season& rootSeason) const {
    if (!rootSeason) throw Error("startSeason == null");
    // Here each present season follows any other, so it is the check in walk for those already
    // found that ends this. The root comes first.
    return walk(rootSeason, [this](auto& season) { return getNextSeasons(season); });
}

EditorBVGEModelManager::List<SeasonModel> EditorBVGEModelManager::calcSeasonForest() const {
    List<SeasonModel> forest;
    for (auto& season : present<SeasonModel>()) append(forest, calcSeasonTree(season));
    return forest;
}

// Null asks for the levels that have no previous one. With one of the two null and the other not,
// the level doesn't fit and is erased.
EditorBVGEModelManager::List<LvlModel> EditorBVGEModelManager::getNextLvls(const Level& lvl) const {
    auto levels = present<LvlModel>();
    std::erase_if(levels, [&](auto& level) {
        auto previous = level->prevLvl();
        return previous && lvl ? !previous->equals(*lvl) : previous || lvl;
    });
    return levels;
}

// Several levels may follow the same one; the first in list order is taken.
EditorBVGEModelManager::Level EditorBVGEModelManager::findNextLvl(const Level& currentLvl) const {
    auto next = getNextLvls(currentLvl);
    return next.empty() ? nullptr : next[0];
}

EditorBVGEModelManager::List<LvlModel> EditorBVGEModelManager::getNotSortedEpisodeLvls(
    const Episode& episode) const {
    auto levels = present<LvlModel>();
    std::erase_if(levels,
                  [&](auto& level) { return !level->episode() || !level->episode()->equals(*episode); });
    return levels;
}

// Looks for followers among srcLvls alone, so the tree ends at the border of an episode if just
// its levels are given.
EditorBVGEModelManager::List<LvlModel> EditorBVGEModelManager::calcLvlTree(const List<LvlModel>& srcLvls,
                                                                           const Level& rootLvl) {
    if (!rootLvl) throw Error("rootLvl == null");
    return walk(rootLvl, [&](const Level& level) {
        List<LvlModel> next;
        std::ranges::copy_if(srcLvls, std::back_inserter(next),
                             [&](auto& other) { return other->prevLvl() == level; });
        return next;
    });
}

// A tree begins where a level has no previous one in this episode. If level 16 opens the second
// episode and follows 15 of the first, 16 is a root and 17 and 18 come with it. A bonus level that
// follows a level of the episode before is a root of its own.
EditorBVGEModelManager::List<LvlModel> EditorBVGEModelManager::calcEpisodeLvlForest(
    const Episode& episode) const {
    List<LvlModel> levels = getNotSortedEpisodeLvls(episode), forest;
    for (auto& level : levels)
        if (!level->prevLvl() || level->prevLvl()->episode() != episode)
            append(forest, calcLvlTree(levels, level));
    return forest;
}

// Copies the first episodes of the named seasons, as many as the count says, with their levels and
// selectors. The copies are linked among themselves, so changing them leaves the manager's models
// alone. All are copied before links are set, since a link may lead to a model whose copy comes
// later.
EditorBVGEModelManager::Selection EditorBVGEModelManager::selectLevels(
    const std::map<std::string, int>& episodeCounts) const {
    Selection chosen;
    std::map<std::shared_ptr<GEModel>, std::shared_ptr<GEModel>> copies;
    auto copy = [&]<class T>(List<T>& list, const std::shared_ptr<T>& model) {
        list.push_back(std::static_pointer_cast<T>(model->clone()));
        copies[model] = list.back();
    };
    // Null for a model that wasn't chosen, so links that lead out of the selection are cut.
    auto copyOf = [&]<class T>(const std::shared_ptr<T>& model) -> std::shared_ptr<T> {
        auto found = copies.find(model);
        return found == copies.end() ? nullptr : std::static_pointer_cast<T>(found->second);
    };
    for (auto& [name, count] : episodeCounts) {
        auto season = getModel<SeasonModel>(name);
        if (!season) continue;
        copy(chosen.seasons, season);
        auto episodes = getSortedSeasonEpisodes(season);
        // A count of -1 gives no episode, and 99 gives all 12 where there are 12.
        episodes.resize(std::min<size_t>(std::max(0, count), episodes.size()));
        for (auto& episode : episodes) {
            copy(chosen.episodes, episode);
            for (auto& level : calcEpisodeLvlForest(episode)) copy(chosen.lvls, level);
        }
    }
    // Levels are all copied by now, so a selector without a copied level is known to lie outside
    // and is left out.
    for (auto& selector : present<InGameSelectorModel>())
        if (auto level = copyOf(selector->level.lock())) {
            copy(chosen.selectors, selector);
            chosen.selectors.back()->level = level;
        }

    for (auto& season : chosen.seasons) {
        season->setEpisode(copyOf(season->episode()));
        // Here and below, a cut link gets the id -1, lest it name a model that isn't in the
        // selection.
        if (!season->episode()) season->setEpisodeId(-1);
    }
    for (auto& episode : chosen.episodes) {
        episode->setSeason(copyOf(episode->season()));
        episode->setPreviousEpisode(copyOf(episode->previousEpisode()));
        if (!episode->previousEpisode()) episode->setPreviousEpisodeId(-1);
    }
    for (auto& level : chosen.lvls) {
        level->setEpisode(copyOf(level->episode()));
        level->setPrevLvl(copyOf(level->prevLvl()));
        if (!level->prevLvl()) level->setPrevLvlId(-1);
    }
    // Comes last, so that whatever the setters do to the status of a copy, it ends with that of
    // its original.
    for (auto& [model, other] : copies) other->setStatus(model->status());
    return chosen;
}

void EditorBVGEModelManager::updateSeasonEpisodeLevelNames() {
    int number = 0;
    for (auto& season : present<SeasonModel>()) {
        // The main season uses up a number, too: if it comes first, the others are season11 and
        // season21. The name is set before those of the episodes, which are built from it.
        season->setName(seasonName(season->isMain(), number++));
        updateEpisodeLevelNames(season);
    }
}

void EditorBVGEModelManager::updateEpisodeLevelNames(const Season& season) {
    // The level index runs on through the season: if the first episode has 15 levels, the second
    // begins with 16.
    int episodeIndex = 0, levelIndex = 0;
    for (auto& episode : getSeasonEpisodes(season)) {
        episode->setName(getNewEpisodeName(*season, episodeIndex++));
        for (auto& level : calcEpisodeLvlForest(episode))
            level->setName(getNewLevelName(*episode, levelIndex++));
    }
}

// Adding comes last, so the level ends as Created whatever the setters did before.
EditorBVGEModelManager::Level EditorBVGEModelManager::addLevel(const std::string& name,
                                                               const std::string& title) {
    auto level = std::make_shared<LvlModel>(getNewModelId(Type::of<LvlModel>()), name);
    level->setTitle(title);
    level->setInGame(std::make_shared<InGameModel>());
    addModel(Type::of<LvlModel>(), level);
    return level;
}

// Deals the levels of a season out anew, so many to an episode, and adds the episodes, bonus
// levels and levels this takes. It never takes episodes away: 45 levels in 3 episodes, dealt out
// by 30, need only 2, but all 3 stay and are filled up to 90 levels.
void EditorBVGEModelManager::updateLevelOrder(int requiredLevelsInEpisode, const Season& season) {
    auto episodes = getSortedSeasonEpisodes(season);
    List<LvlModel> levels, bonusLevels;
    for (auto& episode : episodes)
        for (auto& level : calcEpisodeLvlForest(episode))
            (level->title().starts_with("fish") ? bonusLevels : levels).push_back(level);
    auto logAmounts = [&] {
        DebugConsole::log(Text::format("current episode/level/bonus level amount:{0}/{1}/{2}",
                                       episodes.size(), levels.size(), bonusLevels.size()));
    };
    logAmounts();
    // Nothing has been changed up to here. Without these checks the division or back() could fail,
    // and bonus levels wouldn't match the episodes by index.
    if (episodes.empty() || requiredLevelsInEpisode < 1 ||
        levels.size() != levelsInEpisode * episodes.size() || bonusLevels.size() != episodes.size())
        return DebugConsole::log("bad season", LogType::Warning);

    // Rounds up: 45 levels at 20 each give 64 / 20 = 3 episodes.
    size_t size = requiredLevelsInEpisode, required = (levels.size() + size - 1) / size;
    DebugConsole::log("required episode amount:" + std::to_string(required));
    while (episodes.size() < required) {
        int index = int(episodes.size());
        auto episode = std::make_shared<EpisodeModel>(getNewModelId(Type::of<EpisodeModel>()),
                                                      getNewEpisodeName(*season, index));
        episode->setPreviousEpisode(episodes.back());
        episode->setSeason(season);
        // Has to be added within the loop, as the next new id is reckoned from the list.
        addModel(Type::of<EpisodeModel>(), episode);
        episodes.push_back(episode);

        // The title runs from fish1 to fish3 and starts again, so index 4 gives fish2. By its
        // beginning the next run tells bonus levels from the others.
        bonusLevels.push_back(
            addLevel(getNewBonusLevelName(*episode, index), "fish" + std::to_string(index % 3 + 1)));
        bonusLevels.back()->setStars(30);
        bonusLevels.back()->setCooldown(14400);
    }
    while (levels.size() < size * episodes.size()) {
        // The name just has to differ from others for now; the loop below gives the real one once
        // the episode is known.
        auto level = addLevel(newGuid(), std::to_string(levels.size() + 1));
        level->setPrevLvl(levels.back());
        levels.push_back(level);
    }
    logAmounts();

    // There are now exactly size levels for each episode, so the division stays in range: at 20
    // each, index 39 falls to the second episode and index 40 to the third.
    for (size_t i = 0; i < levels.size(); ++i) {
        levels[i]->setEpisode(episodes[i / size]);
        levels[i]->setName(getNewLevelName(*episodes[i / size], int(i)));
    }
    for (size_t i = 0; i < bonusLevels.size(); ++i) {
        bonusLevels[i]->setEpisode(episodes[i]);
        // A bonus level follows the last level of the episode before: at 20 each, the third one
        // follows levels[39]. The first follows none.
        bonusLevels[i]->setPrevLvl(i ? levels[i * size - 1] : nullptr);
    }
}

// A selector for this level and focus group goes before the level's own board.
void EditorBVGEModelManager::loadInGameModel(const Level& level, int focusGroupId, Callback cb) {
    for (auto& selector : present<InGameSelectorModel>())
        if (selector->levelId == level->id && selector->getFocusGroupID() == focusGroupId)
            return loadInGameModel(selector, cb);
    loadInGameModel(level, cb);
}

void EditorBVGEModelManager::loadInGameModel(const Selector& selector, Callback cb) {
    load(*selectorInGameModelProvider, selector, cb);
}
void EditorBVGEModelManager::loadInGameModel(const Level& level, Callback cb) {
    load(*lvlInGameModelProvider, level, cb);
}

template<class Owner> void EditorBVGEModelManager::load(AbstractModelProvider& provider,
                                                        const std::shared_ptr<Owner>& owner, Callback cb) {
    // Some read beside the main thread, where the original may change.
    auto whose = std::static_pointer_cast<GEModel>(owner->BaseModel::clone());
    // The request goes out with the clone, but the callback holds the original, which gets the
    // board and is kept alive until then.
    provider.beginLoadModels({{&Type::of<InGameModel>(), whose}},
                             {this, [owner, cb](const std::optional<ModelMap>& loaded) {
                                  // No result means failure and gives null. A result without a
                                  // board is none: the owner then gets an empty one of 9 by 9.
                                  if (!loaded) return cb(nullptr);
                                  auto boards = loaded->getModels<InGameModel>();
                                  auto board = boards.empty() ? std::make_shared<InGameModel>() : boards[0];
                                  if (boards.empty()) board->gridWidth = board->gridHeight = 9;
                                  // Loading isn't an edit, so the status is put back after
                                  // setInGame.
                                  GEMStatus before = owner->status();
                                  owner->setInGame(board);
                                  owner->setStatus(before);
                                  cb(board);
                              }});
}

// The callback gets null in either case; whether it worked is told only in the log. The selector
// itself keeps its place in the list.
void EditorBVGEModelManager::deleteInGameModel(const Selector& selector, Callback cb) {
    ModelMap models;
    models.add(std::vector{selector});
    selectorInGameModelProvider->beginDeleteModels(
        models, {this, [cb](bool isDeleted) {
                     DebugConsole::log(isDeleted ? "уфф success" : "уфф fail",
                                       isDeleted ? LogType::Log : LogType::Error);
                     cb(nullptr);
                 }});
}

// The status serves as index, so its values must lie between 0 and 4. Removed and hidden models
// are counted as well.
std::array<int, 5> EditorBVGEModelManager::countModelsStatus(const Type& modelType) const {
    std::array<int, 5> counts{};
    for (auto& model : getModels(modelType)) ++counts[size_t(model->status())];
    return counts;
}

void EditorBVGEModelManager::logModelsStatus() const {
    for (auto [name, type] : {std::pair("seasons", &Type::of<SeasonModel>()),
                              {"episodes", &Type::of<EpisodeModel>()},
                              {"lvls", &Type::of<LvlModel>()},
                              {"inGame selectors", &Type::of<InGameSelectorModel>()}}) {
        // The names must stand in the order of the status values, as they are bound by position.
        auto [actual, created, modified, removed, hidden] = countModelsStatus(*type);
        DebugConsole::log(Text::format("{0}: a:{1} c:{2} m:{3} r:{4} h:{5}", name, actual, created, modified,
                                       removed, hidden));
    }
}

}
