// What a player's devices know of an event's last runs: the text that is stored as its progress.
//
// Two devices may play on side by side, and neither knows of the other until both have met the game server. Then there are the
// runs of both; what becomes of one that both have says SharedRun. Each is known by its beginning. That is the start of its window
// in the calendar. A run without one is the next after the last, so two devices mean the same, though they begin it at different
// hours; it counts as begun one day after that one.
//
// Which run goes on isn't stored, but asked each time. One in which somebody has played comes first until it is over and paid,
// whatever has begun since. So no run is given up, and two of them wait for each other.
//
//   {…, "run": {"from": "2027-02-19 10:00:00", "until": "2027-02-22 10:00:00", "prefs": {"collectLastRewardedLevel": "3", …},
//               "devices": {"5f0c…": {"changes": "12", "redBlock": "140", …}, …}, "others": [{…, "progress": {…}}, …], …}}
#pragma once

#include "live/events/framework/SharedRun.h"

namespace game {

class SharedRuns {
public:
    static std::optional<SharedRuns> of(const std::string& progress); // nothing: an older game has stored it
    std::string toText() const;
    // What two stored progresses become. Nothing: the later one counts.
    static std::optional<std::string> join(const std::string& one, const std::string& other);

    const std::map<DateTime, SharedRun>& all() const { return runs_; }   // by their beginning
    const SharedRun& present() const { return runs_.at(presentFrom()); } // it goes on, or was the last
    SharedRun& present() { return runs_.at(presentFrom()); }
    bool isAnotherPlayed() const; // it goes on once the present one is over

    void begin(std::optional<DateTime> window); // all others are over and paid
    void add(const SharedRun& run);             // or what is known of it

private:
    DateTime presentFrom() const;

    std::map<DateTime, SharedRun> runs_{{{}, {.paid = SharedRun::Amounts()}}}; // there was none yet
};

}
