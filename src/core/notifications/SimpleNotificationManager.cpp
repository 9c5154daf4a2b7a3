/*
 * Keeps two maps by id: the reminders that are known, and the times at which sent ones are due.
 * sendNotification takes the delay from the first and writes the time into the second; planned
 * hands out a copy of that, or an empty map when the settings switch notifications off.
 */
#include "core/notifications/SimpleNotificationManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(PushNotification) {
    d.field("id", &PushNotification::id);
    d.field("textKey", &PushNotification::textKey);
    d.field("delay", &PushNotification::delay);
}
DESCRIBE(SimpleNotificationManager) { d.implements<IStartService>().creates<IStartService>(); }

void SimpleNotificationManager::make() {
    // shared_from_this() throws bad_weak_ptr unless a shared_ptr already owns the object.
    ComponentProvider::registerComponent<SimpleNotificationManager>(shared_from_this());
}

void SimpleNotificationManager::addNotification(PushNotification notification) {
    auto id = notification.id;
    notifications_[id] = std::move(notification);
}

// The pointer leads into the map, where it survives further additions; adding the same id again
// changes what it points to.
const PushNotification* SimpleNotificationManager::getNotification(const std::string& id) const {
    auto found = notifications_.find(id);
    return found == notifications_.end() ? nullptr : &found->second;
}

void SimpleNotificationManager::sendNotification(const std::string& id) {
    auto notification = getNotification(id);
    if (!notification)
        return DebugConsole::log("SimpleNotificationManager", "there is no notification " + id,
                                 LogType::Error);
    // Sending again replaces the time: with a delay of 3600, sent at 10:00 and at 10:30, it is due
    // at 11:30.
    planned_[id] = DateTimeProvider::now() + std::chrono::seconds(notification->delay);
}

std::map<std::string, DateTime> SimpleNotificationManager::planned() const {
    auto settings = D::i<GameSettings>();
    // planned_ itself is kept, so the times are back once notifications are switched on again.
    // Without settings they are handed out too.
    return settings && !settings->notificationOn() ? std::map<std::string, DateTime>() : planned_;
}

}
