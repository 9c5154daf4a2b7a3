/*
 * Runs the loading in two stages, entities and then the player's data, each started by a begin
 * function and ended by its listener. A failure in either stage ends the run with a failed event;
 * when both succeed, a complete event follows. A call of reloadUserData enters at the second stage
 * and so leaves the entities as they are.
 */
#include "data/gem/BaseGEManager.h"

namespace game {

DESCRIBE(BaseGEManager) { d.base<AbstractGEManager>(); }

void BaseGEManager::load(const std::string&) { beginLoad(); }
void BaseGEManager::reloadUserData() { beginLoadGEUserDataManager(); }

void BaseGEManager::setModelManager(std::shared_ptr<AbstractGEModelManager> manager) {
    // Without this, a late answer of the old manager would be taken for one of the new.
    if (modelManager_) modelManager_->loadingEventHandler.remove({this, &BaseGEManager::onModelsLoading});
    modelManager_ = std::move(manager);
}

void BaseGEManager::setUserDataManager(std::shared_ptr<AbstractGEUserDataManager> manager) {
    if (userDataManager_)
        userDataManager_->loadingEventHandler.remove({this, &BaseGEManager::onUserDataLoading});
    userDataManager_ = std::move(manager);
    // Raised after the swap, so listeners that ask getUserDataManager already get the new one.
    setUserDataManagerEventHandler.raise(userDataManager_);
}

// Each load listens for its own answer only: the managers also load when models come late.
void BaseGEManager::beginLoad() {
    Action<LoadingEventArgs> onLoading{this, &BaseGEManager::onModelsLoading};
    // Removing first keeps a repeated load from listening twice. The listener is added before load
    // is called, since the answer may come within that call.
    modelManager_->loadingEventHandler.remove(onLoading);
    modelManager_->loadingEventHandler.add(onLoading);
    modelManager_->load();
}

void BaseGEManager::onModelsLoading(const LoadingEventArgs& args) {
    if (args.state == LoadingState::inProgress) return;
    // Taken off before the next step, so that a later load of models doesn't start the user data
    // again.
    modelManager_->loadingEventHandler.remove({this, &BaseGEManager::onModelsLoading});
    if (args.state == LoadingState::failed)
        onFailureLoading(args.lastErrorMsg);
    else
        beginLoadGEUserDataManager();
}

void BaseGEManager::beginLoadGEUserDataManager() {
    Action<GEUserDataManagerLoadingEventArgs> onLoading{this, &BaseGEManager::onUserDataLoading};
    userDataManager_->loadingEventHandler.remove(onLoading);
    userDataManager_->loadingEventHandler.add(onLoading);
    userDataManager_->load();
}

void BaseGEManager::onUserDataLoading(const GEUserDataManagerLoadingEventArgs& args) {
    // An answer that names models is about late ones; the wait goes on until one without models
    // says complete or failed.
    if (args.state == LoadingState::inProgress || !args.models.empty()) return;
    userDataManager_->loadingEventHandler.remove({this, &BaseGEManager::onUserDataLoading});
    if (args.state == LoadingState::failed)
        onFailureLoading(args.lastErrorMsg);
    else
        onSuccessLoading();
}

void BaseGEManager::onSuccessLoading() { loadingEventHandler.raise({LoadingState::complete, {}}); }
void BaseGEManager::onFailureLoading(const std::string& msgError) {
    loadingEventHandler.raise({LoadingState::failed, msgError});
}

}
