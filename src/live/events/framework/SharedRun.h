// One run of an event, as far as a player's devices have come in it.
//
// Each counts what it has brought in itself, so what two of them have won side by side adds up. All else is as the one has it that
// has come further. Of two states each part becomes the larger one: so all devices come to the same, whichever meet first and
// however often.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct SharedRun {
    using Amounts = std::map<std::string, int>;
    struct Device {
        int changes = 0; // of what counts: a window that was seen is none
        Amounts amounts = {};
        auto operator<=>(const Device&) const = default;
    };

    DateTime from = {}, until = {};
    bool isOfCalendar = false; // which says when it ends, and may change its mind
    // Of two states the one that had once come further counts, and else the later one.
    int far = 0, saves = 0;
    std::string savedBy = {};
    std::map<std::string, std::string> prefs = {};
    std::string progress = "{}";                // what the event's kind stores
    std::map<std::string, Device> devices = {}; // by name; without one: what the run began with
    std::optional<Amounts> paid = {};           // so much there was when it ended, and all for that is paid

    bool isOver() const;   // it has ended, and no device has turned up since that had done more
    bool isPlayed() const; // else it may have begun because a device didn't know better
    int sum(const std::string& amount) const;
    // So much there is now; what others haven't brought in is of this device. `isChange`: also if it's as much as before.
    void count(const std::string& device, const Amounts& amounts, bool isChange = false);
    void end();
    void takeIn(SharedRun other); // another state of it

    // Without its progress. Numbers are texts, so that what was read is written again to the letter.
    JSONClass toJson() const;
    static SharedRun of(const JSONNode& run);

    // The member of the prefs that no device may take back: the last reward that was paid.
    static constexpr const char* paidKey = "LastRewardedLevel";
};

}
