/*
 * Keeps the list of play sessions in the profile and notices when the player returns. `initialize`
 * opens a session; from then on a tick each second and each resume call `checkNewSession`, which
 * compares two clocks with their last readings. `onSave` fills in the end of the newest session.
 */
#include "data/profile/UserProfileSessionInfoController.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"
#include "engine/device/Device.h"

#include <random>

namespace game {

DESCRIBE(UserProfileSessionInfoController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

// The shift keeps the number between 0 and 2147483647, so it can't be `unknownId`, which is -1.
int UserProfileSessionInfoController::currentSessionID() {
    // Of the device, so that it changes no level, and a forked process has another one.
    if (!currentSessionID_) currentSessionID_ = int(std::random_device()() >> 1);
    return *currentSessionID_;
}

void UserProfileSessionInfoController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(std::move(profile));
    startNewSession();
    if (auto state = D::i<AppStateListener>())
        state->onApplicationPauseEvent.add({this, [this](bool isPaused) {
                                                if (!isPaused) checkNewSession();
                                            }});
    auto self = std::static_pointer_cast<UserProfileSessionInfoController>(shared_from_this());
    ticks_ = StepletRunner::immortalInstance()->runSteplet(tick(self));
}

// Locks the controller for one check at a time; a strong pointer in this endless loop would keep
// the destructor, which stops the ticks, from running.
Steplet UserProfileSessionInfoController::tick(std::weak_ptr<UserProfileSessionInfoController> controller) {
    for (;;) {
        co_yield RealSeconds{1};
        if (auto self = controller.lock()) self->checkNewSession();
    }
}

// After 40 minutes away both clocks show 2400 seconds: a new session, and `returned`. A clock set
// an hour ahead shows 3600 against about 1 second of uptime: a new session, but no `returned`.
void UserProfileSessionInfoController::checkNewSession() {
    int64_t now = TimeUtils::getUnixTimeStamp();
    bool wasAway = Device::uptime() - lastUptime_ >= newSessionGap;
    if (now - lastTime_ >= newSessionGap) {
        currentSessionID_.reset();
        startNewSession();
    }
    lastTime_ = now;
    lastUptime_ = Device::uptime();
    // Raised last, when the new session and the clock readings are in place.
    if (wasAway) returned.raise();
}

void UserProfileSessionInfoController::startNewSession() {
    lastTime_ = TimeUtils::getUnixTimeStamp();
    lastUptime_ = Device::uptime();
    UserSessionModel session;
    session.localID = currentSessionID();
    session.startTime = DateTimeProvider::now();
    auto& sessions = userProfile_->sessionModels();
    sessions.push_back(session);
    // Of 53 entries the oldest 3 go.
    if (sessions.size() > maxStoredSessions)
        sessions.erase(sessions.begin(), sessions.end() - maxStoredSessions);
}

void UserProfileSessionInfoController::onSave() {
    if (!userProfile_) return;
    // The list isn't empty: `initialize` pushes a session, and trimming leaves 50.
    auto& session = userProfile_->sessionModels().back();
    session.endTime = DateTimeProvider::now();
    session.exitSceneName = Scenes::activeName();
    if (auto& levels = userProfile_->levelModels(); !levels.empty()) session.exitLevel = levels.back().level;
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto life = models ? models->getModel<ResourceModel>("life") : nullptr;
    if (life && life->userData()) session.lifeCount = life->resourceUserData()->value();
}

}
