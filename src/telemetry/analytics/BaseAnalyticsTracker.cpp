#include "telemetry/analytics/BaseAnalyticsTracker.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IFocusGroupController.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(BaseAnalyticsTracker) { d.base<Scriptlet>(); }

static std::shared_ptr<IAuthorizationServerApi> session(bool required = false) {
    auto manager = D::i<IServerApiManager>();
    return manager ? manager->getServerApi<IAuthorizationServerApi>(required) : nullptr;
}

void BaseAnalyticsTracker::initialize() {
    startSteplet(trackFG());
    if (auto groups = D::i<IFocusGroupController>())
        groups->focusGroupChanged().add({this, &BaseAnalyticsTracker::onFGChanged});
    auto api = session(true);
    if (!api) return;
    api->loginSuccessCompletedEvent().add({this, &BaseAnalyticsTracker::onLogin});
    userId_ = api->userId();
    startSteplet(storeUserId(userId_));
}

void BaseAnalyticsTracker::onFGChanged() { startSteplet(trackFG()); }

void BaseAnalyticsTracker::onLogin() {
    if (auto api = session(); api && api->userId() != userId_) {
        userId_ = api->userId();
        startSteplet(storeUserId(userId_));
    }
}

Steplet BaseAnalyticsTracker::trackFG() {
    for (;; co_yield nullptr) {
        auto profile = UserProfileController::instance();
        auto api = session();
        if (!profile || !profile->userProfile()->modelLoaded() || !api) continue;
        if (api->currentSessionState() != SessionState::Opened) continue;
        co_yield doTrackFG(profile->userProfile()->focusGroupId());
        co_return;
    }
}

Steplet BaseAnalyticsTracker::doTrackFG(std::string) { co_yield nullptr; }
Steplet BaseAnalyticsTracker::storeUserId(std::string) { co_yield nullptr; }

Steplet BaseAnalyticsTracker::waitForGameParameters() {
    for (;; co_yield nullptr) {
        auto parameters = D::i<GameParameters>();
        if (!parameters || !parameters->isLoaded()) continue;
        gameParameters = parameters;
        co_return;
    }
}

std::optional<BaseAnalyticsTracker::Level> BaseAnalyticsTracker::tryGetValidValues(
    const Texts& paramObjects) {
    auto title = paramObjects.find("lvlTitle"), season = paramObjects.find("isMainSeason");
    if (title == paramObjects.end() || season == paramObjects.end()) return {};
    auto number = Text::parse<int>(title->second);
    std::string isMain = Text::lower(season->second);
    if (!number || (isMain != "true" && isMain != "false")) return {};
    return Level{*number, isMain == "true"};
}

std::optional<int> BaseAnalyticsTracker::checkLevelCompletion(const std::string& eventName,
                                                              const Texts& paramObjects) {
    if (eventName != "WinScenario.win") return {};
    auto level = tryGetValidValues(paramObjects);
    if (!level || !level->isMainSeason) return {};
    return level->number;
}

bool BaseAnalyticsTracker::checkTutorialCompletion(const std::string& eventName, const Texts& paramObjects) {
    return checkLevelCompletion(eventName, paramObjects) == tutorialCompleteLevelNumber;
}

static std::optional<std::chrono::milliseconds> sinceInstall() {
    auto profile = UserProfileController::instance();
    if (!profile || !profile->isInitialized() || !profile->userProfile()->modelLoaded()) return {};
    return DateTimeProvider::utcNow() - profile->userProfile()->appInstallDate();
}

bool BaseAnalyticsTracker::checkRetentionDayN(int day) {
    auto time = sinceInstall();
    return time && *time / std::chrono::days(1) == day;
}

int BaseAnalyticsTracker::secondsFromInstall() {
    return int(sinceInstall().value_or(std::chrono::milliseconds(0)) / std::chrono::seconds(1));
}

bool BaseAnalyticsTracker::isAdditionalInterestingEvent(const std::string& eventName) {
    static const std::set<std::string> names{"clan_first_message", "clan_ask_lives", "clan_help",
                                             "clan_login"};
    return names.contains(eventName);
}

}
