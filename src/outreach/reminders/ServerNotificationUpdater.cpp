/*
 * Exchanges the reminder switch with the server. initialize() listens to the switch, sends a
 * choice left over from an earlier run and then asks for the server's status. Without the server
 * interface it does nothing.
 */
#include "outreach/reminders/ServerNotificationUpdater.h"

#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(ServerNotificationUpdater) { d.base<BaseNotificationController>(); }

void ServerNotificationUpdater::initialize() {
    notificationServerApi_ = serverApi<NotificationServerApi>();
    if (!notificationServerApi_) return;
    listen(D::i<SimpleNotificationManager>()->onStatusChanged,
           {this, &ServerNotificationUpdater::sendSettingsToServer});
    if (Prefs::getInt(untoldPref)) sendSettingsToServer();
    notificationServerApi_->getStatus({this, &ServerNotificationUpdater::applySettingsFromServer});
}

// What the server says isn't sent back, and what the player has chosen here counts before it.
void ServerNotificationUpdater::applySettingsFromServer(const JSONNode& answer) {
    auto manager = D::i<SimpleNotificationManager>();
    std::string provider = answer[notificationsProvider].value();
    // An empty provider and "local" both mean that this device shows the reminders itself.
    bool isRemote = !provider.empty() && provider != localNotificationProvider;
    if (isRemote) onNotificationProviderReceived.raise(provider);
    manager->setNotificationsProvider(isRemote ? NotificationsProviderType::Remote
                                               : NotificationsProviderType::Local);
    // A choice sent in this run, a left-over one included, outweighs the answer.
    if (isChosenHere_ || !answer.containsKey(localNotificationsStatus)) return;
    Action<bool> send{this, &ServerNotificationUpdater::sendSettingsToServer};
    // Off while the switch is set, or the server's own value would go back to it and count as the
    // player's choice.
    manager->onStatusChanged.remove(send);
    manager->setNotificationOn(answer[localNotificationsStatus].asBool());
    manager->onStatusChanged.add(send);
}

static void setTold(bool isTold) {
    Prefs::setInt(ServerNotificationUpdater::untoldPref, !isTold);
    Prefs::save();
}

// What doesn't arrive is sent again with the next start.
void ServerNotificationUpdater::sendSettingsToServer() {
    isChosenHere_ = true;
    // Saved before the request, so the mark outlasts a game that ends before the answer.
    setTold(false);
    bool isOn = D::i<SimpleNotificationManager>()->notificationOn();
    settings_.add(localNotificationsStatus, Text::toText(isOn));
    notificationServerApi_->updateSettings(
        settings_, {this, [isOn] {
                        // If the switch went from on to off meanwhile, the answer for "on" settles
                        // nothing, and the choice stays marked as untold.
                        if (isOn == D::i<SimpleNotificationManager>()->notificationOn()) setTold(true);
                    }});
}

}
