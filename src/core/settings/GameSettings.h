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
    bool inited() const { return inited_; }

    bool music() const { return music_; }
    bool sound() const { return sound_; }
    bool vibration() const { return vibration_; }
    void setMusic(bool on) { set(music_, on, "music", musicChangeEventHandler); }
    void setSound(bool on) { set(sound_, on, "sound", soundChangeEventHandler); }
    void setVibration(bool on) { set(vibration_, on, "vibro", vibrationChangeEventHandler); }

    bool notificationOn() const;
    void setNotificationOn(bool on);
    NotificationsProviderType notificationsProvider() const;
    void setNotificationsProvider(NotificationsProviderType provider);

    bool fbFakeLogin() const { return fbFakeLogin_; } // the player was logged in when the program ended
    void setFbFakeLogin(bool on) { set(fbFakeLogin_, on, "fbFakeLogin", fbFakeLoginChangedEvent); }
    std::string lastFbUserId() const;
    void setLastFbUserId(const std::string& id); // an empty one changes nothing
    std::string lastSocialNetworkTag() const;
    void setLastSocialNetworkTag(const std::string& tag);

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
