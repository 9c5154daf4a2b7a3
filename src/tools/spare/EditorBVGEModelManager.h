// The catalogue while somebody edits it: what is new, changed or gone, and the order in which it is played.
//
//   manager->addModel(Type::of<LvlModel>(), level);      Created until a GEModelsServerSaver has saved it
//   manager->removeModel(level);                         Removed until the server has deleted it
//
// What is removed stays in models() for so long; all else passes it over.
#pragma once

#include "models/catalogue/InGameSelectorModel.h"
#include "models/config/InGameGEModelManager.h"

namespace game::editor {

class EditorBVGEModelManager : public InGameGEModelManager {
public:
    template<class T> using List = std::vector<std::shared_ptr<T>>;
    using Season = std::shared_ptr<SeasonModel>;
    using Episode = std::shared_ptr<EpisodeModel>;
    using Level = std::shared_ptr<LvlModel>;
    using Selector = std::shared_ptr<InGameSelectorModel>;
    using Board = std::shared_ptr<InGameModel>;

    static constexpr int levelsInEpisode = 12; // beside its bonus level, before updateLevelOrder()

    using InGameGEModelManager::InGameGEModelManager;

    // They are told whose board is wanted: a copy of the level or the selector.
    std::shared_ptr<AbstractModelProvider> lvlInGameModelProvider, selectorInGameModelProvider;

    void addModel(const Type& modelType, const std::shared_ptr<GEModel>& newModel);
    // What came after it, or after what belongs to it, follows what was before that.
    void removeModel(const std::shared_ptr<GEModel>& model);
    // The store has deleted it, and with it all that belonged to it. What is Removed itself stays until it is forgotten, too.
    void forgetModel(std::shared_ptr<GEModel> model);
    // The number by which the store knows it; its board gets it, too. Another new model that bears it gets another one.
    void setStoredId(const std::shared_ptr<GEModel>& model, int id);
    // The season of an episode, the episode of a level, the level of a selector, also when it is removed; or null.
    std::shared_ptr<GEModel> ownerOf(const std::shared_ptr<GEModel>& model) const;

    int getNewModelId(const Type& modelType) const;
    // Indices count from 0.
    std::string getNewSeasonName(bool isMain) const;
    std::string getNewEpisodeName(const SeasonModel& season, int episodeIndex) const;
    std::string getNewBonusLevelName(const EpisodeModel& episode, int episodeIndex) const;
    std::string getNewLevelName(const EpisodeModel& episode, int lvlIndex) const;

    List<EpisodeModel> getSeasonEpisodes(const Season& season) const;
    List<EpisodeModel> getSortedSeasonEpisodes(const Season& season) const; // up to where their chain breaks
    Episode getNextEpisode(const Episode& episode) const;
    List<SeasonModel> getNextSeasons(const Season& season) const; // seasons have no order: all of them
    List<SeasonModel> calcSeasonTree(const Season& rootSeason) const;
    List<SeasonModel> calcSeasonForest() const;

    List<LvlModel> getNextLvls(const Level& lvl) const; // null: the first ones
    Level findNextLvl(const Level& currentLvl) const;
    List<LvlModel> getNotSortedEpisodeLvls(const Episode& episode) const;
    static List<LvlModel> calcLvlTree(const List<LvlModel>& srcLvls, const Level& rootLvl);
    List<LvlModel> calcEpisodeLvlForest(const Episode& episode) const; // all of them as they are played

    // A part of the catalogue: the first episodes of some seasons, by name. It has copies, linked among themselves alone.
    struct Selection {
        List<SeasonModel> seasons;
        List<EpisodeModel> episodes;
        List<LvlModel> lvls;
        List<InGameSelectorModel> selectors;
    };
    Selection selectLevels(const std::map<std::string, int>& episodeCounts) const;

    void updateSeasonEpisodeLevelNames();
    void updateEpisodeLevelNames(const Season& season);
    // Gives the episodes another number of levels. Takes only a season whose episodes have levelsInEpisode each, and one bonus
    // level, whose title begins with "fish".
    void updateLevelOrder(int requiredLevelsInEpisode, const Season& season);

    // The level or selector then has its board, without counting as changed: an empty one when the store has none. Null, and
    // nothing has changed, when the store can't be read.
    using Callback = Action<Board>;
    void loadInGameModel(const Level& level, int focusGroupId, Callback cb);
    void loadInGameModel(const Selector& selector, Callback cb);
    void loadInGameModel(const Level& level, Callback cb);
    void deleteInGameModel(const Selector& selector, Callback cb); // calls back without a board

    std::array<int, 5> countModelsStatus(const Type& modelType) const; // in the order of GEMStatus
    void logModelsStatus() const;

    std::shared_ptr<GEModel> getModelById(const Type& modelType, int modelId) const override;
    std::shared_ptr<GEModel> getModelByName(const Type& modelType, const std::string& name) const override;
    void resetGEModels() override;

protected:
    void buildModelsCache() override {} // ids and names change

private:
    template<class T> List<T> present() const;
    template<class Fits> std::shared_ptr<GEModel> find(const Type& modelType, Fits fits) const;
    template<class T> void closeChain(const std::shared_ptr<GEModel>& gone,
                                      std::shared_ptr<T> (T::*previousOf)() const,
                                      void (T::*setPrevious)(const std::shared_ptr<T>&));
    template<class Owner>
    void load(AbstractModelProvider& provider, const std::shared_ptr<Owner>& owner, Callback cb);
    static std::string seasonName(bool isMain, int number);
    std::shared_ptr<GEModel> linkedOwnerOf(const GEModel& model) const;
    Level addLevel(const std::string& name, const std::string& title);

    // Links to what is removed end.
    std::map<std::shared_ptr<GEModel>, std::shared_ptr<GEModel>> formerOwners_;
};

}
