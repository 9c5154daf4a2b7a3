// Messages that the device shows while the game is closed. This stand-in keeps what is planned, and shows nothing.
#pragma once

#include "engine/base/Colour.h"

namespace engine {

class NotificationsSdk {
public:
    struct Notice {
        std::string channel, title, text;
        int64_t delay = 0;  // milliseconds from now
        int64_t repeat = 0; // likewise, after it; 0: it comes once
        Colour colour = {};
    };

    virtual ~NotificationsSdk() = default;
    virtual void start() {}
    virtual bool hasChannel(const std::string& id) const { return channels.contains(id); }
    virtual void registerChannel(const std::string& id, const std::string& /*name*/,
                                 const std::string& /*description*/) {
        channels.insert(id);
    }
    virtual void schedule(int id, const Notice& notice) {
        scheduled[id] = notice;
    }                                                    // in place of that with this id
    virtual void cancel(int id) { scheduled.erase(id); } // planned or shown
    virtual void clearShown() {}

    std::set<std::string> channels;
    std::map<int, Notice> scheduled;
};

}
