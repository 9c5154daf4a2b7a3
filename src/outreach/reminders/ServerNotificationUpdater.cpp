#include "outreach/reminders/ServerNotificationUpdater.h"

#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(ServerNotificationUpdater) { d.base<BaseNotificationController>(); }

void ServerNotificationUpdater::initialize() {
    notificationServerApi_ = serverApi<NotificationServerApi>();
    if (!notificationServerApi_) return;
    listen(D::i<SimpleNotificationManager>()->onStatusChanged,
           {this, &ServerNotificationUpdater::sendSettingsToServer});
    notificationServerApi_->getStatus({this, &ServerNotificationUpdater::applySettingsFromServer});
}

// What the server says isn't sent back.
void ServerNotificationUpdater::applySettingsFromServer(const JSONNode& answer) {
    auto manager = D::i<SimpleNotificationManager>();
    std::string provider = answer[notificationsProvider].value();
    bool isRemote = !provider.empty() && provider != localNotificationProvider;
    if (isRemote) onNotificationProviderReceived.raise(provider);
    manager->setNotificationsProvider(isRemote ? NotificationsProviderType::Remote
                                               : NotificationsProviderType::Local);
    if (!answer.containsKey(localNotificationsStatus)) return;
    Action<bool> send{this, &ServerNotificationUpdater::sendSettingsToServer};
    manager->onStatusChanged.remove(send);
    manager->setNotificationOn(answer[localNotificationsStatus].asBool());
    manager->onStatusChanged.add(send);
}

void ServerNotificationUpdater::sendSettingsToServer() {
    settings_.add(localNotificationsStatus,
                  Text::toText(D::i<SimpleNotificationManager>()->notificationOn()));
    notificationServerApi_->updateSettings(settings_);
}

}
