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
    ComponentProvider::RegisterComponent<IUserProfileController>(this);
    userProfile_ = CreateUserProfileProvider();
    auto session = std::make_shared<UserProfileSessionInfoController>();
    ComponentProvider::RegisterComponent<UserProfileSessionInfoController>(session);
    AddUserDataController(session);
    AddUserDataController(std::make_shared<UserProfileSocialInfoController>());
    serverStatController_ = std::make_shared<UserProfileServerStatController>();
    AddUserDataController(serverStatController_);
}

void UserProfileController::AddUserDataController(std::shared_ptr<BaseUserProfileInfoController> controller) {
    controller->DataUpdated.add({this, &UserProfileController::onControllerUpdated});
    controllers_.push_back(controller);
    if (isInitialized_) controller->Initialize(userProfile_);
}

void UserProfileController::Init() {
    userProfile_->UserProfileDataLoaded.add({this, &UserProfileController::onLoaded});
    userProfile_->Saving.add({this, &UserProfileController::onSaving});
    userProfile_->LoadUserProfile();
}

void UserProfileController::onLoaded() {
    for (auto& controller : controllers_) guarded([&] { controller->Initialize(userProfile_); });
    isInitialized_ = true;
    dataUpdated_.raise();
}

void UserProfileController::onSaving() {
    for (auto& controller : controllers_) guarded([&] { controller->OnSave(); });
}

void UserProfileController::onControllerUpdated() {
    if (isInitialized_) dataUpdated_.raise();
}

void UserProfileController::ReloadServerInfo() {
    auto servers = D::I<IServerApiManager>();
    auto server = servers ? servers->GetServerApi<IAuthorizedServerApi>(true) : nullptr;
    if (!server) return;
    server->SendAuthorizedRequest("/mobile/user-info", RequestType::GET,
                                  {{this,
                                    [this](const JSONNode& answer) {
                                        serverStatController_->UpdateStats(answer);
                                        userProfile_->SaveUserProfile();
                                    }},
                                   {this, [this] { startSteplet(retryServerInfo()); }}});
}

Steplet UserProfileController::retryServerInfo() {
    co_yield RealSeconds{RELOAD_RETRY_INTERVAL};
    ReloadServerInfo();
}

}
