// The player's own switches, and the last social log-in. They outlive the program.
//
// A value is written with every setting; its event comes only when it changes.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

enum class NotificationsProviderType { Local, Remote };

class GameSettings : public Scriptlet {
public:
    void init(); // reads what was stored, without events
    bool Inited() const { return inited_; }

    bool music() const { return music_; }
    bool sound() const { return sound_; }
    bool vibration() const { return vibration_; }
    void SetMusic(bool on) { set(music_, on, "music", musicChangeEventHandler); }
    void SetSound(bool on) { set(sound_, on, "sound", soundChangeEventHandler); }
    void SetVibration(bool on) { set(vibration_, on, "vibro", vibrationChangeEventHandler); }

    bool NotificationOn() const;
    void SetNotificationOn(bool on);
    NotificationsProviderType NotificationsProvider() const;
    void SetNotificationsProvider(NotificationsProviderType provider);

    bool fbFakeLogin() const { return fbFakeLogin_; } // the player was logged in when the program ended
    void SetFbFakeLogin(bool on) { set(fbFakeLogin_, on, "fbFakeLogin", fbFakeLoginChangedEvent); }
    std::string lastFbUserId() const;
    void SetLastFbUserId(const std::string& id); // an empty one changes nothing
    std::string lastSocialNetworkTag() const;
    void SetLastSocialNetworkTag(const std::string& tag);

    Event<> musicChangeEventHandler, soundChangeEventHandler, vibrationChangeEventHandler;
    Event<> fbFakeLoginChangedEvent, notificationChangedEvent;

    static void describe(Describe<GameSettings>&);

private:
    static void set(bool& value, bool on, const char* key, const Event<>& changed);

    bool inited_ = false;
    bool music_ = true, sound_ = true, vibration_ = true;
    bool fbFakeLogin_ = false;
};

}
