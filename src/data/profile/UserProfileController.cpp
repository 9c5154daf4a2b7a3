#include "data/profile/UserProfileController.h"

#include "core/ports/IAuthorizedServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileServerStatController.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "data/profile/UserProfileSocialInfoController.h"

namespace game {

DESCRIBE(UserProfileController) { d.base<Scriptlet>().implements<IUserProfileController>(); }

void UserProfileController::onCreate() {
    Singleton::onCreate();
    ComponentProvider::registerComponent<IUserProfileController>(this);
    userProfile_ = createUserProfileProvider();
    auto session = std::make_shared<UserProfileSessionInfoController>();
    ComponentProvider::registerComponent<UserProfileSessionInfoController>(session);
    addUserDataController(session);
    addUserDataController(std::make_shared<UserProfileSocialInfoController>());
    serverStatController_ = std::make_shared<UserProfileServerStatController>();
    addUserDataController(serverStatController_);
}

void UserProfileController::addUserDataController(std::shared_ptr<BaseUserProfileInfoController> controller) {
    controller->dataUpdated.add({this, &UserProfileController::onControllerUpdated});
    controllers_.push_back(controller);
    if (isInitialized_) controller->initialize(userProfile_);
}

void UserProfileController::init() {
    userProfile_->userProfileDataLoaded.add({this, &UserProfileController::onLoaded});
    userProfile_->saving.add({this, &UserProfileController::onSaving});
    userProfile_->loadUserProfile();
}

void UserProfileController::onLoaded() {
    for (auto& controller : controllers_) guarded([&] { controller->initialize(userProfile_); });
    isInitialized_ = true;
    dataUpdated_.raise();
}

void UserProfileController::onSaving() {
    for (auto& controller : controllers_) guarded([&] { controller->onSave(); });
}

void UserProfileController::onControllerUpdated() {
    if (isInitialized_) dataUpdated_.raise();
}

void UserProfileController::reloadServerInfo() {
    auto servers = D::i<IServerApiManager>();
    auto server = servers ? servers->getServerApi<IAuthorizedServerApi>(true) : nullptr;
    if (!server) return;
    server->sendAuthorizedRequest("/mobile/user-info", RequestType::GET,
                                  {{this,
                                    [this](const JSONNode& answer) {
                                        serverStatController_->updateStats(answer);
                                        userProfile_->saveUserProfile();
                                    }},
                                   {this, [this] { startSteplet(retryServerInfo()); }}});
}

Steplet UserProfileController::retryServerInfo() {
    co_yield RealSeconds{reloadRetryInterval};
    reloadServerInfo();
}

}
