/*
 * Does the work that the trackers share. It follows the focus group and the user id and hands them
 * to the virtual doTrackFG() and storeUserId(), and it reads levels and the time since the install
 * for the subclasses. initialize() subscribes and passes on what is known, the handlers pass on
 * what changes later, and forget() ends both.
 */
#include "telemetry/analytics/BaseAnalyticsTracker.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IFocusGroupController.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"
#include "level/Events.h"

namespace game {

DESCRIBE(BaseAnalyticsTracker) { d.base<Scriptlet>(); }

static std::shared_ptr<IAuthorizationServerApi> session(bool required = false) {
    auto manager = D::i<IServerApiManager>();
    return manager ? serverApi<IAuthorizationServerApi>(required) : nullptr;
}

void BaseAnalyticsTracker::initialize() {
    startSteplet(trackFG());
    if (auto groups = D::i<IFocusGroupController>())
        groups->focusGroupChanged().add({this, &BaseAnalyticsTracker::onFGChanged});
    auto api = session(true);
    if (!api) return;
    api->loginSuccessCompletedEvent().add({this, &BaseAnalyticsTracker::onLogin});
    // Kept so that onLogin() can tell a new id from the one already passed on.
    userId_ = api->userId();
    startSteplet(storeUserId(userId_));
}

// They outlive this tracker, and may tell something at any time.
void BaseAnalyticsTracker::forget() {
    stopAllSteplets();
    if (auto groups = D::i<IFocusGroupController>())
        groups->focusGroupChanged().remove({this, &BaseAnalyticsTracker::onFGChanged});
    if (auto api = session())
        api->loginSuccessCompletedEvent().remove({this, &BaseAnalyticsTracker::onLogin});
}

void BaseAnalyticsTracker::onFGChanged() { startSteplet(trackFG()); }

void BaseAnalyticsTracker::onLogin() {
    if (auto api = session(); api && api->userId() != userId_) {
        userId_ = api->userId();
        startSteplet(storeUserId(userId_));
    }
}

Steplet BaseAnalyticsTracker::trackFG() {
    // A continue still runs the co_yield in the loop's head, so a failed check waits for the next
    // turn instead of spinning. Profile and session are looked up anew each time, because either
    // may appear later.
    for (;; co_yield nullptr) {
        auto profile = UserProfileController::instance();
        auto api = session();
        if (!profile || !profile->userProfile()->modelLoaded() || !api) continue;
        if (api->currentSessionState() != SessionState::Opened) continue;
        // The id is read only now, so a change during the wait is included.
        co_yield doTrackFG(profile->userProfile()->focusGroupId());
        co_return;
    }
}

// These defaults do nothing; the co_yield is what makes them coroutines.
Steplet BaseAnalyticsTracker::doTrackFG(std::string) { co_yield nullptr; }
Steplet BaseAnalyticsTracker::storeUserId(std::string) { co_yield nullptr; }

Steplet BaseAnalyticsTracker::waitForGameParameters() {
    for (;; co_yield nullptr) {
        auto parameters = D::i<GameParameters>();
        if (!parameters || !parameters->isLoaded()) continue;
        // Set only once the parameters are loaded, so a steplet that has waited for this may read
        // them without asking again.
        gameParameters = parameters;
        co_return;
    }
}

Steplet BaseAnalyticsTracker::waitForUserData() {
    for (;; co_yield nullptr) {
        auto data = Player::data();
        if (data && data->isLoaded()) co_return;
    }
}

std::string BaseAnalyticsTracker::textOf(const Texts& paramObjects, const std::string& key) {
    auto found = paramObjects.find(key);
    return found == paramObjects.end() ? "" : found->second;
}

std::optional<int> BaseAnalyticsTracker::levelNumber(const Texts& paramObjects) {
    // A title of "12" gives 12; with the title "Harbour" and the level "12" the second text
    // decides, and the result is 12 as well.
    auto number = Text::parse<int>(textOf(paramObjects, "lvlTitle"));
    return number ? number : Text::parse<int>(textOf(paramObjects, "level"));
}

std::optional<BaseAnalyticsTracker::Level> BaseAnalyticsTracker::tryGetValidValues(
    const Texts& paramObjects) {
    auto isMainSeason = Text::parse<bool>(textOf(paramObjects, "isMainSeason"));
    // This asks whether the text could be read, not whether it is true: "False" with level 12
    // gives {12, false}, which mainSeasonLevel() then drops.
    auto number = isMainSeason ? levelNumber(paramObjects) : std::nullopt;
    return number ? std::optional(Level{*number, *isMainSeason}) : std::nullopt;
}

std::optional<int> BaseAnalyticsTracker::mainSeasonLevel(const Texts& paramObjects) {
    auto level = tryGetValidValues(paramObjects);
    return level && level->isMainSeason ? std::optional(level->number) : std::nullopt;
}

std::optional<int> BaseAnalyticsTracker::checkLevelCompletion(const std::string& eventName,
                                                              const Texts& paramObjects) {
    return eventName == LevelWon::eventName ? mainSeasonLevel(paramObjects) : std::nullopt;
}

bool BaseAnalyticsTracker::checkTutorialCompletion(const std::string& eventName, const Texts& paramObjects) {
    // An empty optional never equals a number, so other events and other seasons give false, and
    // only a won level 5 gives true.
    return checkLevelCompletion(eventName, paramObjects) == tutorialCompleteLevelNumber;
}

static std::optional<std::chrono::milliseconds> sinceInstall() {
    auto profile = UserProfileController::instance();
    if (!profile || !profile->isInitialized() || !profile->userProfile()->modelLoaded()) return {};
    return DateTimeProvider::utcNow() - profile->userProfile()->appInstallDate();
}

bool BaseAnalyticsTracker::checkRetentionDayN(int day) {
    auto time = sinceInstall();
    // The division drops the fraction: 47 hours are day 1 and 48 hours are day 2.
    return time && *time / std::chrono::days(1) == day;
}

int BaseAnalyticsTracker::secondsFromInstall() {
    // The 0 also stands for a profile that isn't loaded, so a caller to whom the age matters must
    // wait for the profile first.
    return int(sinceInstall().value_or(std::chrono::milliseconds(0)) / std::chrono::seconds(1));
}

bool BaseAnalyticsTracker::isAdditionalInterestingEvent(const std::string& eventName) {
    static const std::set<std::string> names{"clan_first_message", "clan_ask_lives", "clan_help",
                                             "clan_login"};
    return names.contains(eventName);
}

}
