#include "data/profile/UserProfileSessionInfoController.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/StepletRunner.h"
#include "data/gem/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Random.h"

namespace game {

int UserProfileSessionInfoController::CurrentSessionID() {
    static Random ids{std::random_device()()}; // its own, so that it changes no level
    if (!currentSessionID_) currentSessionID_ = ids.range(0, std::numeric_limits<int>::max());
    return *currentSessionID_;
}

void UserProfileSessionInfoController::Initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::Initialize(std::move(profile));
    StartNewSession();
    if (auto state = D::I<AppStateListener>())
        state->onApplicationPauseEvent.add({this, [this](bool isPaused) {
                                                if (!isPaused) CheckNewSession();
                                            }});
    auto self = std::static_pointer_cast<UserProfileSessionInfoController>(shared_from_this());
    ticks_ = StepletRunner::ImmortalInstance()->RunSteplet(tick(self));
}

Steplet UserProfileSessionInfoController::tick(std::weak_ptr<UserProfileSessionInfoController> controller) {
    for (;;) {
        co_yield RealSeconds{1};
        if (auto self = controller.lock()) self->CheckNewSession();
    }
}

void UserProfileSessionInfoController::CheckNewSession() {
    int now = TimeUtils::GetUnixTimeStamp();
    if (now - lastTime_ >= NEW_SESSION_GAP) {
        currentSessionID_.reset();
        StartNewSession();
    }
    lastTime_ = now;
}

void UserProfileSessionInfoController::StartNewSession() {
    lastTime_ = TimeUtils::GetUnixTimeStamp();
    UserSessionModel session;
    session.LocalID = CurrentSessionID();
    session.StartTime = DateTimeProvider::Now();
    _userProfile->SessionModels().push_back(session);
}

void UserProfileSessionInfoController::OnSave() {
    if (!_userProfile) return;
    auto& session = _userProfile->SessionModels().back();
    session.EndTime = DateTimeProvider::Now();
    session.ExitSceneName = Scenes::activeName();
    if (auto& levels = _userProfile->LevelModels(); !levels.empty()) session.ExitLevel = levels.back().Level;
    auto manager = D::I<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto life = models ? models->getModel<ResourceModel>("life") : nullptr;
    if (life && life->UserData()) session.LifeCount = life->ResourceUserData()->Value();
}

}
