/*
 * Creates the profile and its info controllers, and ties their events together. onCreate must run
 * before init, which uses the provider made there and starts the load. Once the data is there,
 * each controller is initialized with the profile and dataUpdated_ is raised; from then on an
 * update from a controller raises it again. Before a save the controllers get onSave, to put in
 * what they hold.
 */
#include "data/profile/UserProfileController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Subclasses.h"
#include "data/Events.h"
#include "data/profile/UserProfileServerStatController.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "net/UserInteractionServerApi.h"

namespace game {

DESCRIBE(UserProfileController) { d.base<Scriptlet>().implements<IUserProfileController>(); }

void UserProfileController::onCreate() {
    Singleton::onCreate();
    ComponentProvider::registerComponent<IUserProfileController>(this);
    userProfile_ = createUserProfileProvider();
    controllers_ = Subclasses<BaseUserProfileInfoController>::make();
    subscribe<ProgressReceived>({this, &UserProfileController::onProgressReceived});
    for (auto& controller : controllers_)
        controller->dataUpdated.add({this, &UserProfileController::onControllerUpdated});
    ComponentProvider::registerComponent<UserProfileSessionInfoController>(
        infoController<UserProfileSessionInfoController>());
}

void UserProfileController::init() {
    // Both handlers are added before the load begins, so that one that ends within the call is
    // noticed too.
    userProfile_->userProfileDataLoaded.add({this, &UserProfileController::onDataThere});
    userProfile_->saving.add({this, &UserProfileController::onSaving});
    userProfile_->loadUserProfile();
}

void UserProfileController::onDataThere() {
    for (auto& controller : controllers_) guarded([&] { controller->initialize(userProfile_); });
    // Set only after the loop: updates that controllers raise while they are initialized are
    // swallowed by onControllerUpdated, and the single raise below stands for them all.
    isInitialized_ = true;
    dataUpdated_.raise();
}

void UserProfileController::onProgressReceived(const ProgressReceived& news) {
    if (!news.isOtherPlayer) return;
    // While the profile is still loading this is only queued, and is applied to the stored data
    // once that is there.
    userProfile_->forgetPlayer();
    userProfile_->saveUserProfile();
    onControllerUpdated();
}

void UserProfileController::onSaving() {
    for (auto& controller : controllers_) guarded([&] { controller->onSave(); });
}

void UserProfileController::onControllerUpdated() {
    if (isInitialized_) dataUpdated_.raise();
}

void UserProfileController::reloadServerInfo() {
    auto server = serverApi<UserInteractionServerApi>(true);
    // Without a server nothing is asked, and no retry is started either.
    if (!server) return;
    server->getUserInfoFromServer({{this,
                                    [this](const JSONNode& answer) {
                                        infoController<UserProfileServerStatController>()->updateStats(
                                            answer);
                                        // The new statistics are only in memory until this save.
                                        userProfile_->saveUserProfile();
                                    }},
                                   {this, [this] {
                                        // Requests that fail while a retry is waiting share it, so
                                        // they don't pile up into several.
                                        if (!nextTry_.isRunning()) nextTry_ = startSteplet(retryServerInfo());
                                    }}});
}

Steplet UserProfileController::retryServerInfo() {
    co_yield RealSeconds{reloadRetryInterval};
    reloadServerInfo();
}

}
