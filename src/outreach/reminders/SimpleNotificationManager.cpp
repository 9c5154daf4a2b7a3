/*
 * Decides when reminders are planned, planned anew or dropped, and leaves the list of them to
 * Controller. work() waits until preferences and level data are ready, calls initialize() once,
 * and then clears away, second by second, what would arrive while the player is looking. welcome()
 * rewards arrived reminders first, then restarts the delays, then applies the settings. Calls to
 * send or cancel that come before initialize() wait in waiting_ and are carried out in their
 * order.
 */
#include "outreach/reminders/SimpleNotificationManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/Events.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Describe.h"
#include "lobby/scenarios/Visit.h"
#include "outreach/reminders/LocalNotification.h"
#include "outreach/reminders/NotificationExpiredAwardAction.h"
#include "outreach/reminders/StaticNotificationController.h"

namespace game {

using Controller = StaticNotificationController;

DESCRIBE(SimpleNotificationManager) {
    d.base<Scriptlet>();
    d.field("expiredActions", &SimpleNotificationManager::expiredActions);
    d.field("interestingVariables", &SimpleNotificationManager::interestingVariables);
}

void SimpleNotificationManager::onCreate() {
    Controller::load();
    ComponentProvider::registerComponent<INotificationManager>(this);
}

// While the game is in front, it needs no reminders: what falls due then is dropped a moment before.
Steplet SimpleNotificationManager::work() {
    auto isReady = [] {
        auto prefs = D::i<IPersistentPrefs>();
        auto data = D::i<AbstractGEManager>();
        return prefs && prefs->isReady() && data && data->getLevelManager()->isLoaded();
    };
    while (!isReady()) co_yield nullptr;
    initialize();
    constexpr int ahead = 2; // seconds
    for (;;) {
        int64_t until = TimeUtils::getUnixTimeStamp() + ahead;
        // The span leaves out its start and takes in its end, so one follows the other without a
        // gap: with seenUntil_ at 101 and the clock at 100, what arrives at 102 is dropped two
        // seconds early.
        if (isInFront_) Controller::cancelDue(seenUntil_, until);
        // Moves on without focus too; otherwise the next span in front would take in reminders
        // that arrived meanwhile, and checkExpiredActions() would not find them.
        seenUntil_ = until;
        co_yield RealSeconds{1};
    }
}

void SimpleNotificationManager::initialize() {
    listen(DialogueLua::onVariableValueChanged, {this, &SimpleNotificationManager::onVariableChanged});
    for (auto& name : interestingVariables) Controller::setVariable(name, DialogueLua::getVariable(name));
    // load() left this off, and sendNotification() plans nothing while it is off, so it must be
    // set before welcome().
    Controller::notificationOn = notificationOn();
    welcome();
    if (auto visit = D::i<Visit>()) listen(visit->returned, {this, &SimpleNotificationManager::welcome});
    listen(Localization::onLocalize, {this, &SimpleNotificationManager::applyNotificationsSettings});
    subscribe<ProgressReceived>({this, [this](const ProgressReceived& news) {
                                     if (!news.isOtherPlayer) return;
                                     Controller::forgetAll();
                                     rePushStartNotifications();
                                 }});
    // Must be true before the loop, or the calls repeated there would land in waiting_ again. As
    // their order is kept, a send of 5 followed by a cancel of 5 ends cancelled.
    initialized_ = true;
    for (auto [id, isSent] : std::exchange(waiting_, {}))
        isSent ? sendNotification(id) : cancelNotification(id);
    ComponentProvider::registerComponent<SimpleNotificationManager>(this);
}

// The player is here, after a start or after a while with the game in memory: what has arrived has done its work, and the days
// until the next ones count from now.
void SimpleNotificationManager::welcome() {
    seenUntil_ = TimeUtils::getUnixTimeStamp();
    LocalNotification::clearNotifications();
    checkExpiredActions();
    rePushStartNotifications();
    // Comes last because planning looks at the switch but not at the provider: with another
    // provider than Local, this takes what was just planned off the device again.
    applyNotificationsSettings();
}

bool SimpleNotificationManager::notificationOn() const {
    return !isOver_ && D::i<GameSettings>()->notificationOn();
}

void SimpleNotificationManager::setNotificationOn(bool isOn) {
    bool isChanged = notificationOn() != isOn;
    D::i<GameSettings>()->setNotificationOn(isOn);
    applyNotificationsSettings();
    if (isChanged) onStatusChanged.raise(isOn);
}

NotificationsProviderType SimpleNotificationManager::notificationsProvider() const {
    return D::i<GameSettings>()->notificationsProvider();
}

void SimpleNotificationManager::setNotificationsProvider(NotificationsProviderType provider) {
    D::i<GameSettings>()->setNotificationsProvider(provider);
    applyNotificationsSettings();
}

void SimpleNotificationManager::applyNotificationsSettings() {
    Controller::notificationOn = notificationOn();
    // Turning off here keeps the list, so entries that still lie ahead can be handed over later
    // with the same arrival times.
    if (notificationOn() && notificationsProvider() == NotificationsProviderType::Local)
        Controller::sendRelevantNotifications();
    else
        Controller::cancelAllNotifications();
}

std::shared_ptr<IPushNotification> SimpleNotificationManager::addNotification(
    std::shared_ptr<IPushNotification> added) {
    return Controller::addNotification(std::move(added));
}
std::shared_ptr<IPushNotification> SimpleNotificationManager::getNotification(int id) const {
    return Controller::getNotification(id);
}
std::shared_ptr<IPushNotification> SimpleNotificationManager::getNotification(const std::string& name) const {
    return Controller::getNotification(name);
}

void SimpleNotificationManager::sendNotification(int id) {
    if (!initialized_) return waiting_.push_back({id, true});
    Controller::sendNotification(id);
}
void SimpleNotificationManager::cancelNotification(int id) {
    if (!initialized_) return waiting_.push_back({id, false});
    Controller::cancelNotification(id);
}

void SimpleNotificationManager::end() {
    // Outweighs the stored setting without changing it, for as long as this object lives.
    isOver_ = true;
    Controller::notificationOn = false;
    Controller::forgetAll();
}

// Of several gifts the largest is given.
void SimpleNotificationManager::checkExpiredActions() {
    Ref<NotificationExpiredAwardAction> largest;
    for (auto& action : expiredActions) {
        if (!Controller::checkIfExpired(action->id)) continue;
        auto award = action.as<NotificationExpiredAwardAction>();
        if (!award) {
            run(action);
        } else if (!largest || award->awardCount > largest->awardCount) {
            // A beaten award isn't given but counts anew: of 50, 100 and 70, the 50 is planned
            // again when 100 comes, the 70 at once, and 100 is run after the loop. Equal counts
            // leave the first in place.
            if (largest) Controller::rePushNotification(largest->id);
            largest = award;
        } else {
            Controller::rePushNotification(award->id);
        }
    }
    if (largest) run(largest);
}

void SimpleNotificationManager::run(const Ref<NotificationExpiredAction>& action) {
    // Until the action calls back, the reminder stays listed as arrived; the call plans it anew
    // and so ends that state.
    action->doAction({this, [id = action->id] { Controller::rePushNotification(id); }});
}

// Each counts again from now. One that an action waits for is left to it.
void SimpleNotificationManager::rePushStartNotifications() {
    for (auto* name : startNotificationsNames) {
        auto notification = Controller::getNotification(name);
        if (!notification) continue;
        int id = notification->id;
        bool hasAction = std::ranges::count(expiredActions, id, [](auto& action) { return action->id; });
        // Planning anew would wipe out the arrived entry by which checkExpiredActions() knows that
        // the action is due.
        if (!hasAction || !Controller::checkIfExpired(id)) Controller::rePushNotification(id);
    }
}

void SimpleNotificationManager::onVariableChanged(const std::string& name, const Value& value) {
    if (!std::ranges::count(interestingVariables, name)) return;
    // The device holds finished text, so a new value shows only once the reminder is planned
    // again; its delay then starts over too.
    Controller::setVariable(name, Lua::Result(value).asString());
    rePushStartNotifications();
}

}
