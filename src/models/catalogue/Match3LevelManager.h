// The player's way through the levels: seasons of episodes of levels, each in its order, and where the player is.
//
//   auto levels = RuxaLevelManager::Instance();
//   auto level = levels->GetLastAvailableLevel();
//   levels->LoadInGame(level, {this, &Loader::onBoard});      the board is then level->InGame()
//
// The board of the current level is loaded ahead. Everything is empty until IsLoaded(). Main thread only.
#pragma once

#include "data/gem/BaseLevelManager.h"
#include "models/catalogue/InGameModelProvider.h"

namespace game {

class Match3LevelManager : public BaseLevelManager {
public:
    using Season = std::shared_ptr<SeasonModel>;
    using Episode = std::shared_ptr<EpisodeModel>;
    using Level = std::shared_ptr<LvlModel>;

    Match3LevelManager(std::shared_ptr<AbstractGEModelManager> modelManager,
                       std::shared_ptr<AbstractGEUserDataManager> udManager,
                       std::shared_ptr<AbstractModelProvider> selectorModelProvider);

    const Season& MainSeason() const { return mainSeason_; } // null when there is none

    // These throw for what the catalogue doesn't hold. A season may be given as a new model with the id of the one
    // that is meant.
    const std::vector<Episode>& GetSeasonEpisodes(const Season& season) const;
    const std::vector<Level>& GetEpisodeLevels(const Episode& episode) const;
    Episode GetNextEpisode(const Episode& episode) const; // null after the last

    // The number of the first level of the main season that isn't won, from 1.
    int GetUserLevel() const override;
    // Levels that the player may still win before new ones are released.
    int GetAmountAvailableLevels() const override;
    // The first level of a season that isn't won, among those that are released to the player; or null. Without a
    // season: of the main one.
    Level GetLastAvailableLevel(const Season& season = {}) const;
    Episode GetLastAvailableEpisode(const Season& season = {}) const; // the last that is opened, or null

    // Gives the level its board, and answers with the selector that it came from, maybe null. Without a level it
    // answers at once.
    void LoadInGame(const Level& level, Action<std::shared_ptr<InGameSelectorModel>> callback = {});

protected:
    void OnManagersLoaded() override;

private:
    Level GetLastUserLevel(const Season& season) const;
    void InitializeLevels();
    void forgetUserLevel();
    void onUserDataLoaded(const GEUserDataManagerLoadingEventArgs& args);
    void onModelsSaved(bool areSaved);
    std::vector<Episode> GetSortedSeasonEpisodes(const Season& season) const;

    struct ById {
        static int idOf(const Season& season) { return season ? season->Id : -1; }
        bool operator()(const Season& a, const Season& b) const { return idOf(a) < idOf(b); }
    };

    const std::shared_ptr<InGameModelProvider> inGameModelProvider_;
    Season mainSeason_;
    std::map<Season, std::vector<Episode>, ById> seasonsMap_;
    std::map<Episode, std::vector<Level>> episodesMap_;
    std::vector<Level> mainSeasonSortedLevels_;
    Level preloadedLevel_;            // its board is on the way, or there
    mutable int cachedUserLevel_ = 0; // 0: not known
};

}
