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
        resource->DefaultMaxValue = 5;
        resources.push_back(resource);
    }
    AddOrUpdateModels(Type::of<ResourceModel>(), resources, false);
    BaseGEModelManager::onLoadComplete();
}

namespace {

// What the links of a kind give to each level. Those whose level or modification isn't there are passed over.
template<class Link> std::vector<std::pair<std::shared_ptr<LvlModel>, UDModification::Pointer>> findLinked(
    const AbstractGEModelManager& models) {
    std::vector<std::pair<std::shared_ptr<LvlModel>, UDModification::Pointer>> found;
    for (auto& link : models.getModels<Link>()) {
        auto level = models.getModel<LvlModel>(link->Lvl);
        auto modification = models.getModel<UDModification>(link->Modification);
        if (level && modification) found.emplace_back(level, modification);
    }
    return found;
}

}

void InGameGEModelManager::LinkModels() {
    BaseGEModelManager::LinkModels();
    for (auto& level : getModels<LvlModel>()) {
        level->WinModifications.clear();
        level->StartModifications.clear();
        if (auto previous = getModel<LvlModel>(level->PrevLvlId())) level->SetPrevLvl(previous);
        if (auto episode = getModel<EpisodeModel>(level->EpisodeId())) level->SetEpisode(episode);
    }
    for (auto& episode : getModels<EpisodeModel>()) {
        if (auto season = getModel<SeasonModel>(episode->SeasonId())) episode->SetSeason(season);
        if (auto previous = getModel<EpisodeModel>(episode->PreviousEpisodeId()))
            episode->SetPreviousEpisode(previous);
        auto product = episode->ProductId() == -1 ? getModel<ProductModel>(EpisodeUnlockingProductName)
                                                  : getModel<ProductModel>(episode->ProductId());
        if (product) episode->SetProduct(product);
    }
    for (auto& season : getModels<SeasonModel>())
        if (auto episode = getModel<EpisodeModel>(season->EpisodeId())) season->SetEpisode(episode);

    for (auto& [level, modification] : findLinked<WinLvlModificationLinkModel>(*this)) {
        auto episode = level->Episode();
        if (!episode)
            MarkModelForRemoving(level); // nobody can get there
        else if (episode->PreviousEpisode() || modification->Name().find("_rum_") == std::string::npos)
            level->WinModifications.push_back(modification);
    }
    for (auto& [level, modification] : findLinked<StartLvlModificationLinkModel>(*this))
        level->StartModifications.push_back(modification);
    linkInGameSelectorAndLvls();
}

void InGameGEModelManager::linkInGameSelectorAndLvls() {
    for (auto& selector : getModels<InGameSelectorModel>())
        selector->Level = getModel<LvlModel>(selector->LevelId);
}

}
