// Loads the entities first, then the player's data of them.
#pragma once

#include "data/entities/AbstractGEManager.h"

namespace game {

// Both managers must be set before load, and the one of the user data before reloadUserData: the
// begin functions use them without a check for null.
class BaseGEManager : public AbstractGEManager {
public:
    void init() override {}
    virtual void load(const std::string& socialNetworkTag = {}); // answered by loadingEventHandler
    virtual void reloadUserData();                               // as well

    std::shared_ptr<AbstractGEModelManager> getModelManager() const override { return modelManager_; }
    std::shared_ptr<AbstractGEUserDataManager> getUserDataManager() const override {
        return userDataManager_;
    }
    std::shared_ptr<ILevelManager> getLevelManager() const override { return levelManager; }

    void setModelManager(std::shared_ptr<AbstractGEModelManager> manager);
    void setUserDataManager(std::shared_ptr<AbstractGEUserDataManager> manager);

    static void describe(Describe<BaseGEManager>&);

protected:
    void beginLoad();
    // Reached after the entities have loaded and also straight from reloadUserData, so an override
    // must suit both.
    virtual void beginLoadGEUserDataManager();
    // An override of this or of onFailureLoading that doesn't call the base leaves
    // loadingEventHandler without its closing event.
    virtual void onSuccessLoading();
    virtual void onFailureLoading(const std::string& msgError);

    // Not set in this class: getLevelManager gives null until a derived class fills it.
    std::shared_ptr<ILevelManager> levelManager;

private:
    void onModelsLoading(const LoadingEventArgs& args);
    void onUserDataLoading(const GEUserDataManagerLoadingEventArgs& args);

    // To be replaced through setModelManager, which also takes the listener off the old one.
    std::shared_ptr<AbstractGEModelManager> modelManager_;
    std::shared_ptr<AbstractGEUserDataManager> userDataManager_;
};

}
