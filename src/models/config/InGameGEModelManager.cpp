/*
 * Completes the in-game models once their data is loaded. First the resources that come from no
 * data source are added, then the ids that levels, episodes, seasons and selectors hold are
 * resolved to pointers. An id that finds no model mostly leaves its link as it was. The links
 * between levels and modifications come after those to episodes, because they look at the episode
 * of a level.
 */
#include "models/config/InGameGEModelManager.h"

#include "data/resources/ResourceModel.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/catalogue/LvlModificationLinkModel.h"

namespace game {

void InGameGEModelManager::onLoadComplete() {
    // Boosts that are given for an advertisement before a level, or after a lost one.
    constexpr std::pair<int, const char*> virtualResources[] = {
        {1000, "preingame_steps"},      {1001, "preingame_firework"}, {1002, "preingame_bomb"},
        {1003, "preingame_multicolor"}, {1004, "advertising_moves"},  {1005, "preingame_lineAndBomb"},
    };
    GEModels resources;
    for (auto& [id, name] : virtualResources) {
        auto resource = std::make_shared<ResourceModel>(id, name);
        resource->defaultMaxValue = 5;
        resources.push_back(resource);
    }
    // Added ahead of the base class's own completion, so that whatever it does there already finds
    // these resources.
    addOrUpdateModels(Type::of<ResourceModel>(), resources, false);
    BaseGEModelManager::onLoadComplete();
}

namespace {

// What the links of a kind give to each level. Those whose level or modification isn't there are passed over.
template<class Link> std::vector<std::pair<std::shared_ptr<LvlModel>, UDModification::Pointer>> findLinked(
    const AbstractGEModelManager& models) {
    std::vector<std::pair<std::shared_ptr<LvlModel>, UDModification::Pointer>> found;
    for (auto& link : models.getModels<Link>()) {
        auto level = models.getModel<LvlModel>(link->lvl);
        auto modification = models.getModel<UDModification>(link->modification);
        if (level && modification) found.emplace_back(level, modification);
    }
    return found;
}

}

void InGameGEModelManager::linkModels() {
    BaseGEModelManager::linkModels();
    for (auto& level : getModels<LvlModel>()) {
        // The loops below append to both lists, so linking a second time without clearing them
        // would apply each modification twice.
        level->winModifications.clear();
        level->startModifications.clear();
        if (auto previous = getModel<LvlModel>(level->prevLvlId())) level->setPrevLvl(previous);
        if (auto episode = getModel<EpisodeModel>(level->episodeId())) level->setEpisode(episode);
    }
    for (auto& episode : getModels<EpisodeModel>()) {
        if (auto season = getModel<SeasonModel>(episode->seasonId())) episode->setSeason(season);
        if (auto previous = getModel<EpisodeModel>(episode->previousEpisodeId()))
            episode->setPreviousEpisode(previous);
        // A product id of -1 means that the episode names none itself and takes the common
        // unlocking product.
        auto product = episode->productId() == -1 ? getModel<ProductModel>(episodeUnlockingProductName)
                                                  : getModel<ProductModel>(episode->productId());
        if (product) episode->setProduct(product);
    }
    for (auto& season : getModels<SeasonModel>())
        if (auto episode = getModel<EpisodeModel>(season->episodeId())) season->setEpisode(episode);

    // Needs the episodes linked above. In an episode without a previous one, a modification with
    // "_rum_" in its name is left out, so winning there gives no such reward; all others are kept.
    for (auto& [level, modification] : findLinked<WinLvlModificationLinkModel>(*this)) {
        auto episode = level->episode();
        if (!episode)
            markModelForRemoving(level); // nobody can get there
        else if (episode->previousEpisode() || modification->name().find("_rum_") == std::string::npos)
            level->winModifications.push_back(modification);
    }
    // Unlike the win links, these are attached whether or not the level has an episode.
    for (auto& [level, modification] : findLinked<StartLvlModificationLinkModel>(*this))
        level->startModifications.push_back(modification);
    linkInGameSelectorAndLvls();
}

void InGameGEModelManager::linkInGameSelectorAndLvls() {
    // The result is assigned even when it is null, so a selector whose level has gone doesn't keep
    // the old one.
    for (auto& selector : getModels<InGameSelectorModel>())
        selector->level = getModel<LvlModel>(selector->levelId);
}

}
