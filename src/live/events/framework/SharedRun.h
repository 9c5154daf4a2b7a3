// What all devices of a player know of one run of an event: the member "run" of its stored progress. Two of them may play on
// side by side, and neither knows of the other until both have met the game server.
//
// Each device counts its changes and notes what it has brought in. So it can be told whether one text knows all of the other.
// If neither does, what both have brought in adds up, and for all else the run that is further counts. A device that has brought
// nothing in has no say: a run that began there because nobody knew better gives way.
//
// No run is given up before it is paid. Each knows how far the player's devices had come in those before it when these were paid,
// and has the last one with it. If a device turns out to have done more there, the present run gives way until that is paid, too;
// one in which somebody has played already goes on, and what it owes is paid meanwhile.
//
//   "run": {"from": "2027-02-19 10:00:00", "until": "2027-02-22 10:00:00", "prefs": {"collectLastRewardedLevel": "3", …},
//           "devices": {"5f0c…": {"changes": 12, "redBlock": 140, …}, …}, …}
#pragma once

#include "core/json/JSONNode.h"

namespace game {

struct SharedRun {
    using Amounts = std::map<std::string, int>;
    struct Device {
        int changes = 0; // of what counts: a window that was seen is none
        Amounts amounts = {};
        bool operator==(const Device&) const = default;
    };
    struct Place {         // how far a device had come
        DateTime run = {}; // when that began
        int changes = 0;
        auto operator<=>(const Place&) const = default;
    };

    DateTime from = {}, until = {};
    DateTime before = {};      // when the run before it began, as far as the device knew that began this one
    bool isOfCalendar = false; // which says when it ends, and may change its mind
    bool isOver = false;       // all is paid
    int far = 0;               // for comparing two states of one run
    int saves = 0;             // likewise, where nothing else differs
    std::map<std::string, std::string> prefs = {};
    std::map<std::string, Device> devices = {}; // by name; without one: what the run began with
    std::map<std::string, Place> paid = {};     // of other runs, by device
    std::string earlier = {}; // the stored progress of the one before it, if somebody played

    bool operator==(const SharedRun&) const = default;
    bool isSame(const SharedRun& other) const; // else one of them comes after the other
    bool comesAfter(const SharedRun& other) const;
    int sum(const std::string& amount) const;
    // So much there is now; what others haven't brought in is of this device. `isChange`: also if it's as much as before.
    void count(const Amounts& amounts, bool isChange = false);
    void beginWith(const Amounts& amounts);
    // What another state of it knows, or another run. `progress` is where that stands.
    void takeIn(const SharedRun& other, const std::string& progress);
    bool owes() const; // the earlier one isn't paid

    void addTo(JSONNode& progress) const;
    static std::optional<SharedRun> of(const JSONNode& progress); // nothing: it was stored without one

    // What two stored progresses become. Nothing: the later one counts.
    static std::optional<std::string> join(const std::string& one, const std::string& other);
    // The member of the prefs that no device may take back: the last reward that was paid.
    static constexpr const char* paidKey = "LastRewardedLevel";
};

}
