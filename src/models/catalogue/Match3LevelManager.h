// The player's way through the levels: seasons of episodes of levels, each in its order, and where the player is.
//
//   auto levels = RuxaLevelManager::instance();
//   auto level = levels->getLastAvailableLevel();
//   levels->loadInGame(level, {this, &Loader::onBoard});      the board is then level->inGame()
//
// The board of the current level is loaded ahead. Everything is empty until isLoaded(). Main thread only.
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

    const Season& mainSeason() const { return mainSeason_; } // null when there is none

    // These throw for what the catalogue doesn't hold. A season may be given as a new model with the id of the one
    // that is meant.
    const std::vector<Episode>& getSeasonEpisodes(const Season& season) const;
    const std::vector<Level>& getEpisodeLevels(const Episode& episode) const;
    Episode getNextEpisode(const Episode& episode) const; // null after the last

    // The number of the first level of the main season that isn't won, from 1.
    int getUserLevel() const override;
    // Levels that the player may still win before new ones are released.
    int getAmountAvailableLevels() const override;
    // The first level of a season that isn't won, among those that are released to the player; or null. Without a
    // season: of the main one.
    Level getLastAvailableLevel(const Season& season = {}) const;
    Episode getLastAvailableEpisode(const Season& season = {}) const; // the last that is opened, or null

    // Gives the level its board, and answers with the selector that it came from, maybe null. Without a level it
    // answers at once.
    void loadInGame(const Level& level, Action<std::shared_ptr<InGameSelectorModel>> callback = {});

protected:
    void onManagersLoaded() override;
    virtual void loadAhead(const Level& level) { loadInGame(level); }

private:
    Level getLastUserLevel(const Season& season) const;
    void initializeLevels();
    void forgetUserLevel();
    void onUserDataLoaded(const GEUserDataManagerLoadingEventArgs& args);
    void onModelsSaved(bool areSaved);
    std::vector<Episode> getSortedSeasonEpisodes(const Season& season) const;

    struct byId {
        static int idOf(const Season& season) { return season ? season->id : -1; }
        bool operator()(const Season& a, const Season& b) const { return idOf(a) < idOf(b); }
    };

    const std::shared_ptr<InGameModelProvider> inGameModelProvider_;
    Season mainSeason_;
    std::map<Season, std::vector<Episode>, byId> seasonsMap_;
    std::map<Episode, std::vector<Level>> episodesMap_;
    std::vector<Level> mainSeasonSortedLevels_;
    Level preloadedLevel_;            // its board is on the way, or there
    mutable int cachedUserLevel_ = 0; // 0: not known
};

}
