/*
 * Keeps the player's choices in Prefs under fixed text keys. The four switches that init loads are
 * also held in memory, so their getters don't touch Prefs, while the notification choices and the
 * last log-in are read from Prefs at each call. Setters write and save at once, so a choice
 * doesn't depend on an orderly end of the program.
 */
#include "core/settings/GameSettings.h"

#include "engine/device/Prefs.h"

namespace game {

namespace {

constexpr const char *notificationsOn = "NotificationsOn",
                     *notificationsProviderKey = "NotificationsProvider";
constexpr const char *lastUser = "lastFbUserId", *lastNetwork = "lastSocialNetworkTag";

void store(const char* key, int value) {
    Prefs::setInt(key, value);
    Prefs::save();
}

}

DESCRIBE(GameSettings) { d.base<Scriptlet>(); }

// Assigns the fields directly instead of going through set, so nothing is written back or raised.
// The keys must match those that the setters in the header pass; until this has run, the getters
// return the field defaults.
void GameSettings::init() {
    inited_ = true;
    music_ = Prefs::getInt("music", 1) == 1;
    sound_ = Prefs::getInt("sound", 1) == 1;
    vibration_ = Prefs::getInt("vibro", 1) == 1;
    fbFakeLogin_ = Prefs::getInt("fbFakeLogin") == 1;
}

// The field is updated before the event, so a handler that asks the getter sees the new value.
// With music_ true, setMusic(false) stores 0, swaps the field and raises; a second setMusic(false)
// stores 0 again and raises nothing.
void GameSettings::set(bool& value, bool on, const char* key, const Event<>& changed) {
    store(key, on);
    if (std::exchange(value, on) != on) changed.raise();
}

bool GameSettings::notificationOn() const { return Prefs::getInt(notificationsOn, 1) > 0; }
// There is no field to compare with, so the event comes at each call, even when the value stays
// the same.
void GameSettings::setNotificationOn(bool on) {
    store(notificationsOn, on);
    notificationChangedEvent.raise();
}

NotificationsProviderType GameSettings::notificationsProvider() const {
    return NotificationsProviderType(
        Prefs::getInt(notificationsProviderKey, int(NotificationsProviderType::Local)));
}
void GameSettings::setNotificationsProvider(NotificationsProviderType provider) {
    store(notificationsProviderKey, int(provider));
}

std::string GameSettings::lastFbUserId() const { return Prefs::getText(lastUser); }
void GameSettings::setLastFbUserId(const std::string& id) {
    if (id.empty()) return;
    Prefs::setText(lastUser, id);
    Prefs::save();
}

std::string GameSettings::lastSocialNetworkTag() const { return Prefs::getText(lastNetwork); }
// Unlike the user id, an empty tag is stored and replaces the last one.
void GameSettings::setLastSocialNetworkTag(const std::string& tag) {
    Prefs::setText(lastNetwork, tag);
    Prefs::save();
}

}
