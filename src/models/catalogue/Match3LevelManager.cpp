#include "models/catalogue/Match3LevelManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/SceneManagerExtended.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

namespace {

bool isComplete(const LvlModel& level) { return level.lvlUD() && level.lvlUD()->isComplete(); }

int levelsAvailable() {
    auto profile = D::I<ILevelsProfile>();
    return profile ? profile->LevelsAvailable() : CustomBuildSettings::Instance()->defaultLevelsAvailable;
}

template<class Map, class Key> auto& entryOf(const Map& map, const Key& key) {
    auto entry = map.find(key);
    if (entry == map.end()) throw Error("the catalogue doesn't hold " + (key ? key->ToString() : "nothing"));
    return entry->second;
}

}

Match3LevelManager::Match3LevelManager(std::shared_ptr<AbstractGEModelManager> modelManager,
                                       std::shared_ptr<AbstractGEUserDataManager> udManager,
                                       std::shared_ptr<AbstractModelProvider> selectorModelProvider)
    : BaseLevelManager(modelManager, std::move(udManager)),
      inGameModelProvider_(
          std::make_shared<InGameModelProvider>(modelManager, std::move(selectorModelProvider))) {}

void Match3LevelManager::OnManagersLoaded() {
    udManager->loadingEventHandler.add({this, &Match3LevelManager::onUserDataLoaded});
    LvlUserData::stateChangeEventHandler.add({this, &Match3LevelManager::forgetUserLevel});
    SceneManagerExtended::sceneLoadStarted.add({this, &Match3LevelManager::forgetUserLevel});
    InitializeLevels();
}

void Match3LevelManager::onUserDataLoaded(const GEUserDataManagerLoadingEventArgs& args) {
    if (args.state != LoadingState::complete) return;
    if (args.models.empty()) return InitializeLevels(); // everything was loaded anew
    // Late models are linked once they have user data, and saved after that.
    bool concernsLevels = std::ranges::any_of(args.models, [](auto& entry) {
        return !entry.second.empty() &&
               (entry.first == &Type::of<SeasonModel>() || entry.first == &Type::of<EpisodeModel>() ||
                entry.first == &Type::of<LvlModel>());
    });
    if (!concernsLevels) return;
    Action<bool> onSaved{this, &Match3LevelManager::onModelsSaved};
    modelManager->OnModelsSavingComplete.remove(onSaved);
    modelManager->OnModelsSavingComplete.add(onSaved);
}

void Match3LevelManager::onModelsSaved(bool areSaved) {
    modelManager->OnModelsSavingComplete.remove({this, &Match3LevelManager::onModelsSaved});
    if (areSaved) InitializeLevels();
}

void Match3LevelManager::InitializeLevels() {
    mainSeason_ = nullptr;
    preloadedLevel_ = nullptr;
    seasonsMap_.clear();
    episodesMap_.clear();
    mainSeasonSortedLevels_.clear();

    for (auto& level : modelManager->getModels<LvlModel>())
        if (auto episode = level->Episode()) episodesMap_[episode].push_back(level);
    for (auto& [episode, levels] : episodesMap_) std::ranges::sort(levels, {}, &LvlModel::calcLvlNumber);

    for (auto& season : modelManager->getModels<SeasonModel>()) {
        auto& episodes = seasonsMap_[season] = GetSortedSeasonEpisodes(season);
        if (season->IsMain && !mainSeason_) mainSeason_ = season;
        for (auto& episode : episodes) {
            auto& levels = episodesMap_[episode];
            if (season->IsMain)
                mainSeasonSortedLevels_.insert(mainSeasonSortedLevels_.end(), levels.begin(), levels.end());
        }
    }
    std::ranges::sort(mainSeasonSortedLevels_, {}, &LvlModel::calcLvlNumber);
    forgetUserLevel();
}

// Also loads the board of the level that is the current one now.
void Match3LevelManager::forgetUserLevel() {
    cachedUserLevel_ = 0;
    auto level = GetLastAvailableLevel();
    if (!level || level->InGame() || level == preloadedLevel_) return;
    preloadedLevel_ = level;
    LoadInGame(level);
}

// They follow each other; what comes after a gap is left out.
std::vector<Match3LevelManager::Episode> Match3LevelManager::GetSortedSeasonEpisodes(
    const Season& season) const {
    std::map<Episode, Episode> next;
    for (auto& episode : modelManager->getModels<EpisodeModel>())
        if (episode->Season() == season) next.emplace(episode->PreviousEpisode(), episode);
    std::vector<Episode> episodes;
    for (auto entry = next.find(nullptr); entry != next.end(); entry = next.find(entry->second))
        episodes.push_back(entry->second);
    return episodes;
}

const std::vector<Match3LevelManager::Episode>& Match3LevelManager::GetSeasonEpisodes(
    const Season& season) const {
    return entryOf(seasonsMap_, season);
}

const std::vector<Match3LevelManager::Level>& Match3LevelManager::GetEpisodeLevels(
    const Episode& episode) const {
    return entryOf(episodesMap_, episode);
}

Match3LevelManager::Episode Match3LevelManager::GetNextEpisode(const Episode& episode) const {
    auto& episodes = GetSeasonEpisodes(episode->Season());
    auto found = std::ranges::find(episodes, episode);
    return found == episodes.end() || ++found == episodes.end() ? nullptr : *found;
}

int Match3LevelManager::GetUserLevel() const {
    if (!cachedUserLevel_) {
        auto level =
            std::ranges::find_if_not(mainSeasonSortedLevels_, [](auto& one) { return isComplete(*one); });
        cachedUserLevel_ = int(level - mainSeasonSortedLevels_.begin()) + 1;
    }
    return cachedUserLevel_;
}

int Match3LevelManager::GetAmountAvailableLevels() const {
    return levelsAvailable() + BaseLevelManager::GetAmountAvailableLevels() - GetUserLevel();
}

Match3LevelManager::Level Match3LevelManager::GetLastUserLevel(const Season& season) const {
    int last = levelsAvailable();
    for (auto& episode : GetSeasonEpisodes(season))
        for (auto& level : GetEpisodeLevels(episode)) {
            auto number = Text::parse<int>(level->Name());
            if (!number) continue;
            if (*number > last) break;
            if (!isComplete(*level)) return level;
        }
    return nullptr;
}

Match3LevelManager::Level Match3LevelManager::GetLastAvailableLevel(const Season& season) const {
    auto& chosen = season ? season : mainSeason_;
    return chosen ? GetLastUserLevel(chosen) : nullptr;
}

Match3LevelManager::Episode Match3LevelManager::GetLastAvailableEpisode(const Season& season) const {
    auto& episodes = GetSeasonEpisodes(season ? season : mainSeason_);
    auto last = std::find_if(episodes.rbegin(), episodes.rend(), [](auto& episode) {
        return episode->EpisodeUserData() && episode->EpisodeUserData()->IsOpened();
    });
    return last == episodes.rend() ? nullptr : *last;
}

void Match3LevelManager::LoadInGame(const Level& level,
                                    Action<std::shared_ptr<InGameSelectorModel>> callback) {
    if (!level) return callback(nullptr);
    inGameModelProvider_->LoadInGame(level, [=](const std::shared_ptr<InGameModel>& inGame,
                                                const std::shared_ptr<InGameSelectorModel>& selector) {
        level->SetInGame(inGame);
        if (selector) selector->SetInGame(inGame); // it then bears the selector's name
        callback(selector);
    });
}

}
