// The game-entity manager: builds the managers, from parts that a game may replace, and takes in entities that come
// later, such as the levels of a downloaded pack.
//
//   auto manager = D::i<CommonGEManager>();
//   manager->init();
//   manager->loadingEventHandler.add({this, &Loader::onLoaded});
//   manager->load();
#pragma once

#include "core/registry/Service.h"
#include "data/gem/BaseGEManager.h"
#include "data/gem/IGEModulesFactory.h"
#include "data/sync/GEUserDataFileStorage.h"

namespace game {

class CommonGEManager : public BaseGEManager {
public:
    void init() override;
    void load(const std::string& socialNetworkTag = {}) override; // drops what was loaded before

    // Gives them the player's data, adds and links them. The callback belongs to this call; the event tells everybody
    // else. They aren't saved.
    void addOrUpdateModels(const GEModelMap& models, Action<bool> done = {});
    Event<bool> onModelsUpdated;

    void onPause(bool isPaused) override;
    void onQuit() override { onPause(true); }

    static void describe(Describe<CommonGEManager>&);

protected:
    virtual std::shared_ptr<AbstractGEModelManager> createModelManager();
    virtual std::shared_ptr<AbstractGEUserDataManager> createUserDataManager();
    virtual std::shared_ptr<ILevelManager> createLevelManager();
    virtual std::shared_ptr<AbstractModelProvider> createAllModelProvider();
    virtual AbstractGEModelManager::BonusResourceNames createResourceNamesToBonusResourceNamesMap() {
        return {};
    }

    Service<IGEModulesFactory> geModulesFactory;
    std::shared_ptr<GEUserDataFileStorage> userDataStorage; // there before the managers

private:
    Steplet resetAndLoad();
    bool addToModelManager(const GEModelMap& models);

    Steplet loading_;
};

}
