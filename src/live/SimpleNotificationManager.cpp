/*
 * Keeps planned notifications in a map by id, so that a new one replaces the old one with its id.
 */
#include "live/SimpleNotificationManager.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(SimpleNotificationManager) { d.implements<IStartService>().creates<IStartService>(); }

void SimpleNotificationManager::make() {
    // Needs a shared_ptr that already owns the object; otherwise shared_from_this() throws.
    ComponentProvider::registerComponent<SimpleNotificationManager>(shared_from_this());
}

void SimpleNotificationManager::addNotification(Notification notification) {
    // Copied before the move, which takes the id along with the rest.
    std::string id = notification.id;
    planned_.insert_or_assign(id, std::move(notification));
}

const SimpleNotificationManager::Notification* SimpleNotificationManager::getNotification(
    const std::string& id) const {
    auto found = planned_.find(id);
    // The pointer leads into the map: it outlasts changes to other ids, but not
    // cancelNotification() of its own.
    return found == planned_.end() ? nullptr : &found->second;
}

}
