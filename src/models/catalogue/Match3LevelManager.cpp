/*
 * Sorts the loaded models into seasons, episodes and levels, and finds the level where the player
 * is. initializeLevels builds all the maps anew, first when the managers are loaded and again
 * after later loads; the getters only read them. Changes of a level's state and starting scene
 * loads drop the remembered user level and, if needed, load the board of the current level. Boards
 * come from the InGameModelProvider and are given to the level and to its selector.
 */
#include "models/catalogue/Match3LevelManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/settings/CustomBuildSettings.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

namespace {

// A level without user data counts as not won.
bool isComplete(const LvlModel& level) { return level.lvlUD() && level.lvlUD()->isComplete(); }

int levelsAvailable() {
    auto profile = D::i<ILevelsProfile>();
    return profile ? profile->levelsAvailable() : CustomBuildSettings::instance()->defaultLevelsAvailable;
}

// Uses find, because operator[] would add an empty entry for an unknown key and doesn't work on a
// const map.
template<class Map, class Key> auto& entryOf(const Map& map, const Key& key) {
    auto entry = map.find(key);
    if (entry == map.end()) throw Error("the catalogue doesn't hold " + (key ? key->toString() : "nothing"));
    return entry->second;
}

}

Match3LevelManager::Match3LevelManager(std::shared_ptr<AbstractGEModelManager> modelManager,
                                       std::shared_ptr<AbstractGEUserDataManager> udManager,
                                       std::shared_ptr<AbstractModelProvider> selectorModelProvider)
    : BaseLevelManager(modelManager, std::move(udManager)),
      inGameModelProvider_(
          std::make_shared<InGameModelProvider>(modelManager, std::move(selectorModelProvider))) {}

void Match3LevelManager::onManagersLoaded() {
    udManager->loadingEventHandler.add({this, &Match3LevelManager::onUserDataLoaded});
    LvlUserData::stateChangeEventHandler.add({this, &Match3LevelManager::forgetUserLevel});
    SceneManagerExtended::sceneLoadStarted.add({this, &Match3LevelManager::forgetUserLevel});
    initializeLevels();
}

void Match3LevelManager::onUserDataLoaded(const GEUserDataManagerLoadingEventArgs& args) {
    if (args.state != LoadingState::complete) return;
    if (args.models.empty()) return initializeLevels(); // everything was loaded anew
    // Late models are linked once they have user data, and saved after that.
    bool concernsLevels = std::ranges::any_of(args.models, [](auto& entry) {
        return !entry.second.empty() &&
               (entry.first == &Type::of<SeasonModel>() || entry.first == &Type::of<EpisodeModel>() ||
                entry.first == &Type::of<LvlModel>());
    });
    if (!concernsLevels) return;
    Action<bool> onSaved{this, &Match3LevelManager::onModelsSaved};
    // Removing before adding keeps a single handler if several loads finish before the next save,
    // so the maps are built once.
    modelManager->onModelsSavingComplete.remove(onSaved);
    modelManager->onModelsSavingComplete.add(onSaved);
}

void Match3LevelManager::onModelsSaved(bool areSaved) {
    // Serves one save only. If that fails, the maps stay as they were until another load brings
    // levels.
    modelManager->onModelsSavingComplete.remove({this, &Match3LevelManager::onModelsSaved});
    if (areSaved) initializeLevels();
}

void Match3LevelManager::initializeLevels() {
    mainSeason_ = nullptr;
    // Forgotten as well, so that forgetUserLevel below can ask again for a board that the current
    // level lacks.
    preloadedLevel_ = nullptr;
    seasonsMap_.clear();
    episodesMap_.clear();
    mainSeasonSortedLevels_.clear();

    // A level without an episode gets into none of the lists.
    for (auto& level : modelManager->getModels<LvlModel>())
        if (auto episode = level->episode()) episodesMap_[episode].push_back(level);
    for (auto& [episode, levels] : episodesMap_) std::ranges::sort(levels, {}, &LvlModel::calcLvlNumber);

    for (auto& season : modelManager->getModels<SeasonModel>()) {
        auto& episodes = seasonsMap_[season] = getSortedSeasonEpisodes(season);
        if (season->isMain() && !mainSeason_) mainSeason_ = season;
        for (auto& episode : episodes) {
            // operator[] is meant here: an episode without levels gets an empty list, so that
            // getEpisodeLevels returns that instead of throwing.
            auto& levels = episodesMap_[episode];
            if (season->isMain())
                mainSeasonSortedLevels_.insert(mainSeasonSortedLevels_.end(), levels.begin(), levels.end());
        }
    }
    // The lists were joined episode by episode; getUserLevel counts positions, so the order must
    // be that of the level numbers.
    std::ranges::sort(mainSeasonSortedLevels_, {}, &LvlModel::calcLvlNumber);
    // Has to come last, since it looks for the current level in the finished maps.
    forgetUserLevel();
}

// Also loads the board of the level that is the current one now.
void Match3LevelManager::forgetUserLevel() {
    cachedUserLevel_ = 0;
    auto level = getLastAvailableLevel();
    // The last test stops a second request while the first is on its way. It also means that a
    // level whose load brought no board isn't asked for again until another level becomes current
    // or the maps are rebuilt.
    if (!level || level->inGame() || level == preloadedLevel_) return;
    // Set before the load starts, as the answer may come during the call.
    preloadedLevel_ = level;
    loadAhead(level);
}

// They follow each other; what comes after a gap is left out.
std::vector<Match3LevelManager::Episode> Match3LevelManager::getSortedSeasonEpisodes(
    const Season& season) const {
    // Maps each previous episode to the one that follows it. If two name the same previous
    // episode, emplace keeps the first.
    std::map<Episode, Episode> next;
    for (auto& episode : modelManager->getModels<EpisodeModel>())
        if (episode->season() == season) next.emplace(episode->previousEpisode(), episode);
    std::vector<Episode> episodes;
    // Starts with the episode that has no previous one. With A first, B after A, and D after a C
    // that isn't in this season, the result is A, B.
    for (auto entry = next.find(nullptr); entry != next.end(); entry = next.find(entry->second))
        episodes.push_back(entry->second);
    return episodes;
}

const std::vector<Match3LevelManager::Episode>& Match3LevelManager::getSeasonEpisodes(
    const Season& season) const {
    return entryOf(seasonsMap_, season);
}

const std::vector<Match3LevelManager::Level>& Match3LevelManager::getEpisodeLevels(
    const Episode& episode) const {
    return entryOf(episodesMap_, episode);
}

Match3LevelManager::Episode Match3LevelManager::getNextEpisode(const Episode& episode) const {
    // Throws if the episode's season isn't in the catalogue.
    auto& episodes = getSeasonEpisodes(episode->season());
    auto found = std::ranges::find(episodes, episode);
    // The first test must stay in front: it keeps the increment from going past the end.
    return found == episodes.end() || ++found == episodes.end() ? nullptr : *found;
}

int Match3LevelManager::getUserLevel() const {
    if (!cachedUserLevel_) {
        auto level =
            std::ranges::find_if_not(mainSeasonSortedLevels_, [](auto& one) { return isComplete(*one); });
        // With the first two of three levels won the index is 2 and the result 3; with all won it
        // is 4, one more than there are levels. It is at least 1, which leaves 0 free for "not
        // known".
        cachedUserLevel_ = int(level - mainSeasonSortedLevels_.begin()) + 1;
    }
    return cachedUserLevel_;
}

int Match3LevelManager::getAmountAvailableLevels() const {
    // With 50 levels released, 80 in the main season and the player at 12, this part is 50 - 12 =
    // 38; the base class adds its own amount.
    return std::min(levelsAvailable(), int(mainSeasonSortedLevels_.size())) +
           BaseLevelManager::getAmountAvailableLevels() - getUserLevel();
}

Match3LevelManager::Level Match3LevelManager::getLastUserLevel(const Season& season) const {
    int last = levelsAvailable();
    for (auto& episode : getSeasonEpisodes(season))
        for (auto& level : getEpisodeLevels(episode)) {
            // The limit is compared with the number in the level's name, not with calcLvlNumber. A
            // level whose name is no number is passed over.
            auto number = Text::parse<int>(level->name());
            if (!number) continue;
            // Ends this episode only, and the next one is still searched. That relies on the
            // numbers rising within an episode.
            if (*number > last) break;
            if (!isComplete(*level)) return level;
        }
    return nullptr;
}

Match3LevelManager::Level Match3LevelManager::getLastAvailableLevel(const Season& season) const {
    // Without a season and without a main one the result is null, which forgetUserLevel relies on.
    auto& chosen = season ? season : mainSeason_;
    return chosen ? getLastUserLevel(chosen) : nullptr;
}

Match3LevelManager::Episode Match3LevelManager::getLastAvailableEpisode(const Season& season) const {
    auto& episodes = getSeasonEpisodes(season ? season : mainSeason_);
    // Searches from the end, so the latest opened episode wins even if one before it isn't opened.
    auto last = std::find_if(episodes.rbegin(), episodes.rend(), [](auto& episode) {
        return episode->episodeUserData() && episode->episodeUserData()->isOpened();
    });
    return last == episodes.rend() ? nullptr : *last;
}

void Match3LevelManager::loadInGame(const Level& level,
                                    Action<std::shared_ptr<InGameSelectorModel>> callback) {
    if (!level) return callback(nullptr);
    // Captures by value, so the level and the callback live until the answer comes.
    inGameModelProvider_->loadInGame(level, [=](const std::shared_ptr<InGameModel>& inGame,
                                                const std::shared_ptr<InGameSelectorModel>& selector) {
        // Both setters rename the same board, so their order decides whose id and name it keeps.
        // The callback comes after them and finds the board in place. A null answer takes away the
        // board that the level had.
        level->setInGame(inGame);
        if (selector) selector->setInGame(inGame); // it then bears the selector's name
        callback(selector);
    });
}

}
